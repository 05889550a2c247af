#pragma once

#include "Binder/View.h"
#include "Data/Shops/Shop.h"
#include "engine/core/inject.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IInventoryManager;
class IPlayerResourcesManager;
class IRewardsManager;
class IToastsManager;
class ShopItemFactory;
class ShopResourceView;
class SpritesConfiguration;

/// How many packs of something the player wants, and what that costs.
class PurchaseSummaryPopup final : public View<ShopItemTemplate>
{
public:
    void OnIncrease();
    void OnDecrease();
    void OnBuy();

    std::string ItemNameTop() const; // of one pack: "10x Lockpick"
    std::string ItemName() const;
    int ItemPrice() const; // of one pack
    int TotalItemPrice() const { return itemShopCount * ItemPrice(); }
    int totalItemShopCount() const; // pieces in all packs

    void describe(Description& d);

protected:
    /// Throws GameException 10 for one without a price.
    void ModelBound(const ModelPtr<ShopItemTemplate>& goods) override;

private:
    bool CanPay(int packs) const;
    void SetPacks(int packs);
    bool Deliver(ShopItemTemplate& goods);

    Inject<IInventoryManager> _inventoryManager;
    Inject<IPlayerResourcesManager> _playerResources;
    Inject<IRewardsManager> _rewardsManager;
    Inject<IToastsManager> _toastsManager;
    Inject<ShopItemFactory> _itemFactory;
    Inject<SpritesConfiguration> _spritesConfiguration;

    Ref<Image> iconImage;
    Ref<ShopResourceView> resourceView;
    int itemShopCount = 1;
};

} // namespace nightlatch
