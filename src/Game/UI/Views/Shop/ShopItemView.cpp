#include "Game/UI/Views/Shop/ShopItemView.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/SpritesConfiguration.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Factories/ShopItemFactory.h"
#include "Data/Factories/SkillFactory.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/World/NoiseEnums.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IPlayerSafeManager.h"
#include "Game/Interfaces/Player/IPawnShopManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Views/Cards/ShopResourceView.h"
#include "Game/UI/Views/Shop/PawnShopView.h"
#include "GraphUtils/Macro/Macros.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

namespace {

constexpr char None[] = "EXCEPTION"; // in place of a name that is not there

std::string CountAndName(int count, const std::string& name)
{
    return std::to_string(count) + "x " + name;
}

} // namespace

void ShopItemView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(resourceView));
    d.runtime("ItemState", {_itemState});
    d.computed<&ShopItemView::BaseItemName>();
    d.computed<&ShopItemView::ItemName>();
    d.computed<&ShopItemView::ItemCount>();
    d.computed<&ShopItemView::icon>();
    d.computed<&ShopItemView::IsItemBought>();
    d.computed<&ShopItemView::HasRequiredItemAndSkill>();
    d.computed<&ShopItemView::HasLevelRequirement>();
    d.computed<&ShopItemView::LevelRequirement>();
    d.computed<&ShopItemView::RequiredSkillImage>();
    d.computed<&ShopItemView::skillRequirementName>();
    d.computed<&ShopItemView::itemRequirementName>();
    d.computed<&ShopItemView::Missing>();
    d.computed<&ShopItemView::IsMissingSomething>();
    d.computed<&ShopItemView::ShopSource>();
    d.computed<&ShopItemView::RewardType>();
    d.operation<&ShopItemView::OnClick>();
    d.operation<&ShopItemView::OnBuy>();
    d.operation<&ShopItemView::OnSell>();
    d.operation<&ShopItemView::SetVisible>();
}

// ------------------------------------------------------------------------------------------------ what it shows

void ShopItemView::Bind(const ModelPtr<ShopItemTemplate>& goods, ShopItemSource source)
{
    goods->ShopSource.set(source);
    Bind(goods, true); // what he has may be different now
}

void ShopItemView::SetVisible(bool isVisible)
{
    auto* const group = find<CanvasGroup>();
    if (!group)
        return;
    group->alpha = isVisible ? 1 : 0;
    group->blocksPointer = isVisible;
    group->setInteractable(isVisible);
}

void ShopItemView::ModelBound(const ModelPtr<ShopItemTemplate>& goods)
{
    if (!goods)
        return;
    const ShopItemSource source = goods->ShopSource.get();
    if (source == ShopItemSource::RuzuvOda || source == ShopItemSource::PawnShop) {
        const ModelPtr<Item> owned = ItemOfPlayer();
        const bool isSold = owned && source == ShopItemSource::RuzuvOda && owned->wasSoldOnRuzuvOda.get();
        _itemState.set(isSold ? ShopItemState::Sold : owned ? ShopItemState::OnPlayer : ShopItemState::Missing);
    } else {
        _itemState.set(ShopItemState::OnPlayer);
        RefreshRequirements(*goods);
    }
    if (source == ShopItemSource::PawnShop) // what it pays depends on its cash
        _pawnShopManager->CashLeft().observe(Disposables, [this](int) { ShowPrice(); });
    else
        ShowPrice();
}

void ShopItemView::ShowPrice()
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const ModelPtr<Resource> price = goods->Price();
    if (!resourceView || !price)
        return;
    if (goods->ShopSource.get() != ShopItemSource::PawnShop)
        return resourceView->Bind(price, goods->IAPKey);
    const ModelPtr<Resource> paid = Model::Create<Resource>();
    paid->amount = ShopsMacro::GetItemSellPrice(*goods);
    resourceView->Bind(paid, "");
}

std::string ShopItemView::BaseItemName() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    if (!goods || !goods->Item())
        return None;
    if (goods->RewardType == nightlatch::RewardType::Resource)
        return _spritesConfiguration->GetDisplayNameForResourceType(goods->ResourceType);
    return goods->Item()->name.get();
}

std::string ShopItemView::ItemName() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    if (!goods || !goods->Item())
        return None;
    const int count = goods->itemCount.get();
    if (goods->RewardType == nightlatch::RewardType::Resource)
        return CountAndName(count, BaseItemName());
    const std::string name = LocalizedThing(goods->Item()->displayName).SetParam("count", count);
    return count > 1 ? CountAndName(count, name) : name;
}

Property<int> ShopItemView::ItemCount() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods && goods->Item() && ItemState() != ShopItemState::Sold ? goods->Item()->count : Property<int>(0);
}

SpriteRef ShopItemView::icon() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    if (goods && goods->RewardType == nightlatch::RewardType::Resource)
        return _spritesConfiguration->GetSpriteForResourceType(goods->ResourceType);
    return goods && goods->Item() ? goods->Item()->icon : SpriteRef();
}

