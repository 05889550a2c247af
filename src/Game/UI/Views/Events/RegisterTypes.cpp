/*
 * Makes the views for daily rewards, daily missions and live events known to the engine's type
 * registry, all from a single call.
 */
#include "Game/UI/Views/Events/RegisterTypes.h"

#include "Game/UI/Views/Events/DailyMissions.h"
#include "Game/UI/Views/Events/DailyRewards.h"
#include "Game/UI/Views/Events/Goals.h"
#include "Game/UI/Views/Events/LiveOpsViews.h"
#include "Game/UI/Views/Events/OldLiveOpsViews.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterEventViews(engine::Types& types)
{
    types.add<DailyRewardsPopup, Rewards::DailyRewardsViewPool, Rewards::DailyRewardView>();
    types.add<AnimationDailyMissionNotification, DailyMissionsHandler, HUDDailyMissionHandler>();
    // Rewards and Missions each have a DailyRewardView with its pool, and only the namespace tells
    // them apart.
    types.add<DailyMissionsViewPool, DailyMissionView, Missions::DailyRewardsViewPool, Missions::DailyRewardView>();
    types.add<HUDLiveOpsPool, SmallLiveOpsView, LiveOpsEventsComputer, LiveOpsMainFrame, LiveOpsEventViewPool>();
    types.add<LiveOpsEventView, LiveOpsDetailsFrame, LiveOpsDayController, LiveOpsDayViewPool, LiveOpsDayView>();
    types.add<LiveOpsCounterViewPool, LiveOpsCounterView, LiveOpsRewardsViewPool, LiveOpsRewardsView>();
    types.add<LiveOpsView, LiveOpsDebugView, LiveOpsStageButtonView, LiveOpsStageButtonViewPool>();
    types.add<LiveOpsDesktopRewardViewPool, LiveOpsDesktopRewardView, LiveOpsDesktopSmallRewardViewPool>();
    // The LiveOpsCounterView and pool added further up are other types than these two in Computer,
    // so both pairs have to be named.
    types.add<LiveOpsDesktopSmallRewardView, Computer::LiveOpsCounterViewPool, Computer::LiveOpsCounterView>();
}

} // namespace nightlatch
