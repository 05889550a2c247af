/*
 * Adds the provider of the tunable values to the table of types given.
 */
#include "Backend/Config/RegisterTypes.h"

#include "Backend/Config/RemoteConfigProvider.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterConfigTypes(Types& types)
{
    types.add<RemoteConfigProvider>();
}

} // namespace nightlatch
