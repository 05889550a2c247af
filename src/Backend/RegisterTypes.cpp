#include "Backend/RegisterTypes.h"

#include "Backend/Ads/AdSignals.h"
#include "Backend/Config/RemoteConfigProvider.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterBackendTypes(engine::Types& types)
{
    types.add<RemoteConfigProvider>();
    types.add<AdAvailable, AdCompleted, AdFailed>();
}

} // namespace nightlatch
