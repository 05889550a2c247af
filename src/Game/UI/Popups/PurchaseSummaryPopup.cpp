/*
 * Lets the player choose how many packs of the bound goods he wants, and buys them. Binding sets
 * the count back to one and fills in the icon and the price; both count buttons then go through
 * SetPacks, which checks a rise and has the shown texts read again. Names and totals are worked
 * out from the model and the count at each call. OnBuy leaves the payment to the trade service,
 * and shows a toast and goes back only if that succeeds.
 */
#include "Game/UI/Popups/PurchaseSummaryPopup.h"

#include "Architecture/States/GameException.h"
#include "Configurations/SpritesConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Shops/Resource.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Views/Cards/ShopResourceView.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "engine/ui/image.h"

namespace nightlatch {

void PurchaseSummaryPopup::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(iconImage, resourceView));
    d.computed<&PurchaseSummaryPopup::ItemNameTop>();
    d.computed<&PurchaseSummaryPopup::ItemName>();
    d.computed<&PurchaseSummaryPopup::ItemPrice>();
    d.computed<&PurchaseSummaryPopup::TotalItemPrice>();
    d.computed<&PurchaseSummaryPopup::totalItemShopCount>();
    d.operation<&PurchaseSummaryPopup::OnIncrease>();
    d.operation<&PurchaseSummaryPopup::OnDecrease>();
    d.operation<&PurchaseSummaryPopup::OnBuy>();
}

void PurchaseSummaryPopup::ModelBound(const ModelPtr<ShopItemTemplate>& goods)
{
    // Before the check for empty goods, so that the count of earlier goods never carries over.
    itemShopCount = 1;
    if (!goods)
        return;
    const ModelPtr<Resource> price = goods->Price();
    // ItemPrice reads the amount without asking whether there is a price, so goods without one are
    // refused here.
    if (!price)
        throw GameException(10, "[ShopItemTemplate] " + goods->name.get() + " has no price!");
    resourceView->Bind(price, "");
    const bool isItem = goods->RewardType == RewardType::Item;
    iconImage->sprite =
        (isItem ? goods->Item()->icon : _spritesConfiguration->GetSpriteForResourceType(goods->ResourceType)).Get();
}

// ---------------------------------------------------------------------------------------------------------- how many

void PurchaseSummaryPopup::OnIncrease()
{
    SetPacks(itemShopCount + 1);
}
void PurchaseSummaryPopup::OnDecrease()
{
    // At one pack this asks for one again, and the count stays as it is.
    SetPacks(std::max(1, itemShopCount - 1));
}

void PurchaseSummaryPopup::SetPacks(int packs)
{
    // Only a rise has to be affordable: from 3 to 4 the trade is asked about all 4 packs, not
    // about the one added. If refused, count and texts stay.
    if (packs > itemShopCount && !_trade->CanPay(*Model(), packs))
        return;
    itemShopCount = packs;
    // The count is a plain int that tells nobody of its change, so the computed texts have to be
    // refreshed by hand.
    RefreshBinders(*this);
}

void PurchaseSummaryPopup::OnBuy()
{
    if (!_trade->BuyPacks(*Model(), itemShopCount))
        return;
    // Pieces, not packs: 3 packs of 10 are announced as "x 30" and the name for 30.
    const int count = totalItemShopCount();
    _toastsManager->Info(
        LocalizedThing("Toasts.you_bought").SetParam("ItemName", "x " + std::to_string(count) + ' ' + NameOf(count)));
    BackButtonBridge::Instance().Execute();
}

// -------------------------------------------------------------------------------------------------------------- texts

int PurchaseSummaryPopup::ItemPrice() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods ? goods->Price()->amount : 0;
}

int PurchaseSummaryPopup::totalItemShopCount() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    return goods ? itemShopCount * goods->itemCount.get() : 0;
}

std::string PurchaseSummaryPopup::NameOf(int count) const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    if (!goods || !goods->Item())
        return "EXCEPTION";
    return goods->RewardType == RewardType::Item
               ? LocalizedThing(goods->Item()->displayName).SetParam("count", count)
               : _spritesConfiguration->GetDisplayNameForResourceType(goods->ResourceType);
}

std::string PurchaseSummaryPopup::ItemNameTop() const
{
    const ModelPtr<ShopItemTemplate> goods = Model();
    const int count = goods ? goods->itemCount.get() : 1;
    const bool isResource = goods && goods->RewardType == RewardType::Resource;
    // A pack of 10 gets "10x " before its name and a single item its name alone, but a single
    // resource still gets "1x ".
    return (count > 1 || isResource ? std::to_string(count) + "x " : "") + NameOf(count);
}

} // namespace nightlatch
