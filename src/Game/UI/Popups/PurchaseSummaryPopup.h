#pragma once

#include "Binder/View.h"
#include "Data/Shops/Shop.h"
#include "engine/core/inject.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IToastsManager;
class ITrade;
class ShopResourceView;
class SpritesConfiguration;

/// How many packs of something the player wants, and what that costs.
class PurchaseSummaryPopup final : public View<ShopItemTemplate>
{
public:
    void OnIncrease();
    void OnDecrease();
    void OnBuy();

    std::string ItemNameTop() const; // of one pack: "10x Lockpicks"
    std::string ItemName() const { return NameOf(1); }
    int ItemPrice() const; // of one pack
    int TotalItemPrice() const { return itemShopCount * ItemPrice(); }
    int totalItemShopCount() const; // pieces in all packs

    void describe(Description& d);

protected:
    /// Throws GameException 10 for goods without a price.
    void ModelBound(const ModelPtr<ShopItemTemplate>& goods) override;

private:
    void SetPacks(int packs);
    std::string NameOf(int count) const;

    Inject<IToastsManager> _toastsManager;
    Inject<ITrade> _trade;
    Inject<SpritesConfiguration> _spritesConfiguration;

    Ref<Image> iconImage;
    Ref<ShopResourceView> resourceView;
    int itemShopCount = 1;
};

} // namespace nightlatch
