/*
 * Binds goals and point rewards to their cards. GoalView turns a goal's count into a fraction and
 * a text and passes claims on to the trade; its two heirs add the dimming of claimed missions and
 * the lock of goals whose day is ahead. PointsRewardView first marks what earlier points had
 * already earned, then compares the current points and gives what has been reached since. For that
 * reason ShowClaimed has to come before CheckReward, an order that both Start and SetLiveOps keep.
 * Rewards given wait in a list until the card's animation finishes, and are then shown to the
 * player.
 */
#include "Game/UI/Views/Events/Goals.h"

#include "Data/Factories/RewardFactory.h"
#include "Data/Items/ItemGroup.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/MissionSignals.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "XGUI/Names/XTooltipNames.h"
#include "XGUI/Tooltips/XTooltipable.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

// ------------------------------------------------------------------------------------------------------------ goals

template <class T>
void GoalView<T>::describe(nightlatch::Description& d)
{
    View<T>::describe(d);
    d.runtime(NAMED(CompletionPercentage, CompletionText));
    d.computed<&GoalView::Description>();
    d.computed<&GoalView::RewardPoints>();
    d.operation<&GoalView::OnClaim>();
}

template <class T>
std::string GoalView<T>::Description() const
{
    const ModelPtr<T> goal = this->Model();
    const auto authored = goal ? goal->Template() : nullptr;
    // Without a goal or its template there is no text to fill in, so a fixed word stands there. A
    // missing item group is milder: only its name stays empty.
    if (!authored)
        return "ERROR";
    const ModelPtr<ItemGroup> group = goal->DesiredItemGroup();
    return LocalizedThing(authored->LocalizedDescription)
        .SetParam("RequiredCount", goal->CountRequirement.get())
        .SetParam("ItemGroupName", group ? group->DisplayName : LocalizedThing::MakeCustom(""));
}

template <class T>
int GoalView<T>::RewardPoints() const
{
    const auto authored = this->Model() ? this->Model()->Template() : nullptr;
    return authored ? authored->RewardPoints : 0;
}

template <class T>
void GoalView<T>::ModelBound(const ModelPtr<T>& goal)
{
    if (!goal)
        return;
    // A goal that its own subscriber held would never end.
    goal->Count.observe(this->Disposables, [this, &goal = *goal](std::int64_t count) {
        // The requirement is read again at each change of the count. 3 of 12 gives 0.25 and "3 /
        // 12"; a requirement of zero gives 0 instead of a division by zero.
        const std::int64_t all = goal.CountRequirement.get();
        CompletionPercentage.set(all > 0 ? float(count) / float(all) : 0);
        CompletionText.set(std::to_string(count) + " / " + std::to_string(all));
    });
}

template <class T>
void GoalView<T>::OnClaim()
{
    if (this->Model())
        _trade->Claim(*this->Model());
}

void DailyMissionView::describe(nightlatch::Description& d)
{
    GoalView::describe(d);
    d.authored(NAMED(canvasGroup));
}

void DailyMissionView::ModelBound(const ModelPtr<Generic>& mission)
{
    GoalView::ModelBound(mission);
    if (mission && canvasGroup)
        mission->State.observe(Disposables, [this](CounterState state) {
            // Set in both cases, so a card that was dim for a claimed mission becomes opaque again
            // for another.
            canvasGroup->alpha = state == CounterState::Claimed ? 0.7f : 1.f;
        });
}

void LiveOpsCounterView::describe(nightlatch::Description& d)
{
    GoalView::describe(d);
    d.runtime(NAMED(IsLocked));
}

void LiveOpsCounterView::ModelBound(const ModelPtr<LiveOpsCounter>& goal)
{
    GoalView::ModelBound(goal);
    // The goal is looked up in the days rather than asked itself: one day still ahead that counts
    // it among its active counters is enough to lock it.
    const auto isToCome = [&](const ModelPtr<LiveOpsDay>& day) {
        return _timeProvider->Now() < day->StartDate && std::ranges::count(day->ActiveCounters(), goal) > 0;
    };
    IsLocked.set(goal && std::ranges::any_of(DB::Dynamic().GetModels<LiveOpsDay>(), isToCome));
}

// ---------------------------------------------------------------------------------------------------------- rewards

void PointsRewardView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(tooltipable, animation));
    d.runtime(NAMED(IsRewardClaimed));
}

void PointsRewardView::onCreated()
{
    View::onCreated();
    // Emptying the list while passing it on keeps a later finish from showing the same rewards
    // twice.
    animation.onAnimationFinish.engineEvent.connect(
        *this, [this] { _rewardsManager->ShowRewards(std::exchange(_given, {})); });
    if (tooltipable)
        tooltipable->SetTooltip(XTooltipNames::GenericTooltip).OnShow(*this, [this](XTooltip& shown) {
            // The model is asked for when the tooltip opens, so the text belongs to the reward the
            // card has by then.
            if (const ModelPtr<PointsReward> reward = Model())
                shown.SetLabelsTexts(
                    {reward->LocalizedTitle,
                     LocalizedThing(reward->LocalizedDescription).SetParam("RequiredPoints", reward->RequiredPoints)});
        });
}

void PointsRewardView::ShowClaimed(int points)
{
    // Reaching the exact number is enough: 50 points claim a reward that requires 50. A card
    // without a reward counts as unclaimed.
    IsRewardClaimed.set(Model() && points >= Model()->RequiredPoints);
}

void PointsRewardView::CheckReward(int points, const std::string& source)
{
    const ModelPtr<PointsReward> reward = Model();
    if (IsRewardClaimed.get() || !reward || points < reward->RequiredPoints)
        return;
    // Set before anything is given, so that a further check set off by the giving stops at the
    // test above.
    IsRewardClaimed.set(true);
    for (const ModelPtr<RewardTemplate>& each : reward->TotalRewards())
        _given.emplace_back(_rewardFactory->Temporal(*each))->state.set(RewardState::Available);
    // The source ends in the points required: "DAILY_" and 50 make "DAILY_50".
    _rewardsManager->GiveRewards(_given, "Missions", source + std::to_string(reward->RequiredPoints), true);
    animation.Play(object());
}

namespace Missions {

void DailyRewardView::describe(Description& d)
{
    PointsRewardView::describe(d);
    d.called<Missions::DailyRewardView>("Missions::DailyRewardView");
    d.on<DailyMissionClaimSignal, &DailyRewardView::Check>();
}

void DailyRewardView::Start(int before)
{
    // With 40 points before, 60 now and 50 required, the card starts unclaimed and the check gives
    // the reward. With 60 before, it is marked as claimed and nothing is given again.
    ShowClaimed(before);
    Check();
}

void DailyRewardView::Check()
{
    CheckReward(_savegameManager->Player()->DailyMissionPoints.get(), "DAILY_");
}

void DailyRewardsViewPool::describe(Description& d)
{
    ViewPool::describe(d);
    d.called<Missions::DailyRewardsViewPool>("Missions::DailyRewardsViewPool");
}

} // namespace Missions

void LiveOpsRewardsView::SetLiveOps(const ModelPtr<LiveOps>& liveOps, int before)
{
    // Drops the subscription to an event set earlier, whose points would otherwise be checked
    // against this card too.
    Disposables.clear();
    ShowClaimed(before);
    liveOps->CurrentPoints.observe(
        Disposables, [this, name = liveOps->name.get()](int points) { CheckReward(points, "LO_" + name + "_"); });
}

// The members of GoalView are defined in this source only, so a goal of another type needs its own
// line here to link.
template class GoalView<Generic>;
template class GoalView<LiveOpsCounter>;

} // namespace nightlatch
