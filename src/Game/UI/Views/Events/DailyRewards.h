#pragma once

#include "Binder/ViewPool.h"
#include "Data/Shops/Reward.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

class IDailyRewardsManager;
class IRewardsManager;
class ISavegameManager;
class ItemDisplayView;
class SignalBus;

namespace Rewards {

/// A day of the calendar. Its present is taken with a tap.
class DailyRewardView final : public View<Reward>
{
public:
    void SetNumber(int day);
    void SetLast() { isLast.set(true); }
    void OnReceiveButtonClicked();
    void describe(Description& d);

    Property<RewardState> state; // as it was when the calendar opened
    Property<int> number;
    Property<bool> isLast;
    Property<std::string> numberText;

protected:
    void ModelBound(const ModelPtr<Reward>& reward) override;

private:
    Inject<SignalBus> signalBus;
    Inject<IRewardsManager> _rewardsManager;
    Inject<IDailyRewardsManager> _dailyRewardsManager;
    Ref<ItemDisplayView> itemDisplayView, availableItemDisplayView;
};

class DailyRewardsViewPool final : public ViewPool<DailyRewardView, Reward>
{
public:
    void describe(Description& d);
};

} // namespace Rewards

/// The calendar of those who come home every day.
class DailyRewardsPopup final : public XPopupBehaviour
{
public:
    void FillRewards();
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<ISavegameManager> _savegameManager;
    Ref<Rewards::DailyRewardsViewPool> _rewardsViewPool;
};

} // namespace nightlatch
