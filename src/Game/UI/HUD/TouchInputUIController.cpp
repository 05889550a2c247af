/*
 * Decides which on-screen controls are visible and fills the interaction prompt. onStarted
 * subscribes to the global states, the occupied car, the item in use and the current interaction.
 * A change of player or game state runs OnPlayerStateChanged, which ends in OnHandsChanged because
 * the drop button and quick slots depend on both state and item. Each InteractionInfo goes through
 * UpdateInteractionView and then ShowSkillRequirement, which may override what the first has set,
 * so their order matters.
 */
#include "Game/UI/HUD/TouchInputUIController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Data/Interactions/InteractionInfo.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Skills/Skill.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "Game/UI/HUD/HUDButtonBase.h"
#include "Game/UI/HUD/InteractionInfoHandlers.h"
#include "Game/UI/HUD/KeyHint.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"
#include "engine/text/texts.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_controls.h"

namespace nightlatch {

namespace {

/// "Old Radio": English writes names of things so, other languages don't.
std::string TitleOf(std::string name)
{
    if (the<Texts>().language().code != "en")
        return name;
    // Raises only a to z, at the start or after a space: "old 2nd-hand radio" becomes "Old
    // 2nd-hand Radio". Bytes of UTF-8 letters outside ASCII are left alone.
    for (std::size_t i = 0; i < name.size(); ++i)
        if ((i == 0 || name[i - 1] == ' ') && name[i] >= 'a' && name[i] <= 'z')
            name[i] = char(name[i] - 'a' + 'A');
    return name;
}

/// A door that is not locked can be moved without the skill to open it, and any door can be broken.
bool TakesSkill(const InteractionInfo& info)
{
    return info.skillRequirement && info.description != InteractionName::TapToOpen &&
           info.description != InteractionName::TapToClose && info.description != InteractionName::TapToBreak;
}

// Only these categories bring up the energy panel and the spending background once the requirement
// is met.
bool HasEnergy(SkillCategory category)
{
    return category == SkillCategory::Agility || category == SkillCategory::SafeCracking;
}

} // namespace

void TouchInputUIController::InteractionIconSprite::describe(Description& d)
{
    d.authored(NAMED(icon, sprite));
}

void TouchInputUIController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(hudFoot, hudCar, footButtonFlashlight, footButtonCrouch, footButtonSprint, footButtonDrop,
                     carButtonLights, carButtonHandbrake, footQuickslotContainer, movementJoystick, hideToolHint));
    d.authored(NAMED(interactionMainbuttonParent, interactionRaycastDot, interactionRaycastSign, interactionRaycastIcon,
                     interactionSmallIcon, interactionCard, interactionRaycastText, interactionTapInfoText,
                     interactionTapInfo, interactionTapBGSpendResource, interactionKey));
    d.authored(NAMED(requirementsInfoHandler, valueInfoHandler, energyInfoHandler, premiumEstateHUDView,
                     skillRequiremenetTop, skillRequiremenetMetTop, skillRequiremenetIcon, skillRequiremenetMetTopIcon,
                     skillRequiremenetTopText, skillRequiremenetMetTopText));
    d.authored(NAMED(interactionIcons, interactionSmallIcons, interactionRequirementIcons));
}

// ------------------------------------------------------------------------------------------------------------ controls

