#include "Game/UI/Popups/OutOfEnergyPopup.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/ItemsConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Services/IShopOfferManager.h"
#include "Game/UI/Views/Cards/ItemDisplayView.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "engine/text/texts.h"
#include "engine/ui/motions.h"

#include <stdexcept>

namespace nightlatch {

namespace {

/// What helps, and how it is offered.
struct Help
{
    SkillCategory category;
    ToolType tool;
    const char *offerKey, *text, *parameter; // "_get" follows the text where the player has too few
};
constexpr Help helps[] = {
    {SkillCategory::Burglary, ToolType::PremiumLockpick, ConfigKeys::OOUPremiumLockpick, "out_of_energy_open",
     "amount"},
    {SkillCategory::Hacking, ToolType::OverrideSoftware, ConfigKeys::OOUPremiumHacking, "out_of_energy_open", "amount"},
    {SkillCategory::Agility, ToolType::AgilityEnergyDrink, ConfigKeys::OOEAgility, "out_of_energy_top_text",
     "drinkAmount"},
    {SkillCategory::SafeCracking, ToolType::SafecrackingEnergyDrink, ConfigKeys::OOESafeCracking,
     "out_of_energy_top_text", "drinkAmount"},
};

const Help& HelpFor(SkillCategory category)
{
    for (const Help& help : helps)
        if (help.category == category)
            return help;
    throw std::invalid_argument(textOf(category) + " energy not implemented in out of energy popup");
}

} // namespace

void OutOfEnergyPopup::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(itemDisplayView, drinkButton, Header));
    d.runtime(NAMED(Category, ItemCount, DrinksNeededToMax, CanSingleUse, HasDrinksToMax, HasEnoughEnergy));
    d.runtime(NAMED(HasEnoughEnergyAndDrink, TopText, UseCountText, HasKeyForOne, HasKeyForAll, HasKeyForMore));
    d.operation<&OutOfEnergyPopup::OnDrink>();
    d.operation<&OutOfEnergyPopup::OnDrinkToMax>();
    d.operation<&OutOfEnergyPopup::OnViewOffer>();
}

void OutOfEnergyPopup::onStarted()
{
    XPopupBehaviour::onStarted();
    the<Texts>().changed.connect(*this, [this] {
        if (_toolType != ToolType::None)
            Refresh();
    });
    Popup()->hideAnimation.onAnimationStart.engineEvent.connect(*this, [this] { _highlightTween.complete(); });
}

void OutOfEnergyPopup::onUpdate()
{
    const bool hasMouse = !the<Input>().isPointerLocked();
    const bool useAll = HasDrinksToMax.get() && DrinksNeededToMax.get() > 0, useOne = !useAll && CanSingleUse.get();
    HasKeyForAll.set(!hasMouse && useAll);
    HasKeyForOne.set(!hasMouse && useOne);
    HasKeyForMore.set(!hasMouse && !useAll && !useOne);
    // What nobody could press is not there, nor is the same thing twice.
    Header->setActive(_hasHeader && (hasMouse || useOne) && DrinksNeededToMax.get() != 1);
    const InputPlayer* const player = input->player();
    if (player && player->wentDown(InputConsts::Action::Default::PickUp))
        useAll ? OnDrinkToMax() : useOne ? OnDrink() : OnViewOffer();
}

void OutOfEnergyPopup::Hide()
{
    Popup()->Hide();
}

void OutOfEnergyPopup::Show(SkillCategory category, int level, int forceCount, std::function<void(ToolType)> onUse)
{
    Popup()->Show();
    _forceCount = forceCount;
    _onUse = std::move(onUse);
    Bind(category, level);
}

void OutOfEnergyPopup::Bind(SkillCategory category, int level)
{
    _toolType = HelpFor(category).tool;
    _level = level;
    Category.set(category);
    Refresh();
}

void OutOfEnergyPopup::Refresh()
{
    const SkillCategory category = Category.get();
    const int count = openableManager->GetUsableCounter(_toolType).get();
    const int needed = _forceCount > 0 ? _forceCount : energyManager->GetDrinksNeededToMax(category);
    const bool isEnough = count >= needed;
    ItemCount.set(count);
    DrinksNeededToMax.set(needed);
    HasDrinksToMax.set(isEnough);
    CanSingleUse.set(count >= std::max(1, _forceCount));
    HasEnoughEnergy.set(energyManager->HasEnoughEnergy(category, _level));
    HasEnoughEnergyAndDrink.set(HasEnoughEnergy.get() && count > 0);

    UseCountText.set(LocalizedThing("UI.use").GetLocalizedString() + "<color=" + (isEnough ? "green" : "red") + "> x" +
                     std::to_string(needed) + "</color>");
    const Help& help = HelpFor(category);
    TopText.set(
        LocalizedThing("UI", std::string(help.text) + (isEnough ? "" : "_get")).SetParam(help.parameter, needed));

    const ModelPtr<Item> item = FindItem();
    itemDisplayView->Bind(item ? item : itemsConfiguration->GetUsableBaseItem(_toolType));
}

ModelPtr<Item> OutOfEnergyPopup::FindItem() const
{
    for (const ModelReference<Item>& owned : savegameManager->Player()->inventoryItems)
        if (const ModelPtr<Item> item = owned.Model(); item && item->toolType.get() == _toolType)
            return item;
    return nullptr;
}

void OutOfEnergyPopup::Use(int count)
{
    if (_onUse)
        _onUse(_toolType);
    else
        for (; count > 0; --count)
            energyManager->Drink(_toolType, Category.get());
    Hide();
}

void OutOfEnergyPopup::OnViewOffer()
{
    Hide();
    offerManager->ShowOffers(config->Get<std::string>(HelpFor(Category.get()).offerKey), true);
}

void OutOfEnergyPopup::HighlightDrinkButton()
{
    if (_highlightTween.isRunning())
        return;
    Image& button = *drinkButton;
    _highlightTween =
        tween(*this, toAlpha(button, 0), 0.2f,
              {.ease = Ease::InOutSine, .pace = Pace::Real, .loops = 3, .isBackAndForth = true, .completed = [&button] {
                   button.color.a = 1;
               }});
}

} // namespace nightlatch
