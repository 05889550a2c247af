#include "Game/UI/Popups/EndOfUsablesPopupView.h"

#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Items/Item.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/ui/text.h"

#include <optional>

namespace nightlatch {

namespace {

/// What a drink is good for; nothing for other tools.
std::optional<SkillCategory> EnergyOf(ToolType tool)
{
    return tool == ToolType::AgilityEnergyDrink        ? std::optional(SkillCategory::Agility)
           : tool == ToolType::SafecrackingEnergyDrink ? std::optional(SkillCategory::SafeCracking)
                                                       : std::nullopt;
}

} // namespace

void EndOfUsablesPopupView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(energyText, viewPool));
    d.runtime(NAMED(ShowEnergy, CanRefillToMax, RefillCost));
    d.operation<&EndOfUsablesPopupView::Filter, &EndOfUsablesPopupView::SetUpEnergy,
                &EndOfUsablesPopupView::RefillToMax>();
}

void EndOfUsablesPopupView::onStarted()
{
    View::onStarted();
    if (const ModelPtr<Shop> shop = DB::Static().GetModelByName<Shop>(OutOfUsablesShopModelName); shop && viewPool)
        for (const ModelPtr<ShopItemTemplate>& goods : shop->Items())
            viewPool->Rent(*this, goods,
                           [goods](ShopItemView& row) { row.Bind(goods, ShopItemSource::EndOfUsablesPopup); });
}

void EndOfUsablesPopupView::Filter(ToolType usable, bool showEnergy)
{
    _targetToolType = usable;
    ShowEnergy.set(showEnergy);
}

void EndOfUsablesPopupView::SetUpEnergy(int drinksNeeded)
{
    energyText->text = LocalizedThing("UI.out_of_usables_energy_text").SetParam("drinkAmount", drinksNeeded);
    RefillCost.set(drinksNeeded * _configProvider->Get<int>(ConfigKeys::EnergyRefillCost));
    CanRefillToMax.set(drinksNeeded > 0 && _playerResources->GetPlayerDiamonds() >= RefillCost.get());
}

void EndOfUsablesPopupView::RefillToMax()
{
    const std::optional<SkillCategory> energy = EnergyOf(_targetToolType);
    if (!energy)
        return;
    SetUpEnergy(_energyManager->GetDrinksNeededToMax(*energy)); // some may have come back, or diamonds be gone
    if (!CanRefillToMax.get())
        return;
    _trade->Pay(ResourceType::HardCurrency, RefillCost.get(), "", "",
                [&] { _energyManager->DrinkToMax(_targetToolType, *energy, true); });
    SetUpEnergy(_energyManager->GetDrinksNeededToMax(*energy));
}

// ------------------------------------------------------------------------------------------------------------- opening

void EndOfUsablesOpener::onStarted()
{
    for (const auto& goods :
         Shop::ItemsOf(EndOfUsablesPopupView::OutOfUsablesShopModelName, "There is nothing to offer.")) {
        const ToolType tool = goods->Item()->toolType.get();
        if (tool == ToolType::Lockpick)
            continue; // the lock that broke it offers new ones
        _openableManager->GetUsableCounter(tool).onChange(*this, [this, tool](int left) {
            _used = left == 0 ? tool : ToolType::None;
            Offer();
        });
    }
    Global().ActiveMinigame.onChange(*this, [this](Minigame) { Offer(); });
}

void EndOfUsablesOpener::Offer()
{
    if (_used == ToolType::None || Global().ActiveMinigame.get() != Minigame::None ||
        !Saved().HasFinishedTutorial.get())
        return;
    const ToolType used = std::exchange(_used, ToolType::None);
    XPopup::Create(*this, XPopupNames::EndOfUsablesPopup)
        .OnCreated<EndOfUsablesPopupView>(
            [this, used](EndOfUsablesPopupView& view) { // by then the last drink has worked
                const std::optional<SkillCategory> energy = EnergyOf(used);
                const int drinks = energy ? _energyManager->GetDrinksNeededToMax(*energy) : 0;
                view.Filter(used, drinks > 0);
                view.SetUpEnergy(drinks);
            })
        .AddToSeparateQueue(); // the offer of drinks has the other queue as long as he aims there
}

} // namespace nightlatch
