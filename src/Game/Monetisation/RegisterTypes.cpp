/*
 * Makes the managers of offers, live events and reports known to the engine's type registry, one
 * group per call. The classes are passed as template arguments, so a new manager needs its header
 * included above and its name in one of these lists.
 */
#include "Game/Monetisation/RegisterTypes.h"

#include "Game/Monetisation/LiveOps/DailyRewardsManager.h"
#include "Game/Monetisation/LiveOps/GenericManager.h"
#include "Game/Monetisation/LiveOps/LiveOpsManager.h"
#include "Game/Monetisation/LiveOps/OldLiveOpsManagers.h"
#include "Game/Monetisation/Offers/HideoutOfferManager.h"
#include "Game/Monetisation/Offers/IAPManager.h"
#include "Game/Monetisation/Offers/RewardAdManager.h"
#include "Game/Monetisation/Offers/RuzuvOdaOffersManager.h"
#include "Game/Monetisation/Offers/ShopOfferManager.h"
#include "Game/Monetisation/Reports/AndroidNotificationManager.h"
#include "Game/Monetisation/Reports/AppUpdateManager.h"
#include "Game/Monetisation/Reports/InAppReviewManager.h"
#include "Game/Monetisation/Reports/LeaderboardServices.h"
#include "Game/Monetisation/Reports/UIMonitor.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMonetisation(engine::Types& types)
{
    // ShopOfferManager has IAPManager injected by its class, not by an interface, so the two
    // belong together.
    types.add<ShopOfferManager, IAPManager, RewardAdManager, RuzuvOdaOffersManager, HideoutOfferManager>();
    types.add<GenericManager, DailyRewardsManager, LiveOpsManager, OldOldLiveOpsManager, OldLiveOpsStagesManager>();
    types.add<UIMonitor, AppUpdateManager, InAppReviewManager>();
    types.add<GlobalLevelLeaderboardService, GlobalStealthPerformanceLeaderboardService,
              GlobalRovikPowerLeaderboardService, GlobalLeaderboardHandler>();
    // The second has an INotificationManager injected, which the first implements; both come from
    // the same header.
    types.add<AndroidNotificationManager, RetentionNotificationHandler>();
}

} // namespace nightlatch
