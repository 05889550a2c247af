#pragma once

#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "engine/core/dates.h"

namespace nightlatch {

class IPawnShopManager;
class ISavegameManager;
class Item;
class ItemFactory;
class ShopItemTemplate;
class ShopItemView;
class ShopItemViewPool;

/// The counter of the pawn shop: all loot that the player has, wherever he keeps it, and a few things that the keeper
/// is looking for.
class PawnShopView final : public XFrameBehaviour
{
public:
    void Refresh();
    /// The player has one less of this item.
    void OnSold(const Item& item);
    std::vector<Ref<ShopItemView>> shopItems() const; // what he can sell
    void describe(Description& d);

    Property<int> ItemsCount, ShopCash;
    Property<std::string> FormattedTimeToRefresh;

protected:
    void LateStart() override;
    void OnEnableStarted() override { Refresh(); }

private:
    void ShowWanted();
    void ShowPrice(ShopItemView& wanted);
    static ModelPtr<ShopItemTemplate> GoodsOf(Item& item);

    Inject<ISavegameManager> saveGameManager;
    Inject<IPawnShopManager> pawnShopManager;
    Inject<ItemFactory> itemFactory;

    Ref<ShopItemViewPool> viewPool;
    std::vector<Ref<ShopItemView>> lookingForViews;
};

} // namespace nightlatch
