#pragma once

#include "Binder/ViewPool.h"
#include "Data/LiveOps/OldLiveOps.h"
#include "Data/Shops/Reward.h"
#include "engine/core/inject.h"

/// Pages for events of the old kind. Nothing opens them, but a template can have them. Names, texts and pictures are
/// read from the models.
namespace nightlatch {

class IOldLiveOpsManager;
class ITimeProvider;

/// A present of such an event, large or small. It only knows which.
class LiveOpsDesktopRewardView final : public View<Reward>
{
};
class LiveOpsDesktopSmallRewardView final : public View<Reward>
{
};
class LiveOpsDesktopRewardViewPool final : public ViewPool<LiveOpsDesktopRewardView, Reward>
{
};
class LiveOpsDesktopSmallRewardViewPool final : public ViewPool<LiveOpsDesktopSmallRewardView, Reward>
{
};

/// The event.
class LiveOpsView final : public View<OldLiveOps>
{
public:
    void describe(Description& d);
    Property<std::string> timeToEnd;

protected:
    void onStarted() override;
    void ModelBound(const ModelPtr<OldLiveOps>& liveOps) override;

private:
    Inject<IOldLiveOpsManager> _oldLiveOpsManager;
    Inject<ITimeProvider> _timeProvider;
    Ref<LiveOpsDesktopRewardViewPool> rewardsContainer;
    Ref<LiveOpsDesktopSmallRewardViewPool> smallRewardsContainer;
};

namespace Computer {

/// How far a counter is.
class LiveOpsCounterView final : public View<AbstractCounter>
{
public:
    void describe(Description& d);
    Property<std::string> progress, state;

protected:
    void ModelBound(const ModelPtr<AbstractCounter>& counter) override;
};
class LiveOpsCounterViewPool final : public ViewPool<LiveOpsCounterView, AbstractCounter>
{
public:
    void describe(Description& d);
};

} // namespace Computer

/// A stage of the event, to see its counters.
class LiveOpsStageButtonView final : public View<OldLiveOpsStage>
{
public:
    void OnClick();
    void describe(Description& d);

    Event<const ModelPtr<OldLiveOpsStage>&> stageChanged;
    Property<std::string> timeToEnd;
    Property<bool> Interactable;

protected:
    void ModelBound(const ModelPtr<OldLiveOpsStage>& stage) override;

private:
    Inject<ITimeProvider> _timeProvider;
};
class LiveOpsStageButtonViewPool final : public ViewPool<LiveOpsStageButtonView, OldLiveOpsStage>
{
};

/// The event with its stages and their counters, for developers.
class LiveOpsDebugView final : public View<OldLiveOps>
{
public:
    void FillCounters(const ModelPtr<OldLiveOpsStage>& stage);
    void describe(Description& d);
    Property<std::string> pointsCollected;

protected:
    void onEnabled() override;
    void ModelBound(const ModelPtr<OldLiveOps>& liveOps) override;

private:
    Inject<IOldLiveOpsManager> _oldLiveOpsManager;
    Ref<LiveOpsDesktopRewardViewPool> rewardsContainer;
    Ref<LiveOpsStageButtonViewPool> stagesContainer;
    Ref<Computer::LiveOpsCounterViewPool> countersContainer;
};

} // namespace nightlatch