void TouchInputUIController::onStarted()
{
    Global().LightState.observe(*this, [this](bool isOn) {
        footButtonFlashlight->SetIsOn(isOn);
        carButtonLights->SetIsOn(isOn);
    });
    // Both buttons read the same state, so at most one of them is lit.
    Global().PlayerMovementState.observe(*this, [this](PlayerMovementState state) {
        footButtonCrouch->SetIsOn(state == PlayerMovementState::Crouching);
        footButtonSprint->SetIsOn(state == PlayerMovementState::Sprinting);
    });
    // Only later changes matter here, since the PlayerState observer that follows makes the first
    // refresh for both states.
    Global().CurrentGameState.onChange(*this, [this](GameState) { OnPlayerStateChanged(); });
    Global().PlayerState.observe(*this, [this](PlayerState) { OnPlayerStateChanged(); });
    carManager->OccupiedCar().observe(*this, [this](const Ref<ICarController>& car) {
        hudFoot->setActive(!car);
        hudCar->setActive(bool(car));
    });
    itemManager->CurrentlyInUse().observe(*this, [this](const Ref<IItemController>&) { OnHandsChanged(); });
    // Fetches the current info itself, so it also serves a change of texts, which brings no info
    // along.
    const auto show = [this] { UpdateInteractionView(interactionManager->CurrentInfo().get()); };
    interactionManager->CurrentInfo().observe(*this, [show](const InteractionInfo&) { show(); });
    the<Texts>().changed.connect(*this, show);
}

void TouchInputUIController::onUpdate()
{
    const InputPlayer* const player = input->player();
    // Polled each frame; without an input player the handbrake counts as released. The button is
    // touched only when the state differs.
    const bool isPulled = player && player->isHeld(InputConsts::Action::Default::Handbrake);
    if (carButtonHandbrake->IsOn() != isPulled)
        carButtonHandbrake->SetIsOn(isPulled);
}

void TouchInputUIController::OnPlayerStateChanged()
{
    const PlayerState state = Global().PlayerState.get();
    // In the hideout these buttons stay hidden even though the player's state is Normal.
    const bool isOut = state == PlayerState::Normal && Global().CurrentGameState.get() != GameState::Hideout;
    for (const Ref<HUDButtonBase>& button : {footButtonSprint, footButtonCrouch, footButtonFlashlight})
        button->SetShown(isOut);
    movementJoystick->setActive(state == PlayerState::Normal || state == PlayerState::Driving);
    // PlayerState also decides about the drop button and the quick slots, and no item event comes
    // when only the state changes.
    OnHandsChanged();
}

void TouchInputUIController::OnHandsChanged()
{
    const Ref<IItemController>& held = itemManager->CurrentlyInUse().get();
    const ModelPtr<Item> item = held ? held->Model() : nullptr;
    // Whatever is held and isn't a tool counts as loot; with empty hands both are false.
    const bool isTool = item && item->type.get() == ItemType::Tool, isLoot = item && !isTool;
    const bool isFree = Global().PlayerState.get() == PlayerState::Normal;
    footButtonDrop->SetShown(isLoot && isFree);
    hideToolHint->setActive(isTool);
    // Loot swaps the quick slots for the drop button, while a tool or empty hands leave them. In
    // any state but Normal both are hidden.
    footQuickslotContainer->setActive(!isLoot && isFree);
}

// -------------------------------------------------------------------------------------------------------------- prompt

void TouchInputUIController::UpdateInteractionView(const InteractionInfo& info)
{
    // There are three cases: None clears the prompt, Enabled shows it with the button and key, and
    // any other state shows it without them.
    const bool isAny = info.state != InteractionState::None, canDoIt = info.state == InteractionState::Enabled;
    interactionMainbuttonParent->Button().setVisible(canDoIt);
    interactionMainbuttonParent->SetIsOn(canDoIt);
    interactionKey->SetShown(canDoIt);

    const Sprite icon = isAny ? GetInteractionSprite(info.icon) : Sprite();
    interactionRaycastDot->setActive(!icon);
    interactionRaycastSign->setActive(bool(icon));
    interactionRaycastIcon->sprite = icon;
    // If no sprite is found, the small icon keeps its last one instead of going blank.
    if (const Sprite small = isAny ? GetInteractionSmallSprite(info.icon) : Sprite())
        interactionSmallIcon->sprite = small;

    const std::string name = isAny ? TitleOf(info.caption) : "";
    interactionRaycastText->text = name;
    interactionRaycastText->object().setActive(!name.empty());

    // TakesSkill has already made sure that the optional is filled. The pointer leads into info,
    // so it must not be kept beyond this call.
    const SkillRequirement* const requirement = isAny && TakesSkill(info) ? &*info.skillRequirement : nullptr;
    const bool isEstate = isAny && info.description == InteractionName::TapToEnterPremiumEstate;
    const std::string hint = isAny && info.description != InteractionName::None ? std::string(info.description) : "";
    interactionTapInfoText->text = hint;
    interactionTapInfo->setActive(!hint.empty());
    interactionTapBGSpendResource->setActive(isEstate);
    premiumEstateHUDView->setActive(isEstate);

    const bool hasValue = isAny && info.valueInfo;
    // Any one of name, hint, requirement or value is enough to open the card.
    interactionCard->setActive(!name.empty() || !hint.empty() || requirement || hasValue); // panels wake up empty
    // Has to follow the lines that set the tap info and the spending background, because it can
    // hide the first and turn on the second.
    ShowSkillRequirement(requirement, info.icon);
    valueInfoHandler->object().setActive(hasValue);
    if (hasValue)
        valueInfoHandler->Bind(*info.valueInfo);
}

