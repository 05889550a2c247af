/*
 * Adds PropCollider to the registry that is passed in.
 */
#include "engine/props/types.h"

#include "engine/core/types.h"
#include "engine/props/prop_collider.h"

namespace engine {

void registerPropTypes(Types& types)
{
    types.add<PropCollider>();
}

} // namespace engine
