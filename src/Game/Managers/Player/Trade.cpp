/*
 * Carries out what the player buys, learns, claims or gets for watching an ad. A deal first checks
 * and shows a toast if it refuses, then hands over the goods, takes the price and ends in Save,
 * directly or through FinishPurchase. Goods come before the price because the backpack can still
 * refuse them, and then nothing has been paid. Save follows the other signals, so that what their
 * listeners change is saved too. Balances, items and rewards belong to the injected managers;
 * nothing about a deal is kept here between calls.
 */
#include "Game/Managers/Player/Trade.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Ads/IAdsService.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Factories/ShopItemFactory.h"
#include "Data/Factories/SkillFactory.h"
#include "Data/LiveOps/Generic.h"
#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "GraphUtils/Macro/Macros.h"
#include "engine/core/runtime.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

namespace {

const char* NotEnough(ResourceType type)
{
    return type == ResourceType::HardCurrency   ? "Toasts.no_diamonds"
           : type == ResourceType::SoftCurrency ? "Toasts.no_money"
                                                : "Toasts.shop_not_enough_resources";
}

} // namespace

void Trade::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
}

std::string Trade::GetAnalyticsShopName(const ShopItemTemplate& goods)
{
    const ShopItemSource shop = goods.ShopSource.get();
    return shop == ShopItemSource::EndOfUsablesPopup ? "OutOfUsables" : textOf(shop);
}

// Returns false in every case, so that callers can show the toast and fail in one expression.
bool Trade::Refuse(const LocalizedThing& reason)
{
    _toastsManager->Error(reason);
    return false;
}

void Trade::Report(const std::string& event, const std::vector<Parameter>& parameters)
{
    if (_analytics)
        _analytics->Custom(event, parameters);
}

void Trade::Save()
{
    the<Pointers>().finishTap(); // one tap, one trade
    _signalBus->Fire(SaveGameSignal());
}

// ------------------------------------------------------------------------------------------------------------- he buys

ShopItemNeed Trade::NeedOf(const ShopItemTemplate& goods) const
{
    // The first unmet need wins, in the order skill, item, level, and so decides which reason the
    // player is told.
    const ModelPtr<Player> player = _savegameManager->Player();
    if (const ModelPtr<SkillTemplate> skill = goods.requiredSkill.Model();
        skill && !player->HasSkill(*skill->BaseSkill()))
        return ShopItemNeed::Skill;
    if (const ModelPtr<Item> item = goods.requiredItem.Model(); item && !player->HasItem(*item))
        return ShopItemNeed::Item;
    return player->CurrentLevel().get() < goods.requiredPlayerLevel.get() ? ShopItemNeed::Level : ShopItemNeed::Nothing;
}

// Owning the item is what counts, not a record of the purchase: once the item is gone, the goods
// can be bought again. Goods without an item never count as bought.
bool Trade::IsBought(const ShopItemTemplate& goods) const
{
    const ModelPtr<Item> item = goods.Item();
    return item && goods.isSinglePurchase.get() && _savegameManager->Player()->HasItem(*item);
}

LocalizedThing Trade::RefusalOf(const ShopItemTemplate& goods) const
{
    const ShopItemNeed need = NeedOf(goods);
    if (need == ShopItemNeed::Skill)
        return "Toasts.no_skill_to_buy";
    if (need == ShopItemNeed::Item)
        return "Toasts.no_item_to_buy";
    // Stands before the level, so that an owned item is called bought even when the level is too
    // low as well.
    if (IsBought(goods))
        return "Toasts.item_already_bought";
    if (need == ShopItemNeed::Level)
        return "Toasts.no_level_to_buy";
    const ModelPtr<Resource> price = goods.Price();
    return goods.IsIAP() || !price || _playerResources->HasResource(*price) ? LocalizedThing() : NotEnough(price->type);
}

bool Trade::Buy(ShopItemTemplate& goods)
{
    if (const LocalizedThing refusal = RefusalOf(goods); !refusal.IsEmpty())
        return Refuse(refusal);
    // False here is no refusal: nothing has been handed over yet, and the purchase goes on in the
    // offer manager.
    if (goods.IsIAP()) { // what was paid for comes with the offer of this product
        _shopOfferManager->PurchaseProduct(goods.IAPKey);
        return false;
    }
    // A count of 0 or less still sells one. The price below is for the whole lot: 5 pieces at 100
    // cost 100, not 500.
    const int count = std::max(1, goods.itemCount.get());
    const std::string shop = GetAnalyticsShopName(goods);
    if (!HandOver(goods, count, shop))
        return false;
    if (const ModelPtr<Resource> price = goods.Price())
        _playerResources->ChangeResource(price->type, -price->amount, shop, goods.name.get());
    // The price is reported by ChangeResource; this adds the tools received, counted as Usables.
    if (const ModelPtr<Item> item = goods.Item();
        _analytics && goods.RewardType == RewardType::Item && item->type.get() == ItemType::Tool)
        _analytics->Report(EventTypes::Resource, {{"flow_type", AnalyticsFlowType::Source},
                                                  {"amount", count},
                                                  {"currency", AnalyticsEnums::Usables},
                                                  {"source", shop},
                                                  {"id", textOf(item->toolType.get())}});
    FinishPurchase();
    return true;
}

