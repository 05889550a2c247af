/*
 * Adds the footsteps, ground, handle, radio, stroller and swing door components to the given type
 * registry.
 */
#include "engine/walker/types.h"

#include "engine/core/types.h"
#include "engine/walker/footsteps.h"
#include "engine/walker/stroller.h"
#include "engine/walker/usables.h"

namespace engine {

void registerWalkerTypes(Types& types)
{
    types.add<Footsteps, Ground, Handle, Radio, Stroller, SwingDoor>();
}

} // namespace engine
