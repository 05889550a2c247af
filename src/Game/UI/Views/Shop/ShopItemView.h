#pragma once

#include "Binder/ViewPool.h"
#include "Data/Shops/Shop.h"
#include "Database/AssetReferences.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAnalytics;
class IAudioManager;
class IInventoryManager;
class IPawnShopManager;
class IPlayerResourcesManager;
class IPlayerSafeManager;
class IRewardsManager;
class ISavegameManager;
class Player;
class IShopOfferManager;
class IToastsManager;
class ShopItemFactory;
class ShopResourceView;
class SignalBus;
class SkillFactory;
class SpritesConfiguration;
class WorldConfiguration;

/// One of them, from wherever he keeps it. False if he has none.
bool TakeFromPlayer(Item& item, const Player& player, IInventoryManager& inventory, IPlayerSafeManager& safe);

/// One piece of goods in a list. Where it is shown decides what a tap does: the online market and the pawn shop buy it
/// from the player, the others sell it to him.
class ShopItemView final : public View<ShopItemTemplate>
{
public:
    using View::Bind;
    void Bind(const ModelPtr<ShopItemTemplate>& goods, ShopItemSource source);
    /// Keeps its place in the list.
    void SetVisible(bool isVisible);

    void OnClick();
    void OnBuy();
    void OnSell();

    ShopItemState ItemState() const { return _itemState.get(); }
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<ShopItemTemplate>& goods) override;

private:
    // What there is to show.
    std::string BaseItemName() const;
    std::string ItemName() const; // with how many of them
    Property<int> ItemCount() const;
    SpriteRef icon() const;
    bool IsItemBought() const;
    bool HasRequiredItemAndSkill() const { return HasRequiredItem && !HasSkillRequirement; }
    bool HasLevelRequirement() const { return LevelRequirement() > 0; }
    int LevelRequirement() const;
    SpriteRef RequiredSkillImage() const;
    std::string skillRequirementName() const;
    std::string itemRequirementName() const;
    std::string Missing() const; // what he needs first: a skill, a thing or a level
    bool IsMissingSomething() const { return !Missing().empty(); }
    ShopItemSource ShopSource() const;
    nightlatch::RewardType RewardType() const;

    std::string GetAnalyticsShopName() const;
    void RefreshRequirements(const ShopItemTemplate& goods);
    void ShowPrice();

    bool RefuseToSell(const ShopItemTemplate& goods);
    bool HandOver(ShopItemTemplate& goods);
    ModelPtr<Item> ItemOfPlayer() const;
    void TakeCash(int amount);

    Inject<IAnalytics> _analytics;
    Inject<IAudioManager> audioManager;
    Inject<IInventoryManager> _inventoryManager;
    Inject<IPawnShopManager> _pawnShopManager;
    Inject<IPlayerResourcesManager> _playerResources;
    Inject<IPlayerSafeManager> _playerSafeManager;
    Inject<IRewardsManager> _rewardsManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<IShopOfferManager> _shopOfferManager;
    Inject<IToastsManager> _toastsManager;
    Inject<ShopItemFactory> _itemFactory;
    Inject<SignalBus> _signalBus;
    Inject<SkillFactory> _skillFactory;
    Inject<SpritesConfiguration> _spritesConfiguration;
    Inject<WorldConfiguration> worldConfiguration;

    Ref<ShopResourceView> resourceView; // or none
    bool HasRequiredItem = true, HasSkillRequirement = false;
    Property<ShopItemState> _itemState;
};

class ShopItemViewPool final : public ViewPool<ShopItemView, ShopItemTemplate>
{
public:
    void describe(Description& d) { ElementPool::describe(d); }
};

} // namespace nightlatch
