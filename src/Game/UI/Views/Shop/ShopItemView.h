#pragma once

#include "Binder/ViewPool.h"
#include "Data/Shops/Shop.h"
#include "Database/AssetReferences.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IPawnShopManager;
class ISavegameManager;
class IToastsManager;
class ShopResourceView;
class SpritesConfiguration;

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
    void ChooseHowMany(); // packs of it, in a popup that sells them
    void OnSell();

    ShopItemState ItemState() const { return _itemState.get(); }
    void describe(Description& d);

protected:
    void ModelBound(const ModelPtr<ShopItemTemplate>& goods) override;

private:
    // What there is to show.
    std::string BaseItemName() const;
    std::string ItemName() const;                 // with how many of them
    Property<int> ItemPrice() const { return 0; } // see resourceView
    Property<int> ItemCount() const;
    SpriteRef icon() const;
    bool IsItemBought() const;
    bool HasRequiredItemAndSkill() const { return _need != ShopItemNeed::Skill && _need != ShopItemNeed::Item; }
    bool HasLevelRequirement() const { return LevelRequirement() > 0; }
    int LevelRequirement() const;
    SpriteRef RequiredSkillImage() const;
    std::string skillRequirementName() const;
    std::string itemRequirementName() const;
    std::string Missing() const; // what he needs first: a skill, a thing or a level
    bool IsMissingSomething() const { return !Missing().empty(); }
    ShopItemSource ShopSource() const;
    nightlatch::RewardType RewardType() const;

    void RefreshRequirements(const ShopItemTemplate& goods);
    void ShowPrice();

    Inject<IPawnShopManager> _pawnShopManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<ITrade> _trade;
    Inject<IToastsManager> _toastsManager;
    Inject<SpritesConfiguration> _spritesConfiguration;

    Ref<ShopResourceView> resourceView; // or none
    ShopItemNeed _need{};
    Property<ShopItemState> _itemState;
};

class ShopItemViewPool final : public ViewPool<ShopItemView, ShopItemTemplate>
{
public:
    void describe(Description& d) { ElementPool::describe(d); }
};

} // namespace nightlatch
