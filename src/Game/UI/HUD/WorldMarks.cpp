/*
 * Puts marks on things in the world: two signs that come and go with the player, and a house
 * number laid out digit by digit. For the signs, the trigger callbacks keep isPlayerInRange, and
 * onStarted() subscribes to the player's state and the current interaction. All of these end in
 * Show(), which works out the visibility anew from current values and remembers nothing, so the
 * order in which they arrive does not matter. The house number is built once, at the start.
 */
#include "Game/UI/HUD/WorldMarks.h"

#include "Architecture/States/Binding.h"
#include "Configurations/SpritesConfiguration.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Player/IPlayerInteractorController.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "engine/physics/collider.h"
#include "engine/scene/object.h"
#include "engine/sprites/sprite_renderer.h"
#include "engine/tween/tween.h"

#include <limits>
#include <stdexcept>

namespace nightlatch {

namespace {

SpriteRenderer& Assigned(const Ref<SpriteRenderer>& sprite, const Object& object)
{
    // Show() uses the sprite without a check, so a missing one has to stop the start here, with
    // the name of the object to mend.
    return sprite ? *sprite : throw std::logic_error("Sprite renderer not assigned to " + object.name);
}

} // namespace

void NearbySign::onTriggerEntered(Collider& other)
{
    // Other bodies also pass through the trigger and must not change the flag.
    if (other.object().tag != "Player")
        return;
    isPlayerInRange = true;
    Show();
}

void NearbySign::onTriggerLeft(Collider& other)
{
    if (other.object().tag != "Player")
        return;
    isPlayerInRange = false;
    Show();
}

// ---------------------------------------------------------------------------------------------------- places to hide

void HidingSpotIndicatorHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(hidingSpotIndicator, LocalYTarget, useZ));
}

void HidingSpotIndicatorHandler::onStarted()
{
    Object& sign = Assigned(hidingSpotIndicator, object()).object();
    // The flag may have been set by a trigger before the start, so it is kept. In the hideout it
    // begins as true with no trigger entered.
    isPlayerInRange = isPlayerInRange || Global().CurrentGameState.get() == GameState::Hideout;
    Global().PlayerState.observe(*this, [this](PlayerState) { Show(); });
    if (_interactionManager)
        _interactionManager->CurrentInfo().observe(*this, [this](const InteractionInfo&) { Show(); });
    // The axis is picked once, as a pointer to a member. Each step reads the place again and
    // replaces that one coordinate, so the other two stay as they are.
    const auto lift = [&sign, axis = useZ ? &Vec3::z : &Vec3::y](float height) {
        Vec3 place = sign.localPosition();
        place.*axis = height;
        sign.setLocalPosition(place);
    };
    tween(*this, change(sign, LocalYTarget.x, LocalYTarget.y, lift), 1,
          {.ease = Ease::InOutQuad, .loops = endless, .isBackAndForth = true});
}

void HidingSpotIndicatorHandler::Show()
{
    // Only a prompt to hide replaces this sign; prompts of another kind leave it on. Without a
    // manager there is no prompt.
    const bool hasPrompt =
        _interactionManager && _interactionManager->CurrentInfo().get().icon == InteractionIcon::Hide;
    hidingSpotIndicator->setEnabled(isPlayerInRange && !hasPrompt && Global().PlayerState.get() != PlayerState::Hiding);
}

// --------------------------------------------------------------------------------------------------- things to use

void InteractionIndicatorHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(interactionIndicator));
    d.on<PlayerInteractorStateChange, &InteractionIndicatorHandler::Show>(
        std::numeric_limits<int>::max()); // after whoever keeps that state
}

void InteractionIndicatorHandler::onStarted()
{
    Assigned(interactionIndicator, object()).setSprite(_spritesConfiguration->interactionSprite.Get());
    Global().PlayerState.observe(*this, [this](PlayerState) { Show(); });
    _interactionManager->CurrentInfo().observe(*this, [this](const InteractionInfo&) { Show(); });
}

void InteractionIndicatorHandler::Show()
{
    // This asks for a prompt of any kind, not one for this very thing, so aiming at one thing also
    // turns off the signs of its neighbours.
    const bool hasPrompt = _interactionManager->CurrentInfo().get().state != InteractionState::None;
    const bool isBusy = Global().PlayerState.get() == PlayerState::Minigame ||
                        (_playerInteractor && _playerInteractor->State() == PlayerInteractorState::Disabled);
    interactionIndicator->setEnabled(isPlayerInRange && !hasPrompt && !isBusy);
}

// --------------------------------------------------------------------------------------------------- house numbers

void HousePlateNumberController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoLocalSceneBind(this));
    d.authored(NAMED(plateText));
}

void HousePlateNumberController::onStarted()
{
    // Without a house the number is empty, and the plate stays as it was authored.
    const std::string number = _houseController ? _houseController->House()->displayNumber.get() : "";
    if (number.empty())
        return;
    // Digits are square and stand three quarters of their width apart. A plate 0.9 wide with three
    // digits gives 0.9 / 2.25 = 0.4 for each, in steps of 0.3. The lower bound of 1 keeps a single
    // digit from growing wider than the plate. Size and middle are read before the loop, because
    // its first pass changes both on the original.
    const float count = float(number.size()), width = plateText->size.x / std::max(1.f, count * 0.75f);
    const Vec3 middle = plateText->object().localPosition();
    for (std::size_t i = 0; i < number.size(); ++i) {
        Object& digit = i == 0 ? plateText->object() : plateText->object().clone(&object());
        auto& shown = *digit.find<SpriteRenderer>();
        // The sprite is looked up by character, so "12" needs "number1" and "number2".
        shown.setSprite(Sprite("number" + number.substr(i, 1)));
        shown.setSize({width, width});
        // Offsets are centred on the old middle: three digits get -1, 0 and 1 steps.
        digit.setLocalPosition(middle + Vec3::right * ((float(i) - (count - 1) / 2) * width * 0.75f));
    }
}

} // namespace nightlatch