void Trade::FinishPurchase()
{
    Save();
    _audioManager->PlayOneShot(AudioChannel::SFX, _worldConfiguration->PurchaseSFX.Model());
}

bool Trade::CanPay(const ShopItemTemplate& goods, int packs)
{
    const ModelPtr<Resource> price = goods.Price();
    return _playerResources->HasResource(price->type, packs * price->amount) || Refuse("Toasts.no_money");
}

// Three packs of 10 at 50 hand over 30 pieces for 150. The goods must have a price, as CanPay
// reads it first.
bool Trade::BuyPacks(ShopItemTemplate& goods, int packs)
{
    if (!CanPay(goods, packs) || !HandOver(goods, packs * goods.itemCount.get(), "Shop"))
        return false;
    const ModelPtr<Resource> price = goods.Price();
    _playerResources->ChangeResource(price->type, -packs * price->amount, "", "");
    FinishPurchase();
    return true;
}

// A resource needs no room, so only an item can be refused. The callers take the price only after
// true.
bool Trade::HandOver(ShopItemTemplate& goods, int count, const std::string& shop)
{
    if (goods.RewardType == RewardType::Resource) {
        _rewardsManager->RewardResource(goods.ResourceType, count, shop, goods.name.get());
        return true;
    }
    const ModelPtr<Item> item = _itemFactory->Temporal(goods);
    item->count.set(count);
    return _inventoryManager->Add(*item) || Refuse("Interaction.backpack_is_full");
}

bool Trade::Pay(ResourceType type, int price, const std::string& origin, const std::string& source,
                const std::function<void()>& deed)
{
    if (!_playerResources->HasResource(type, price))
        return Refuse(NotEnough(type));
    // Runs once the price is known to be covered, and before it is taken. It returns nothing and
    // so can't refuse; whatever might stop it has to be checked before Pay.
    deed();
    _playerResources->ChangeResource(type, -price, origin, source);
    FinishPurchase();
    return true;
}

void Trade::WatchAd(const Owner& owner, std::function<void()> deed)
{
    // The owner may be gone by the time the ad ends. His life is tested first, because the deed
    // may use him; without him there is neither deed nor save.
    const auto finish = [this, life = owner.life(), deed = std::move(deed)] {
        if (!life)
            return;
        deed();
        Save();
    };
    _adsService->ShowRewardedAd(*this, finish, "");
}

// ----------------------------------------------------------------------------------------------------------- he learns

bool Trade::KnowsWhatItTakes(const SkillTemplate& skill) const
{
    const ModelPtr<SkillTemplate> required = skill.requiredSkill.Model();
    // The level in the category counts, not the very skill: with level 3 there, a required skill
    // of level 2 is met.
    return !required || _savegameManager->Player()->GetSkillLevel(required->Category()) >= required->startLevel;
}

bool Trade::Learn(SkillTemplate& skill, bool isFree)
{
    // A free skill costs 0, so a balance of 0 passes the check.
    const int cost = isFree ? 0 : SkillsMacro::RequiredSkillTokens(skill);
    if (_playerResources->GetSkillTokens() < cost)
        return Refuse("UI.info_not_enough_skill_points");
    _savegameManager->Player()->LearnSkill(_skillFactory->Temporal(skill));
    _playerResources->AddSkillTokens(-cost, "SkillTree", skill.name.get());
    // Fired when the player already has the skill, and before Save, so that what RovikPowerManager
    // adds for it is saved too.
    _signalBus->Fire(LearnedSkillSignal(&skill));
    Report(AnalyticsEnums::SkillUnlocked, {{ParametersName::StringValue1, skill.name.get()},
                                           {ParametersName::IntValue1, std::int64_t(skill.startLevel)}});
    Save();
    return true;
}

// ----------------------------------------------------------------------------------------------------------- he claims

bool Trade::Claim(Generic& mission)
{
    // Claimed is set below, so a second claim of the same mission ends here.
    if (mission.State.get() != CounterState::Completed)
        return Refuse("Toasts.mission_cannot_be_claimed");
    const Property<int>& points = _savegameManager->Player()->DailyMissionPoints;
    // A mission without its template brings no points but is still claimed.
    if (const ModelPtr<GenericTemplate> authored = mission.Template())
        points.set(points.get() + authored->RewardPoints);
    mission.State.set(CounterState::Claimed);
    _signalBus->Fire(DailyMissionClaimSignal(&mission));
    Report(AnalyticsEnums::DailyMissionClaimed, {{ParametersName::StringValue1, mission.name.get()}});
    Save();
    return true;
}

bool Trade::Claim(LiveOpsCounter& goal)
{
    if (goal.State.get() != CounterState::Completed)
        return Refuse("Toasts.mission_cannot_be_claimed");
    _signalBus->Fire(LiveOpsCounterClaimed(&goal)); // the event gives its points
    // Relies on Fire running its listeners at once: the one that accepts the goal moves it out of
    // Completed. If it is still Completed, nobody took it, and there is nothing to save.
    if (goal.State.get() == CounterState::Completed)
        return Refuse("Toasts.goal_of_another_day");
    Save();
    return true;
}

} // namespace nightlatch