bool ShopItemView::IsItemBought() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods && goods->isSinglePurchase.get() && ItemState() == ShopItemState::Bought;
}

int ShopItemView::LevelRequirement() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods ? goods->requiredPlayerLevel.get() : 0;
}

SpriteRef ShopItemView::RequiredSkillImage() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const ModelPtr<SkillTemplate> skill = goods ? goods->requiredSkill.Model() : nullptr;
    return skill ? _spritesConfiguration->GetSpriteForSkillCategory(skill->Category()) : SpriteRef();
}

std::string ShopItemView::skillRequirementName() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const ModelPtr<SkillTemplate> skill = goods ? goods->requiredSkill.Model() : nullptr;
    return skill ? skill->SkillName() : None;
}

std::string ShopItemView::itemRequirementName() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const ModelPtr<Item> item = goods ? goods->requiredItem.Model() : nullptr;
    return item ? item->displayName.GetLocalizedString() : None;
}

std::string ShopItemView::Missing() const
{
    const int level = LevelRequirement();
    return HasSkillRequirement ? skillRequirementName()
           : !HasRequiredItem  ? itemRequirementName()
           : _savegameManager->Player()->CurrentLevel().get() < level
               ? LocalizedThing("UI.required_level").SetParam("level", level).GetLocalizedString()
               : "";
}

ShopItemSource ShopItemView::ShopSource() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods ? goods->ShopSource.get() : ShopItemSource::RuzuvOda;
}

RewardType ShopItemView::RewardType() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods ? goods->RewardType : nightlatch::RewardType::Item;
}

/// For the reports and for the origin of money.
std::string ShopItemView::GetAnalyticsShopName() const
{
    switch (ShopSource()) {
    case ShopItemSource::RuzuvOda:
        return "RuzuvOda";
    case ShopItemSource::Tools4Roviks:
        return "Tools4Roviks";
    case ShopItemSource::PawnShop:
        return "PawnShop";
    case ShopItemSource::EndOfUsablesPopup:
        return "OutOfUsables";
    }
    return "";
}

void ShopItemView::OnClick()
{
    if (!Model())
        return;
    const ShopItemSource source = ShopSource();
    if (source == ShopItemSource::RuzuvOda || source == ShopItemSource::PawnShop)
        OnSell();
    else
        OnBuy();
}

// --------------------------------------------------------------------------------------------- the player buys it

void ShopItemView::RefreshRequirements(const ShopItemTemplate& goods)
{
    const ModelPtr<Player> player = _savegameManager->Player();
    if (const ModelPtr<Item> item = goods.Item(); item && goods.isSinglePurchase.get() && player->HasItem(*item))
        _itemState.set(ShopItemState::Bought);
    const ModelPtr<SkillTemplate> skill = goods.requiredSkill.Model();
    HasSkillRequirement = skill && !player->HasSkill(*_skillFactory->Temporal(*skill));
    const ModelPtr<Item> needed = goods.requiredItem.Model();
    HasRequiredItem = !needed || player->HasItem(*needed);
    RefreshBinders(*this);
}

void ShopItemView::OnBuy()
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const ShopItemSource source = goods->ShopSource.get();
    if (RefuseToSell(*goods) || (source != ShopItemSource::EndOfUsablesPopup && source != ShopItemSource::Tools4Roviks))
        return;
    if (goods->IsIAP()) // what was paid for comes with the offer of this product
        _shopOfferManager->PurchaseProduct(goods->IAPKey);
    else if (HandOver(*goods)) {
        if (const ModelPtr<Resource> price = goods->Price())
            _playerResources->ChangeResource(price->type, -price->amount, GetAnalyticsShopName(), goods->name.get());
        _toastsManager->Reward(LocalizedThing("Toasts.you_bought").SetParam("ItemName", ItemName()));
    }
    RefreshRequirements(*goods);
}

/// Says why.
bool ShopItemView::RefuseToSell(const ShopItemTemplate& goods)
{
    const auto refuse = [this](const char* reason) {
        _toastsManager->Error(LocalizedThing(reason));
        return true;
    };
    if (HasSkillRequirement)
        return refuse("Toasts.no_skill_to_buy");
    if (!HasRequiredItem)
        return refuse("Toasts.no_item_to_buy");
    if (IsItemBought())
        return refuse("Toasts.item_already_bought");
    if (_savegameManager->Player()->CurrentLevel().get() < goods.requiredPlayerLevel.get())
        return refuse("Toasts.no_level_to_buy");
    const ModelPtr<Resource> price = goods.Price();
    if (goods.IsIAP() || !price || _playerResources->HasResource(*price))
        return false;
    return refuse(price->type == ResourceType::HardCurrency   ? "Toasts.no_diamonds"
                  : price->type == ResourceType::SoftCurrency ? "Toasts.no_money"
                                                              : "Toasts.shop_not_enough_resources");
}

