#pragma once

#include "Data/Shops/RewardEnums.h"
#include "Database/ModelPtr.h"

#include <string>
#include <vector>

namespace nightlatch {

class Resource;
class Reward;

/// What IRewardsManager asks of its popup, "Reward Summary": a component beside the XPopup.
class IRewardsSummaryPopup
{
public:
    virtual ~IRewardsSummaryPopup() = default;
    virtual void Fill(const std::vector<ModelPtr<Reward>>& rewards,
                      const std::vector<ModelPtr<Reward>>& extraRewards) = 0;
};

/// Hands out rewards. Only those that are available are given, and are collected afterwards. `origin` and `source` are
/// as those of IPlayerResourcesManager.
class IRewardsManager
{
public:
    virtual ~IRewardsManager() = default;

    /// Shows what was given in a popup, or not.
    virtual void GiveReward(const ModelPtr<Reward>& reward, const std::string& origin, const std::string& source,
                            bool withoutPopup = false) = 0;
    /// The extra ones come last in the popup.
    virtual void GiveRewards(const std::vector<ModelPtr<Reward>>& rewards,
                             const std::vector<ModelPtr<Reward>>& extraRewards, const std::string& origin,
                             const std::string& source, bool withoutPopup = false) = 0;
    void GiveRewards(const std::vector<ModelPtr<Reward>>& rewards, const std::string& origin, const std::string& source,
                     bool withoutPopup = false)
    {
        GiveRewards(rewards, {}, origin, source, withoutPopup);
    }
    /// The popup alone, for what was given without it.
    virtual void ShowRewards(const std::vector<ModelPtr<Reward>>& rewards,
                             const std::vector<ModelPtr<Reward>>& extraRewards = {}) = 0;

    virtual void RewardResource(ResourceType resourceType, int amount, const std::string& origin,
                                const std::string& source) = 0;
    virtual void RewardResource(const Resource& resource, const std::string& origin, const std::string& source) = 0;
};

} // namespace nightlatch
