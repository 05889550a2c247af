/*
 * Keeps one set of daily missions in the dynamic database and replaces the whole set as soon as
 * one of them is over. Initialize runs that check; a new set is drawn from the templates in two
 * groups, told apart by the points they give, and the player's daily points start again. From then
 * on signals drive it: CanIncrement decides what counts for a mission, a completed goal raises the
 * phone's notification, and a claim takes it down once nothing is left to claim.
 */
#include "Game/Monetisation/LiveOps/GenericManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Backend/Platform/INotificationManager.h"
#include "Data/Factories/GenericFactory.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Utility/ListExtensions.h"
#include "Data/Variables/Saved.h"
#include "Database/ITimeProvider.h"
#include "Database/LocalizedThing.h"
#include "Game/Monetisation/LiveOps/Counting.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/Signals/UISignals.h"

namespace nightlatch {

void GenericManager::describe(Description& d)
{
    AbstractCounterManager::describe(d);
    d.mark(RegisterInState(this, everyStateButBoot));
    d.on<&GenericManager::UpdateNotification>();
    d.on<&GenericManager::HideNotification>();
}

Task<> GenericManager::Initialize()
{
    CheckIfMissionsShouldReset();
    signalBus->Fire(HideUINotification(XIdentifierNames::HUD_Phone_Missions_Daily.text));
    return doneTask();
}

void GenericManager::CheckIfMissionsShouldReset()
{
    const DateTime now = _timeProvider->Now();
    const auto missions = DB::Dynamic().GetModels<Generic>();
    // A mission whose template can no longer be found is over too, whatever its time says.
    const auto isOver = [&](const ModelPtr<Generic>& mission) {
        return IsTimeUp(now, TimeSpan::days(1), mission->ExpireTime, mission->PlannedExpireTime) ||
               !mission->Template();
    };
    // One mission that is over is enough to replace them all, with their progress: if one of three
    // has expired, none_of is false and the table is cleared below. An empty table leads to a new
    // draw as well.
    if (!missions.empty() && std::ranges::none_of(missions, isOver))
        return;

    DB::Dynamic().ClearTable<Generic>();
    _savegameManager->Player()->DailyMissionPoints.set(0);
    GenerateMissions(_configProvider->Get<int>(ConfigKeys::DailyMissionsHighPointsValue),
                     _configProvider->Get<int>(ConfigKeys::DailyMissionsHighPointsCount));
    GenerateMissions(_configProvider->Get<int>(ConfigKeys::DailyMissionsLowPointsValue),
                     _configProvider->Get<int>(ConfigKeys::DailyMissionsLowPointsCount));
    AnnounceTomorrow();
    if (Saved().HasFinishedTutorial4Part1Part.get())
        signalBus->Fire(ShowUINotification(XIdentifierNames::HUD_Phone_Missions.text));
}

void GenericManager::GenerateMissions(int points, int count)
{
    auto templates = _genericFactory->Templates();
    // The points must match exactly, so a template that gives neither of the two configured values
    // is never drawn.
    std::erase_if(templates, [&](const ModelPtr<GenericTemplate>& each) {
        return each->RewardPoints != points || !each->IsRequiredMissionCompleted();
    });
    ListExtensions::Shuffle(templates);
    // Cutting the shuffled list makes it a random choice without repeats. With 3 templates and a
    // count of 5 all 3 stay; a negative count becomes 0, which would otherwise turn into a huge
    // size.
    templates.resize(std::min(templates.size(), std::size_t(std::max(count, 0))));
    for (const ModelPtr<GenericTemplate>& each : templates)
        _genericFactory->Unique(*each);
}

void GenericManager::AnnounceTomorrow()
{
    // Reached only when a new set was drawn, so a start that keeps the old missions sends nothing.
    if (!_notificationManager)
        return;
    const std::string number = std::to_string(the<Random>().between(1, 2));
    _notificationManager->Send(NotificationChannels::DailyActions,
                               {LocalizedThing("Notifications.daily_challanges_title"),
                                LocalizedThing("Notifications.new_daily_challenges_" + number),
                                the<Clock>().now() + TimeSpan::days(1)});
}

bool GenericManager::CanIncrement(Generic& mission, const CounterSignal& signal)
{
    return MatchesCounter(signal, mission.IntParam.get(), mission.DesiredItemGroup(),
                          mission.Type.get() == CounterType::SummaryMarkAbove); // 1 is the best mark
}

// Goals of events complete too; the phone tells of both.
void GenericManager::UpdateNotification(const CounterCompleteSignal& signal)
{
    // Before that part of the tutorial is finished, only a daily mission raises the notification,
    // not the goal of an event.
    if (Saved().HasFinishedTutorial4Part1Part.get() || signal.Model.as<Generic>())
        signalBus->Fire(ShowUINotification(XIdentifierNames::HUD_Phone_Missions.text));
    if (!_analytics || !signal.Model)
        return;
    // Goals of events are named after what they count, and several count the same.
    const ModelPtr<Model> goal = signal.Model.as<Generic>() ? nullptr : signal.Model->baseModel.Model();
    // A daily mission is reported by its own name, the goal of an event by that of its base model,
    // or by its own if the base model can't be found.
    _analytics->Custom(AnalyticsEnums::DailyMissionCompleted,
                       {{ParametersName::StringValue1, (goal ? goal : signal.Model)->name.get()}});
}

void GenericManager::HideNotification(const DailyMissionClaimSignal&)
{
    // Claiming one of two completed missions leaves the other Completed, so the notification stays
    // until that is claimed too.
    const auto missions = DB::Dynamic().GetModels<Generic>();
    if (std::ranges::none_of(
            missions, [](const ModelPtr<Generic>& mission) { return mission->State.get() == CounterState::Completed; }))
        signalBus->Fire(HideUINotification(XIdentifierNames::HUD_Phone_Missions.text));
}

} // namespace nightlatch
