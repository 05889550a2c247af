/*
 * Pays rewards out as resources or items and shows what was given in a summary popup. Signals and
 * direct calls meet in GiveRewards, which runs both lists through Give and then shows only what
 * Give accepted. The reward's own state is the guard against paying twice: Give turns Available
 * into Collected before it calls Pay. Resources go on to the resources manager, items to the
 * backpack or else the locker.
 */
#include "Game/Managers/Player/RewardsManager.h"

#include "Architecture/States/Binding.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Reward.h"
#include "Data/Signals/PlayerSignals.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IPlayerSafeManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Notifiers/INotifierManager.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/Windows/XPopupQueue.h"

namespace nightlatch {

void RewardsManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.on<&RewardsManager::OnGiveRewards>();
}

void RewardsManager::OnGiveRewards(const GiveRewardsSignal& signal)
{
    GiveRewards(signal.rewards, signal.extraRewards, signal.origin, signal.source, signal.withoutPopup);
}

void RewardsManager::GiveReward(const ModelPtr<Reward>& reward, const std::string& origin, const std::string& source,
                                bool withoutPopup)
{
    GiveRewards({reward}, {}, origin, source, withoutPopup);
}

// The main list is paid before the extra one, so a reward that stands in both is paid and shown
// once, among the first.
void RewardsManager::GiveRewards(const Rewards& rewards, const Rewards& extraRewards, const std::string& origin,
                                 const std::string& source, bool withoutPopup)
{
    const Rewards given = Give(rewards, origin, source), extra = Give(extraRewards, origin, source);
    // When every reward was skipped, no empty popup appears.
    if (!withoutPopup && !(given.empty() && extra.empty()))
        ShowRewards(given, extra);
}

void RewardsManager::ShowRewards(const Rewards& rewards, const Rewards& extraRewards)
{
    if (!_summaries)
        _summaries = &XPopupQueue::Alone(); // two prizes at once are shown one after the other
    // The lambda copies both lists, because the queue may open the popup after the caller's
    // vectors are gone.
    XPopup::Create(*this, XPopupNames::RewardSummary)
        .OnCreated<IRewardsSummaryPopup>([=](IRewardsSummaryPopup& summary) { summary.Fill(rewards, extraRewards); })
        .AddToQueue(*_summaries);
}

RewardsManager::Rewards RewardsManager::Give(const Rewards& rewards, const std::string& origin,
                                             const std::string& source)
{
    Rewards given;
    for (const ModelPtr<Reward>& reward : rewards) {
        // Skips nulls and rewards in any state but Available, which also covers a reward listed
        // twice.
        if (!reward || reward->state.get() != RewardState::Available)
            continue;
        reward->state.set(RewardState::Collected); // first, so that whoever hears of the money cannot ask for it again
        // One reward that fails is logged, and those after it are still paid.
        try {
            Pay(*reward, origin, source);
        } catch (const std::exception&) {
            const ModelPtr<RewardTemplate> what = reward->Template();
            logException("Error in reward: " + (what ? what->name.get() : reward->name.get()));
        }
        given.push_back(reward);
    }
    return given;
}

void RewardsManager::Pay(const Reward& reward, const std::string& origin, const std::string& source)
{
    const ModelPtr<RewardTemplate> what = reward.Template();
    switch (reward.Type.get()) {
    case RewardType::Resource:
        return RewardResource(what->resource.get(), what->amount.get(), origin, source);
    case RewardType::Item: {
        const ModelPtr<Item> item =
            _itemFactory->Temporal(*what->item); // the backpack keeps it, or joins it to a stack
        item->count.set(what->amount.get());
        // Keep is tried only when the backpack refuses, and the toast appears only when Keep
        // accepts.
        if (!_inventoryManager->Add(*item) && _playerSafeManager->Keep(*item))
            _toastsManager->Info(LocalizedThing("Toasts.put_in_locker"));
        return;
    }
    default:
        throw std::logic_error("reward type not implemented: " + textOf(reward.Type.get()));
    }
}

void RewardsManager::RewardResource(ResourceType resourceType, int amount, const std::string& origin,
                                    const std::string& source)
{
    // Relies on the enum's order, with SoftCurrency first and None after the last real type.
    // ChangeResource would let None pass in silence; here it throws.
    if (resourceType < ResourceType::SoftCurrency || resourceType >= ResourceType::None)
        throw std::logic_error("resource type not implemented: " + textOf(resourceType));
    _playerResourcesManager->ChangeResource(resourceType, amount, origin, source);
    // Tokens are worth a hint only while there is something left to learn with them.
    if (resourceType == ResourceType::SkillTokens && _notifierManager && !_savegameManager->Player()->HasLearnedAll())
        _notifierManager->Notify(XIdentifierNames::HUD_SkillTree.text);
}

void RewardsManager::RewardResource(const Resource& resource, const std::string& origin, const std::string& source)
{
    RewardResource(resource.type, resource.amount, origin, source);
}

} // namespace nightlatch
