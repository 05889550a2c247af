/*
 * Lists the day's missions and the rewards for their points, and announces finished goals on the
 * toast canvas. DailyMissionsHandler follows the player's points as a number and as a share of the
 * configured maximum; its two pools are filled only by Refresh. HUDDailyMissionHandler turns a
 * completion signal into a spawned notification, binds it, gives it a free row and then shows it.
 * AnimationDailyMissionNotification holds that row number, which later notifications read to find
 * their own place, and runs the countdown that ends in hiding the popup.
 */
#include "Game/UI/Views/Events/DailyMissions.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/Found.h"
#include "Game/UI/Views/Events/Goals.h"
#include "XGUI/Names/XCanvasNames.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XCanvas.h"
#include "engine/ui/progressor.h"

namespace nightlatch {

void DailyMissionsHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(viewPool, rewardsViewPool));
    d.runtime(NAMED(CurrentPoints, CurrentPercentage));
    d.operation<&DailyMissionsHandler::Refresh>();
}

void DailyMissionsHandler::onStarted()
{
    _savegameManager->Player()->DailyMissionPoints.observe(*this, [this](int points) {
        const int all = _config->Get<int>(ConfigKeys::MaximumPoints);
        CurrentPoints.set(points);
        // Cast before dividing, as whole numbers would give 0 until the maximum: 45 of 60 gives
        // 0.75. There is no upper limit here, so 90 of 60 gives 1.5.
        CurrentPercentage.set(all > 0 ? float(points) / float(all) : 0);
    });
    Refresh();
}

void DailyMissionsHandler::Refresh()
{
    auto missions = DB::Dynamic().GetModels<Generic>();
    // The order is that of the CounterState values; missions in the same state keep the order the
    // database gave them.
    std::ranges::stable_sort(missions, {}, [](const ModelPtr<Generic>& mission) { return mission->State.get(); });
    viewPool->Show(*this, missions);

    const auto list = DB::DataLists().GetByName<ModelReference<PointsReward>>(
        _config->Get<std::string>(ConfigKeys::DailyMissionRewardsListName));
    // Without a list of that name the pool is shown an empty one.
    auto rewards = list ? Found(list->list) : std::vector<ModelPtr<PointsReward>>();
    std::ranges::stable_sort(rewards, {}, [](const ModelPtr<PointsReward>& reward) { return reward->Order; });
    const int points = _savegameManager->Player()->DailyMissionPoints.get();
    rewardsViewPool->Show(*this, rewards, [points](Missions::DailyRewardView& card) { card.Start(points); });
}

void HUDDailyMissionHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(missionNotification, liveOpsNotification));
    d.on<&HUDDailyMissionHandler::OnCompleteSignal>();
}

void HUDDailyMissionHandler::OnCompleteSignal(const CounterCompleteSignal& signal)
{
    const ModelPtr<Generic> mission = signal.Model.as<Generic>();
    const ModelPtr<LiveOpsCounter> goal = signal.Model.as<LiveOpsCounter>();
    XCanvas* const canvas = XCanvas::Find(XCanvasNames::ToastsCanvas);
    if (!canvas || (!mission && !goal))
        return;
    _spawner->Spawn(
        *this, mission ? missionNotification : liveOpsNotification,
        [mission, goal](Object& made) {
            // The view on the template must fit the kind of model; otherwise the object is
            // destroyed before it takes a row.
            if (auto* const view = made.find<DailyMissionView>(); view && mission)
                view->Bind(mission);
            else if (auto* const event = made.find<LiveOpsCounterView>(); event && goal)
                event->Bind(goal);
            else
                return made.destroy();
            // One thing may do several goals: each is told of in the first row that is free.
            const auto all = made.parent()->allBelow<AnimationDailyMissionNotification>();
            // The new notification still has Row -1, so it never counts itself. With rows 0, 1 and
            // 3 taken it gets 2.
            int row = 0;
            while (std::ranges::count(all, row, &AnimationDailyMissionNotification::Row) > 0)
                ++row;
            made.find<AnimationDailyMissionNotification>()->Row = row;
            auto& rect = *made.find<RectTransform>();
            const float height = rect.size().y * made.localScale().y;
            // A height of 100 at scale 0.5 makes 50, and a tenth more as the gap: row 2 sits 110
            // lower than row 0.
            rect.setAnchoredPosition(rect.anchoredPosition() - Vec2{0, float(row) * height * 1.1f});
            made.find<XPopup>()->Show();
        },
        &canvas->SafeAreaTransform().object());
}

void AnimationDailyMissionNotification::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(progressor, popup, waitTimeForHide));
    d.operation<&AnimationDailyMissionNotification::OnShowed>();
    d.operation<&AnimationDailyMissionNotification::Clear>();
}

void AnimationDailyMissionNotification::OnShowed()
{
    // A countdown still running from an earlier showing would hide the popup too soon.
    _tween.kill();
    _tween = tween(*this, change(*this, 0.f, 1.f, [this](float progress) { progressor->setProgress(progress); }),
                   waitTimeForHide, {.pace = Pace::Real, .completed = [this] { popup->Hide(); }});
}

} // namespace nightlatch
