#pragma once

#include "Binder/ViewPool.h"
#include "Data/LiveOps/LiveOps.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

class ILiveOpsManager;
class IShopOfferManager;
class ITimeProvider;
class LiveOpsCounterViewPool;
class LiveOpsRewardsViewPool;
class MultipleOfferHandler;
class XToggleGroup;
struct CounterCompleteSignal;

/// An event, wherever it is shown: how long it lasts and how far the player is.
class LiveOpsViewBase : public View<LiveOps>
{
public:
    void OnClick();
    void describe(Description& d);

    Property<std::string> TimerText, ProgressText;
    Property<float> Progress;
    Property<bool> HasTimer; // not for what stays for years, or is over
    Property<bool> HasStarted;
    Property<bool> HasEnded; // true while it still runs

protected:
    void ModelBound(const ModelPtr<LiveOps>& liveOps) override;

    Inject<ITimeProvider> _timeProvider;
};

/// Reminds on the screen of what is on.
class SmallLiveOpsView final : public View<LiveOps>
{
public:
    void OnClick();
    void describe(Description& d);

    Property<std::string> TimeString;
    Property<bool> Interactable;

protected:
    void ModelBound(const ModelPtr<LiveOps>& liveOps) override;

private:
    Inject<ITimeProvider> _timeProvider;
};

class HUDLiveOpsPool final : public ViewPool<SmallLiveOpsView, LiveOps>
{
protected:
    void onStarted() override;

private:
    InjectOptional<ILiveOpsManager> _liveOpsManager;
};

/// The way to the events, with their number.
class LiveOpsEventsComputer final : public ArchitectureBehaviour, public IView
{
public:
    void OnClick();
    ModelPtr<Model> BoundModel() const override { return nullptr; }
    void describe(Description& d);

    Property<int> ActiveEvents;

protected:
    void onStarted() override;

private:
    InjectOptional<ILiveOpsManager> _liveOpsManager;
};

class LiveOpsEventView final : public LiveOpsViewBase
{
public:
    void describe(Description& d) { LiveOpsViewBase::describe(d); }
};
class LiveOpsEventViewPool final : public ViewPool<LiveOpsEventView, LiveOps>
{
};

/// What is on in town.
class LiveOpsMainFrame final : public XFrameBehaviour
{
public:
    void describe(Description& d);
    Property<int> EventCount;

protected:
    void onStarted() override;

private:
    InjectOptional<ILiveOpsManager> _liveOpsManager;
    Ref<LiveOpsEventViewPool> eventViewPool;
};

// ---------------------------------------------------------------------------------------------------------- one event

/// A day of it, to choose its goals.
class LiveOpsDayView final : public View<LiveOpsDay>
{
public:
    void RefreshCountersCount();
    void OnCounterComplete(const CounterCompleteSignal&) { RefreshCountersCount(); }
    void describe(Description& d);

    Property<std::string> CompletedMissionsText, TimerText;
    Property<bool> HasTimer; // until it is over
    Property<bool> IsActive;

protected:
    void ModelBound(const ModelPtr<LiveOpsDay>& day) override;

private:
    Inject<ITimeProvider> _timeProvider;
};
class LiveOpsDayViewPool final : public ViewPool<LiveOpsDayView, LiveOpsDay>
{
};

/// Shows the goals of the chosen day; at first that of today.
class LiveOpsDayController final : public ArchitectureBehaviour
{
public:
    /// Chooses today, unless the player has chosen.
    void Refresh();
    void OnSelectionChanged();
    void Deselect();
    void describe(Description& d);

protected:
    void onStarted() override;
    void OnEnableStarted() override { Refresh(); }

private:
    Inject<ITimeProvider> _timeProvider;
    Ref<XToggleGroup> toggleGroup;
    Ref<LiveOpsCounterViewPool> viewPool;
};

class LiveOpsDetailsFrame final : public LiveOpsViewBase
{
public:
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<LiveOps>& liveOps) override;

private:
    Inject<IShopOfferManager> _shopOfferManager;
    Ref<LiveOpsDayViewPool> daysViewPool;
    Ref<LiveOpsDayController> dayController;
    Ref<LiveOpsRewardsViewPool> rewardsViewPool;
    Ref<MultipleOfferHandler> offerHandler;
};

} // namespace nightlatch
