/*
 * Finds what the player looks at and registers it with the interaction manager, on which the
 * Interact key then acts. Signals ask for a state, each under a key; State() merges these requests
 * and onUpdate() obeys the result. When enabled, a ray is cast at intervals, and _lastHit together
 * with _wasEnabled tells whether the registration must be renewed.
 */
#include "Game/Controllers/Player/PlayerInteractorController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/States/Binding.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Utility/LayerHelper.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"

#include <algorithm>

namespace nightlatch {

namespace {

constexpr float nothingInReach = 999;

} // namespace

void PlayerInteractorController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::InterfacesAndSelf));
    d.authored(NAMED(playerTransform, interactionGatherUpdateTime));
    d.runtime("DistanceToObject", {_currentDistanceToObject});
    d.computed<&PlayerInteractorController::State>();
    d.on<&PlayerInteractorController::OnStateChange>();
    d.operation<&PlayerInteractorController::RefreshLatestHit>();
}

void PlayerInteractorController::onStarted()
{
    if (InputPlayer* const player = _input->player())
        player->onPressed(InputConsts::Action::Default::Interact, *this, [this] {
            if (the<Frame>().timeScale > 0) // else the key is for what has stopped the world
                _interactionManager->Interact();
        });
}

void PlayerInteractorController::OnStateChange(const PlayerInteractorStateChange& signal)
{
    // Each key holds its latest request, so a request is lifted by sending Enabled under the same
    // key.
    _states[signal.Key] = signal.State;
}

// The strictest request wins: with one key at Hold and another at Disabled the result is Disabled.
// No requests at all mean Enabled.
PlayerInteractorState PlayerInteractorController::State() const
{
    const auto isAsked = [this](PlayerInteractorState state) {
        return std::ranges::any_of(_states, [state](const auto& asked) { return asked.second == state; });
    };
    return isAsked(PlayerInteractorState::Disabled) ? PlayerInteractorState::Disabled
           : isAsked(PlayerInteractorState::Hold)   ? PlayerInteractorState::Hold
                                                    : PlayerInteractorState::Enabled;
}

Hit PlayerInteractorController::LookAhead() const
{
    return castRay({playerTransform->position(), playerTransform->forward()}, _worldConfiguration->InteractionRange,
                   LayerHelper::InteractablesLayerMask);
}

// On a miss the last point found is returned, however old it is.
Vec3 PlayerInteractorController::RefreshLatestHit()
{
    if (const Hit hit = LookAhead())
        _latestPoint = hit.point;
    return _latestPoint;
}

void PlayerInteractorController::onUpdate()
{
    const PlayerInteractorState state = State();
    // Hold leaves the present interactable registered and the timer as it is.
    if (state == PlayerInteractorState::Hold)
        return;
    if (state == PlayerInteractorState::Disabled)
        return Forget();
    if (_elapsedTime >= interactionGatherUpdateTime) {
        _elapsedTime = 0;
        GatherInteractions();
    }
    _elapsedTime += the<Frame>().seconds();
}

// Resetting _lastHit makes the next gather register the same collider anew. The manager is cleared
// only if it holds something, as the disabled state calls this each frame.
void PlayerInteractorController::Forget()
{
    _lastHit = nullptr;
    if (!_interactionManager->Interactables().isEmpty())
        _interactionManager->Clear();
}

void PlayerInteractorController::GatherInteractions()
{
    const Hit hit = LookAhead();
    IInteractable* const interactable = hit ? hit.collider->object().findAbove<IInteractable>() : nullptr;
    const bool isEnabled = interactable && interactable->IsEnabled(); // it may come alive while he looks at it
    // The same collider in the same condition needs no new registration, and the distance stays as
    // first measured. A miss does not return here, so the distance becomes nothingInReach even if
    // Forget() has already emptied _lastHit.
    if (hit && hit.collider == _lastHit && isEnabled == _wasEnabled)
        return;
    Forget();
    _currentDistanceToObject.set(hit ? hit.distance : nothingInReach);
    _lastHit = hit.collider;
    _wasEnabled = isEnabled;
    if (interactable)
        _interactionManager->Add(*interactable);
}

} // namespace nightlatch
