#pragma once

#include "Binder/ViewPool.h"
#include "Data/LiveOps/Generic.h"
#include "Data/LiveOps/LiveOps.h"
#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/Shops/Reward.h"
#include "XGUI/Core/XAnimation.h"
#include "engine/core/inject.h"

namespace engine {
class CanvasGroup;
}

namespace nightlatch {

class IRewardsManager;
class ISavegameManager;
class ITimeProvider;
class ITrade;
class RewardFactory;
class XTooltipable;
struct DailyMissionClaimSignal;

/// Something to do so many times, and how far the player is.
template <class T>
class GoalView : public View<T>
{
public:
    void OnClaim();
    std::string Description() const;
    int RewardPoints() const;
    Property<float> CompletionPercentage;
    Property<std::string> CompletionText;

    void describe(nightlatch::Description& d);

protected:
    void ModelBound(const ModelPtr<T>& goal) override;

private:
    Inject<ITrade> _trade;
};

/// A mission of the day. It pays points of the day.
class DailyMissionView final : public GoalView<Generic>
{
public:
    void describe(nightlatch::Description& d);

protected:
    void ModelBound(const ModelPtr<Generic>& mission) override;

private:
    Ref<CanvasGroup> canvasGroup;
};
class DailyMissionsViewPool final : public ViewPool<DailyMissionView, Generic>
{
};

/// A goal of an event. It pays points of that event.
class LiveOpsCounterView final : public GoalView<LiveOpsCounter>
{
public:
    Property<bool> IsLocked; // until its day begins
    void describe(nightlatch::Description& d);

protected:
    void ModelBound(const ModelPtr<LiveOpsCounter>& goal) override;

private:
    Inject<ITimeProvider> _timeProvider;
};
class LiveOpsCounterViewPool final : public ViewPool<LiveOpsCounterView, LiveOpsCounter>
{
};

/// What there is for so many points. Whoever reaches them while it is shown gets it at once, and is told when he has
/// seen which it was.
class PointsRewardView : public View<PointsReward>
{
public:
    Property<bool> IsRewardClaimed;
    void describe(Description& d);

protected:
    void onCreated() override;
    /// Those who had the points before have the reward too.
    void ShowClaimed(int points);
    void CheckReward(int points, const std::string& source);

private:
    Inject<IRewardsManager> _rewardsManager;
    Inject<RewardFactory> _rewardFactory;
    Ref<XTooltipable> tooltipable;
    XAnimation animation{XAnimationType::Punch};
    std::vector<ModelPtr<Reward>> _given; // and not told yet
};

namespace Missions {

/// For points of the day.
class DailyRewardView final : public PointsRewardView
{
public:
    /// `before` is what he had when the list opened: he may claim something before this card is made.
    void Start(int before);
    void describe(Description& d);

private:
    void Check();

    Inject<ISavegameManager> _savegameManager;
};
class DailyRewardsViewPool final : public ViewPool<DailyRewardView, PointsReward>
{
public:
    void describe(Description& d);
};

} // namespace Missions

/// For points of an event.
class LiveOpsRewardsView final : public PointsRewardView
{
public:
    /// To which event it belongs, and what he had when that opened.
    void SetLiveOps(const ModelPtr<LiveOps>& liveOps, int before);
    void describe(Description& d) { PointsRewardView::describe(d); }
};
class LiveOpsRewardsViewPool final : public ViewPool<LiveOpsRewardsView, PointsReward>
{
};

} // namespace nightlatch
