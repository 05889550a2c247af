#pragma once

#include "Binder/ViewPool.h"
#include "Data/Shops/Reward.h"

namespace nightlatch {

class ItemDisplayView;

/// The card of a reward that there is, or may be.
class RewardView final : public View<RewardTemplate>
{
public:
    using View::Bind;
    void Bind(Reward& reward);
    /// The player's reward if it was bound, else the authored one.
    const ModelPtr<Reward>& RewardModel() const { return _rewardModel; }

    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<RewardTemplate>& reward) override;

private:
    Ref<ItemDisplayView> itemDisplayView;
    ModelPtr<Reward> _rewardModel;
};

class RewardsViewPool final : public ViewPool<RewardView, RewardTemplate>
{
public:
    /// Experience, money and diamonds first, things last.
    void SortRewardViews();
};

} // namespace nightlatch
