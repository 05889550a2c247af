/*
 * Lists what the player can sell to the pawn shop and draws a few kinds of loot that it is looking
 * for. Refresh wraps the player's items as goods for the pool, and ShowWanted fills the authored
 * views with random kinds. After a sale OnSold takes away the view of an item that is used up and
 * prices the wanted ones again. The shop's cash and the time to its refresh are mirrored from the
 * manager by bindings set up in LateStart.
 */
#include "Game/UI/Views/Shop/PawnShopView.h"

#include "Data/Factories/ItemFactory.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Utility/ListExtensions.h"
#include "Game/Interfaces/Player/IPawnShopManager.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "engine/core/runtime.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

void PawnShopView::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(viewPool, lookingForViews));
    d.runtime(NAMED(ItemsCount, ShopCash, FormattedTimeToRefresh));
    d.computed<&PawnShopView::shopItems>();
}

std::vector<Ref<ShopItemView>> PawnShopView::shopItems() const
{
    return viewPool->List();
}

void PawnShopView::LateStart()
{
    BindProperty(pawnShopManager->CashLeft(), [this](int cash) { ShopCash.set(cash); });
    // One hour, five minutes and nine seconds read "01:05:09".
    BindProperty(pawnShopManager->TimeToRefresh(),
                 [this](TimeSpan time) { FormattedTimeToRefresh.set(format(time, "hh\\:mm\\:ss")); });
}

// Wraps an item for a ShopItemView. The price is a Resource of its own, so ShowPrice can change
// the amount without touching the item. The goods refer to this very item and not to a copy, which
// OnSold needs to find it by address.
ModelPtr<ShopItemTemplate> PawnShopView::GoodsOf(Item& item)
{
    const ModelPtr<Resource> price = Model::Create<Resource>();
    price->amount = item.price.get();
    const ModelPtr<ShopItemTemplate> goods = Model::Create<ShopItemTemplate>();
    goods->price.SetModel(price);
    goods->baseModel.SetModel(&item);
    goods->ShopSource.set(ShopItemSource::PawnShop);
    return goods;
}

void PawnShopView::Refresh()
{
    std::vector<ModelPtr<ShopItemTemplate>> goods;
    for (const ModelPtr<Item>& item : saveGameManager->Player()->AllItems())
        if (pawnShopManager->IsForSale(*item))
            goods.push_back(GoodsOf(*item));
    ItemsCount.set(int(goods.size()));
    viewPool->Show(*this, goods, [](ShopItemView&) {}); // a callback keeps them in order
    ShowWanted();
}

/// Each time some other kinds of loot.
void PawnShopView::ShowWanted()
{
    std::vector<ModelPtr<ItemTemplate>> kinds;
    for (const ModelPtr<ItemTemplate>& kind : DB::Templates().GetModels<ItemTemplate>()) {
        const ModelPtr<Item> item = kind->baseModel.Model();
        // Templates that share a base item count as one kind, so the same thing is not wanted
        // twice.
        const auto isSame = [&](const auto& other) { return other->baseModel.Model() == item; };
        if (item && IsLoot(item->type.get()) && kind->interactionLimit.get() == ItemInteractionLimit::NoLimit &&
            std::ranges::none_of(kinds, isSame))
            kinds.push_back(kind);
    }
    for (const Ref<ShopItemView>& view : lookingForViews) {
        // A drawn kind leaves the list and cannot come up again. With three views and two kinds,
        // the third view gets null and is made invisible.
        const ModelPtr<ItemTemplate> kind = ListExtensions::PopRandom(kinds);
        view->SetVisible(kind != nullptr);
        if (!kind)
            continue;
        const ModelPtr<Item> wanted = itemFactory->Detached(*kind);
        // A detached item stands in for the wanted kind, and its count of 0 keeps it from looking
        // like something the player has.
        wanted->count.set(0);
        view->Bind(GoodsOf(*wanted), ShopItemSource::PawnShop);
        ShowPrice(*view);
    }
}

/// Whoever has such a thing is paid what his own is worth.
void PawnShopView::ShowPrice(ShopItemView& wanted)
{
    const ModelPtr<ShopItemTemplate> goods = wanted.Model();
    if (!goods)
        return;
    if (const ModelPtr<Item> owned = saveGameManager->Player()->GetItemToSell(*goods->Item()))
        goods->Price()->amount = owned->price.get();
    // The goods are the same as before, so the flag asks for them to be bound again, and
    // ModelBound works out anew whether the player owns one.
    wanted.Bind(goods, true); // he may have been sold the last one
}

void PawnShopView::OnSold(const Item& item)
{
    // Selling one of three leaves a count of 2 and the view stays; selling the last one hides it.
    // A PickableLarge goes at its first sale, whatever its count says.
    for (const Ref<ShopItemView>& view : shopItems())
        if (view->Model()->Item().get() == &item &&
            (item.count.get() < 1 || item.type.get() == ItemType::PickableLarge)) {
            view->object().setActive(false);
            ItemsCount.set(ItemsCount.get() - 1);
            // The sale may come from a tap on this very view, which has just been switched off.
            the<Pointers>().finishTap(view->object());
        }
    for (const Ref<ShopItemView>& view : lookingForViews)
        ShowPrice(*view);
}

} // namespace nightlatch
