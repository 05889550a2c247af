/*
 * Shows one thing on sale or for sale and carries out the trade when it is tapped. Binding reads
 * the source of the goods, which splits the view in two: for RuzuvOda and the pawn shop the player
 * sells, for other sources he buys. ModelBound sets the state, the need and the price, from which
 * the computed values are read. OnClick takes the same split to OnSell or OnBuy, which leave the
 * deal to ITrade and then refresh what is shown.
 */
#include "Game/UI/Views/Shop/ShopItemView.h"

#include "Binder/ModelPopup.h"
#include "Configurations/SpritesConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Skills/Skill.h"
#include "Game/Interfaces/Player/IPawnShopManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Views/Cards/ShopResourceView.h"
#include "Game/UI/Views/Shop/PawnShopView.h"
#include "GraphUtils/Macro/Macros.h"
#include "XGUI/Names/XPopupNames.h"
#include "engine/ui/canvas.h"

namespace nightlatch {

namespace {

constexpr char None[] = "EXCEPTION"; // in place of a name that is not there

std::string CountAndName(int count, const std::string& name)
{
    // A count of 3 and the name "Rope" give "3x Rope".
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
    d.computed<&ShopItemView::ItemPrice>();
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
    d.operation<&ShopItemView::ChooseHowMany>();
}

// ------------------------------------------------------------------------------------------------ what it shows

void ShopItemView::Bind(const ModelPtr<ShopItemTemplate>& goods, ShopItemSource source)
{
    // The source has to be set before the binding, because ModelBound chooses between selling and
    // buying by it. The goods must not be null here.
    goods->ShopSource.set(source);
    Bind(goods, true); // what he has may be different now
}

// Works through the canvas group and leaves the object active. An invisible view also lets go of
// the pointer, so it cannot be tapped. Without a group nothing happens.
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
        const ModelPtr<Item> owned = _trade->ItemToSell(*goods);
        const bool isSold = owned && source == ShopItemSource::RuzuvOda && owned->wasSoldOnRuzuvOda.get();
        // Without an item to sell it is Missing, whatever the source. Sold can come up here for
        // RuzuvOda alone; goods of the pawn shop are OnPlayer as long as an item is found.
        _itemState.set(isSold ? ShopItemState::Sold : owned ? ShopItemState::OnPlayer : ShopItemState::Missing);
    } else {
        // Reset before the requirements are checked: RefreshRequirements can raise the state to
        // Bought but does not take it back, so the other order would wipe out a purchase.
        _itemState.set(ShopItemState::OnPlayer);
        RefreshRequirements(*goods);
        _savegameManager->Player()->inventoryItems.onAdd( // it may have been what this takes
            Disposables, [this](auto&&...) { RefreshRequirements(*Model()); });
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
    // What the shop pays goes into a fresh Resource, so the price inside the goods stays as it
    // was, however often the cash changes and this runs again.
    const ModelPtr<Resource> paid = Model::Create<Resource>();
    paid->amount = ShopsMacro::GetItemSellPrice(*goods);
    resourceView->Bind(paid, "");
}

std::string ShopItemView::BaseItemName() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    // Goods without an item have no name here, even when they are a resource; icon() differs and
    // asks for the resource first.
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
    // A resource shows its count even when it is 1, as in "1x Cash". An item does so from 2 up:
    // "Rope", then "2x Rope".
    const int count = goods->itemCount.get();
    if (goods->RewardType == nightlatch::RewardType::Resource)
        return CountAndName(count, BaseItemName());
    const std::string name = LocalizedThing(goods->Item()->displayName).SetParam("count", count);
    return count > 1 ? CountAndName(count, name) : name;
}

Property<int> ShopItemView::ItemCount() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    // Once sold it reads 0, even if the player still has more of the item.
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
    // Goods that can be bought repeatedly do not count as bought, even in the state Bought.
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

// Names the one thing that _need says is lacking, and is empty when nothing is.
std::string ShopItemView::Missing() const
{
    switch (_need) {
    case ShopItemNeed::Skill:
        return skillRequirementName();
    case ShopItemNeed::Item:
        return itemRequirementName();
    case ShopItemNeed::Level:
        return LocalizedThing("UI.required_level").SetParam("level", LevelRequirement());
    case ShopItemNeed::Nothing:
        break;
    }
    return "";
}

ShopItemSource ShopItemView::ShopSource() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    // The fallback is a source that sells, but OnClick returns before asking when no goods are
    // bound.
    return goods ? goods->ShopSource.get() : ShopItemSource::RuzuvOda;
}

RewardType ShopItemView::RewardType() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    // Inside the class the name RewardType means this method, so the enum has to be written with
    // its namespace.
    return goods ? goods->RewardType : nightlatch::RewardType::Item;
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

// --------------------------------------------------------------------------------------------------------------- trade

void ShopItemView::RefreshRequirements(const ShopItemTemplate& goods)
{
    if (_trade->IsBought(goods))
        _itemState.set(ShopItemState::Bought);
    _need = _trade->NeedOf(goods);
    // _need is a plain field that tells nobody of a change, so the binders have to be run by hand.
    RefreshBinders(*this);
}

void ShopItemView::OnBuy()
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    if (_trade->Buy(*goods))
        _toastsManager->Reward(LocalizedThing("Toasts.you_bought").SetParam("ItemName", ItemName()));
    // Runs after a refusal as well, so that Missing names what stood in the way.
    RefreshRequirements(*goods);
}

void ShopItemView::ChooseHowMany()
{
    CreatePopup(*this, XPopupNames::PurchaseSummary, Model()).AddToQueue();
}

// Sells one through ITrade, then reports it to the pawn shop if this view lies within one. Goods
// must be bound.
void ShopItemView::OnSell()
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    // A missing item is passed on to Sell as null. Sell has to return false for it, since the item
    // is dereferenced below after a success.
    const ModelPtr<Item> item = ItemState() == ShopItemState::Missing ? nullptr : _trade->ItemToSell(*goods);
    if (item && ItemState() == ShopItemState::Sold)
        return; // the next one is on offer in a moment
    // Taken before the sale, because the sale can fill the list anew and leave this view with
    // other goods, whose name the toast would then show.
    const std::string name = ItemName();
    if (!_trade->Sell(*goods, item))
        return;
    _toastsManager->Info(LocalizedThing("Toasts.you_sold_1").SetParam("ItemName", name));
    if (goods->ShopSource.get() == ShopItemSource::RuzuvOda && Model() == goods) // else the list was filled anew
        _itemState.set(ShopItemState::Sold);
    RefreshBinders(*this);
    // Elsewhere there is no pawn shop above and the sale ends here. Within one, OnSold hides the
    // view of a used-up item, so it comes after the last refresh of this view.
    if (auto* const pawnShop = object().findAbove<PawnShopView>())
        pawnShop->OnSold(*item);
}

} // namespace nightlatch