// Shows either the unmet panel with its list of requirements or the met panel, with energy where
// the category uses it. A null requirement or skill hides them all.
void TouchInputUIController::ShowSkillRequirement(const SkillRequirement* requirement, InteractionIcon icon)
{
    const ModelPtr<SkillTemplate> skill = requirement ? requirement->skill.Model() : nullptr;
    // All three flags must hold: with the skill learned but a required item missing, the unmet
    // panel shows, the tap hint goes and no energy is displayed.
    const bool isMet = skill && requirement->skillRequirementMet && requirement->usableItemRequirementMet &&
                       requirement->requiredItemRequirementMet;
    // isMet implies a skill, so Category isn't called on a null one.
    const bool takesEnergy = isMet && HasEnergy(skill->Category());
    skillRequiremenetTop->setActive(skill && !isMet);
    skillRequiremenetMetTop->setActive(isMet);
    requirementsInfoHandler->object().setActive(skill && !isMet);
    energyInfoHandler->object().setActive(takesEnergy);
    // The panels are already switched off above, so their old contents can stay.
    if (!skill)
        return;

    requirementsInfoHandler->Bind(*requirement);
    skillRequiremenetTopText->text = skillRequiremenetMetTopText->text = skill->SkillName();
    if (const Sprite sprite = GetInteractionRequirementSprite(icon))
        skillRequiremenetIcon->sprite = skillRequiremenetMetTopIcon->sprite = sprite;
    // Takes back the hint that UpdateInteractionView has just shown, as the action can't be done
    // yet.
    if (!isMet)
        interactionTapInfo->setActive(false);
    if (takesEnergy) {
        // Only ever turned on here; UpdateInteractionView has reset it for this info, and an
        // estate keeps it on regardless.
        interactionTapBGSpendResource->setActive(true);
        energyInfoHandler->Bind(skill->Category(), false, skill->startLevel);
    }
}

// The first matching entry wins, and an unknown icon gives an empty sprite, which makes the prompt
// show the dot instead of the sign.
Sprite TouchInputUIController::GetInteractionSprite(InteractionIcon icon) const
{
    for (const InteractionIconSprite& known : interactionIcons)
        if (known.icon == icon)
            return known.sprite;
    return {};
}

// The last matching entry wins, and an entry for None is the fallback. With None: a, X: b, X: c in
// the list, X gives c and an unlisted Y gives a.
Sprite TouchInputUIController::LastOf(const Icons& icons, InteractionIcon icon)
{
    Sprite found;
    for (const InteractionIconSprite& known : icons)
        if (known.icon == icon || (!found && known.icon == InteractionIcon::None))
            found = known.sprite;
    return found;
}

Sprite TouchInputUIController::GetInteractionSmallSprite(InteractionIcon icon) const
{
    return LastOf(interactionSmallIcons, icon);
}
Sprite TouchInputUIController::GetInteractionRequirementSprite(InteractionIcon icon) const
{
    return LastOf(interactionRequirementIcons, icon);
}

} // namespace nightlatch
