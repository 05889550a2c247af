#pragma once

#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"

namespace nightlatch {

class RewardsViewPool;

/// What the player has just been given. The world waits until he has seen it.
class RewardsSummaryPopup final : public XPopupBehaviour, public IRewardsSummaryPopup
{
public:
    void Fill(const std::vector<ModelPtr<Reward>>& rewards, const std::vector<ModelPtr<Reward>>& extraRewards) override;
    void describe(Description& d);

private:
    Ref<RewardsViewPool> viewPoolMain;
};

} // namespace nightlatch
