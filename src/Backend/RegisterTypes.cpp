/*
 * Adds the types for configuration, analytics, ads, store and platform to the given table. The
 * sequence of the lines is not where services such as PurchaseMonitor get their place in the
 * start: they name their game state, and some an order, in their own describe().
 */
#include "Backend/RegisterTypes.h"

#include "Backend/Ads/AdSignals.h"
#include "Backend/Ads/AdsService.h"
#include "Backend/Analytics/Analytics.h"
#include "Backend/Analytics/AnalyticsTargets.h"
#include "Backend/Config/RemoteConfigProvider.h"
#include "Backend/Platform/AndroidAuthorizationService.h"
#include "Backend/Platform/AndroidSaveGameManager.h"
#include "Backend/Platform/SocialServices.h"
#include "Backend/Store/MobileServicesInitializer.h"
#include "Backend/Store/PurchaseMonitor.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterBackendTypes(engine::Types& types)
{
    types.add<RemoteConfigProvider>();
    types.add<Analytics, AppAnalyticsTarget, GameplayAnalyticsTarget, EngineAnalyticsTarget>();
    types.add<AdsService, AdAvailable, AdCompleted, AdFailed>();
    types.add<MobileServicesInitializer, PurchaseMonitor>();
    types.add<AndroidAuthorizationService, AndroidSaveGameManager, SocialSdkInitializer, CloudServicesEntryPoint>();
}

} // namespace nightlatch
