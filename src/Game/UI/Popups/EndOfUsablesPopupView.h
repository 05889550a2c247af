#pragma once

#include "Binder/View.h"
#include "Data/Items/ItemEnums.h"
#include "engine/core/inject.h"

namespace engine {
class Text;
}

namespace nightlatch {

class IConfigProvider;
class IEnergyManager;
class IOpenableManager;
class IPlayerResourcesManager;
class ITrade;
class ShopItemViewPool;

/// The last one is used up: more of them for sale, and for drinks all the energy at once for diamonds.
class EndOfUsablesPopupView final : public View<Model>
{
public:
    static constexpr char OutOfUsablesShopModelName[] = "OutOfUsablesItems";

    void Filter(ToolType usable, bool showEnergy);
    void SetUpEnergy(int drinksNeeded);
    void RefillToMax();

    void describe(Description& d);

    Property<bool> ShowEnergy, CanRefillToMax;
    Property<int> RefillCost;

protected:
    void onStarted() override;

private:
    Inject<IConfigProvider> _configProvider;
    Inject<IEnergyManager> _energyManager;
    Inject<IPlayerResourcesManager> _playerResources;
    Inject<ITrade> _trade;

    Ref<Text> energyText;
    Ref<ShopItemViewPool> viewPool;
    ToolType _targetToolType = ToolType::None;
};

/// Opens that popup when the last tool of a kind that it sells is used up, as soon as the player has his hands free.
class EndOfUsablesOpener final : public ArchitectureBehaviour
{
protected:
    void onStarted() override;

private:
    void Offer();

    Inject<IEnergyManager> _energyManager;
    Inject<IOpenableManager> _openableManager;
    ToolType _used = ToolType::None;
};

} // namespace nightlatch
