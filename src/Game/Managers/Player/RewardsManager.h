/*
 * Declares the way from a reward to the player: GiveReward and GiveRewards pay and can show,
 * ShowRewards only shows, RewardResource pays a resource without a summary. The private Give and
 * Pay split the work, the first choosing which rewards are still due, the second delivering one of
 * them. All dependencies but the notifier are required.
 */
#pragma once

#include "Game/Interfaces/Player/IRewardsManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IInventoryManager;
class INotifierManager;
class IPlayerResourcesManager;
class IPlayerSafeManager;
class ISavegameManager;
class IToastsManager;
class ItemFactory;
class XPopupQueue;
struct GiveRewardsSignal;

class RewardsManager final : public Owner, public IRewardsManager
{
public:
    using IRewardsManager::GiveRewards;

    void GiveReward(const ModelPtr<Reward>& reward, const std::string& origin, const std::string& source,
                    bool withoutPopup) override;
    void GiveRewards(const std::vector<ModelPtr<Reward>>& rewards, const std::vector<ModelPtr<Reward>>& extraRewards,
                     const std::string& origin, const std::string& source, bool withoutPopup) override;
    // Pays nothing and doesn't look at the state of the rewards; pass what has already been given.
    void ShowRewards(const std::vector<ModelPtr<Reward>>& rewards,
                     const std::vector<ModelPtr<Reward>>& extraRewards) override;
    void OnGiveRewards(const GiveRewardsSignal& signal);

    /// Throws std::logic_error for a type that is none.
    void RewardResource(ResourceType resourceType, int amount, const std::string& origin,
                        const std::string& source) override;
    void RewardResource(const Resource& resource, const std::string& origin, const std::string& source) override;

    void describe(Description& d);

private:
    using Rewards = std::vector<ModelPtr<Reward>>;
    // Returns the rewards that were due, in their order, for the summary.
    Rewards Give(const Rewards& rewards, const std::string& origin, const std::string& source);
    // Doesn't touch the reward's state; Give has to set it before.
    void Pay(const Reward& reward, const std::string& origin, const std::string& source);

    Inject<IInventoryManager> _inventoryManager;
    InjectOptional<INotifierManager> _notifierManager;
    Inject<IPlayerResourcesManager> _playerResourcesManager;
    Inject<IPlayerSafeManager> _playerSafeManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<IToastsManager> _toastsManager;
    Inject<ItemFactory> _itemFactory;

    // Filled at the first summary and reused after that.
    Ref<XPopupQueue> _summaries;
};

} // namespace nightlatch