/// False when there is no room for it.
bool ShopItemView::HandOver(ShopItemTemplate& goods)
{
    const int count = goods.itemCount.get();
    const std::string shop = GetAnalyticsShopName();
    if (goods.RewardType == nightlatch::RewardType::Resource) {
        _rewardsManager->RewardResource(goods.ResourceType, count, shop, goods.name.get());
        return true;
    }
    const ModelPtr<Item> item = _itemFactory->Temporal(goods);
    if (!_inventoryManager->Add(*item))
        return false;
    if (item->type.get() == ItemType::Tool)
        _analytics->Report(EventTypes::Resource, {{"flow_type", AnalyticsFlowType::Source},
                                                  {"amount", count},
                                                  {"currency", AnalyticsEnums::Usables},
                                                  {"source", shop},
                                                  {"id", textOf(item->toolType.get())}});
    return true;
}

// -------------------------------------------------------------------------------------------- the player sells it

/// The very one that is offered if he has it, for each has its own price; else the first of its kind that he may sell.
ModelPtr<Item> ShopItemView::ItemOfPlayer() const
{
    const ModelPtr<Item> offered = Model()->Item();
    if (!offered)
        return nullptr;
    const ModelPtr<Player> player = _savegameManager->Player();
    const auto items = player->AllItems();
    return offered->count.get() > 0 && std::ranges::find(items, offered) != items.end()
               ? offered
               : player->GetItemToSell(*offered);
}

bool TakeFromPlayer(Item& item, const Player& player, IInventoryManager& inventory, IPlayerSafeManager& safe)
{
    if (inventory.Remove(item))
        return true;
    const ModelReference<Item> reference(item);
    const ModelPtr<Car> car = player.Car();
    const bool isInTrunk = car && car->trunkItems.contains(reference);
    if (!isInTrunk && !player.safeItems.contains(reference))
        return false;
    if (item.count.get() > 1) {
        item.count.set(item.count.get() - 1);
        return true;
    }
    if (isInTrunk) {
        car->trunkItems.remove(reference);
        if (!item.isTemporal)
            DB::Dynamic().MakeTemporal(item);
    } else if (!safe.Remove(item))
        return false;
    item.count.set(0);
    return true;
}

void ShopItemView::OnSell()
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const ModelPtr<Item> item = ItemState() == ShopItemState::OnPlayer ? ItemOfPlayer() : nullptr;
    const int paid = ShopsMacro::GetItemSellPrice(*goods); // as it was shown to him
    if (!item || !TakeFromPlayer(*item, *_savegameManager->Player(), *_inventoryManager, *_playerSafeManager))
        return _toastsManager->Error(LocalizedThing("Toasts.unable_to_find_item_in_inventory"));

    const bool isPawnShop = goods->ShopSource.get() == ShopItemSource::PawnShop;
    const std::string shop = GetAnalyticsShopName(), name = ItemName();
    if (!isPawnShop) {
        item->wasSoldOnRuzuvOda.set(true);
        _itemState.set(ShopItemState::Sold);
    } else if (const ModelPtr<Resource> price = goods->Price(); price && price->type == ResourceType::SoftCurrency)
        TakeCash(price->amount);
    _rewardsManager->RewardResource(ResourceType::SoftCurrency, paid, shop, item->name.get());
    _signalBus->Fire(SoldItemSignal(item, isPawnShop ? ShopType::PawnShop : ShopType::RuzuvOda, paid));
    if (isPawnShop)
        _analytics->Custom(shop, {{ParametersName::StringValue1, goods->name.get()},
                                  {ParametersName::IntValue1, _pawnShopManager->CashLeft().get()}});
    else
        _analytics->Custom(shop, {{ParametersName::StringValue1, goods->name.get()}});
    _signalBus->Fire(CounterSignal(CounterType::Selling, 1, GenericContext(isPawnShop, -1, item)));
    audioManager->PlayOneShot(
        AudioChannel::SFX,
        (isPawnShop ? worldConfiguration->ItemSellPawnshopSFX : worldConfiguration->ItemSellRuzuvodaSFX).Model());
    _toastsManager->Info(LocalizedThing("Toasts.you_sold_1").SetParam("ItemName", name));
    RefreshBinders(*this);
    if (auto* const pawnShop = isPawnShop ? object().findAbove<PawnShopView>() : nullptr)
        pawnShop->OnSold(*item);
}

void ShopItemView::TakeCash(int amount)
{
    const int before = _pawnShopManager->CashLeft().get();
    _pawnShopManager->TakeCashFromBucket(amount);
    if (before <= 0 || _pawnShopManager->CashLeft().get() > 0)
        return;
    _signalBus->Fire(PawnShopEmptySignal());
    _analytics->Custom(AnalyticsEnums::PawnShop,
                       {{ParametersName::StringValue1, "PawnShopEmpty"}, {ParametersName::IntValue1, 0}});
}

} // namespace nightlatch
