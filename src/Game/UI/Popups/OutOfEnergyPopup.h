#pragma once

#include "Data/Items/ItemEnums.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "engine/tween/tween.h"

namespace engine {
class Image;
}

namespace nightlatch {

class IConfigProvider;
class IInput;
class IOpenableManager;
class ISavegameManager;
class IShopOfferManager;
class Item;
class ItemDisplayView;
class ItemsConfiguration;

/// Beside the prompt, for as long as the player aims there: breath or calm hands for a drink, or an open lock for good
/// tools. He uses one, as many as it takes, or gets more.
class OutOfEnergyPopup final : public XPopupBehaviour, public IOutOfEnergyPopup
{
public:
    void SetHeaderVisible(bool visible) override { _hasHeader = visible; }
    void Show(SkillCategory category, int level) override { Show(category, level, 0, {}); }
    void Show(SkillCategory category, int level, int forceCount, std::function<void(ToolType)> onUse) override;
    void Hide();
    void HighlightDrinkButton() override;

    void OnDrink() { Use(1); }
    void OnDrinkToMax() { Use(DrinksNeededToMax.get()); }
    void OnViewOffer();

    void describe(Description& d);

    Property<SkillCategory> Category;
    Property<int> ItemCount, DrinksNeededToMax;
    Property<bool> CanSingleUse, HasDrinksToMax, HasEnoughEnergy, HasEnoughEnergyAndDrink;
    Property<std::string> TopText, UseCountText;
    // For those who have the mouse to look around, one key does what can be done: it uses as many as it takes, or the
    // few there are one by one, or gets more.
    Property<bool> HasKeyForAll, HasKeyForOne, HasKeyForMore;

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    void Bind(SkillCategory category, int level);
    void Refresh();
    void Use(int count);
    ModelPtr<Item> FindItem() const;

    Inject<IConfigProvider> config;
    Inject<IEnergyManager> energyManager;
    Inject<IInput> input;
    Inject<IOpenableManager> openableManager;
    Inject<ISavegameManager> savegameManager;
    Inject<ItemsConfiguration> itemsConfiguration;
    Inject<IShopOfferManager> offerManager;

    Ref<ItemDisplayView> itemDisplayView;
    Ref<Image> drinkButton;
    Ref<Object> Header;

    bool _hasHeader = false;
    int _level = 0, _forceCount = 0; // 0: as many as it takes
    std::function<void(ToolType)> _onUse;
    ToolType _toolType = ToolType::None;
    Tween _highlightTween;
};

} // namespace nightlatch
