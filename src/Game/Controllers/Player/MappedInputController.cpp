/*
 * Polls the player's input each frame and hands it to the ControllerInputProvider as move, look,
 * sprint and crouch. Sprinting and crouching are values of one movement state in Global(), so they
 * exclude each other. Presses change that state in the callbacks set by onStarted(); onUpdate()
 * ends a sprint and then reports the state. While it is Freeze, onUpdate() passes nothing on.
 */
#include "Game/Controllers/Player/MappedInputController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Player/ControllerInputProvider.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"

namespace nightlatch {

using namespace InputConsts::Action::Default;

namespace {

// Compared with the squared length of the move, so it stands for a push of about 0.32.
constexpr float STOP_SPRINT_VALUE = 0.1f;
constexpr float leastPull = 0.2f; // of the stick: a thumb that only rests there is never right in its middle

Property<PlayerMovementState>& State()
{
    return Global().PlayerMovementState;
}

} // namespace

void MappedInputController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(controllerInputProvider));
}

void MappedInputController::onCreated()
{
    if (!controllerInputProvider)
        controllerInputProvider = find<ControllerInputProvider>();
}

void MappedInputController::onStarted()
{
    InputPlayer* const player = input->player();
    if (!player)
        return;
    player->onPressed(InputConsts::Action::Default::Crouch, *this, [this] {
        if (Global().PlayerState.get() == PlayerState::Normal) // else he would see it only when he comes out
            Toggle(PlayerMovementState::Crouching);
    });
    player->onPressed(InputConsts::Action::Default::Sprint, *this, [this] { Sprint(); });
    // A Freeze set before the start is kept.
    if (State().get() != PlayerMovementState::Freeze)
        State().set(PlayerMovementState::Normal);
}

void MappedInputController::Toggle(PlayerMovementState state)
{
    State().set(State().get() == state ? PlayerMovementState::Normal : state);
}

/// A thumb taps and goes back to the stick, a key is held.
void MappedInputController::Sprint()
{
    if (!the<Input>().isMobile)
        return State().set(PlayerMovementState::Sprinting);
    Toggle(PlayerMovementState::Sprinting);
    // A sprint tapped at a standstill must not end at once because the stick is at zero; it can
    // end only after a push has been seen, here or in onUpdate().
    _shouldStopSprint = _recentMoveValue > STOP_SPRINT_VALUE;
}

void MappedInputController::onUpdate()
{
    const InputPlayer* const player = input->player();
    if (!player || !controllerInputProvider || State().get() == PlayerMovementState::Freeze)
        return;

    const Vec2 move{player->axis(Horizontal), player->axis(Vertical)};
    // A move of (0.1, 0.1) has a length of about 0.14 and counts as none.
    controllerInputProvider->MoveInput(length(move) < leastPull ? Vec2() : move);
    _recentMoveValue = move.x * move.x + move.y * move.y;
    if (_recentMoveValue > STOP_SPRINT_VALUE)
        _shouldStopSprint = true;

    const Vec2 look{player->axis(RotateHorizontal), player->axis(RotateVertical)};
    const float sensitivity = savegameManager->Player()->CalcCameraGSensitivityGlobalMultiplier();
    controllerInputProvider->LookInput(controllerInputProvider->CanLook() ? look * sensitivity : Vec2());

    const bool isOver = the<Input>().isMobile ? _recentMoveValue == 0 && _shouldStopSprint
                                              : !player->isHeld(InputConsts::Action::Default::Sprint);
    // A paused action does not count as released, so the sprint is kept during the pause.
    if (isOver && !player->isPaused(InputConsts::Action::Default::Sprint) &&
        State().get() == PlayerMovementState::Sprinting)
        State().set(PlayerMovementState::Normal);
    // Sent after the check above, so the end of a sprint reaches the provider in the same frame.
    controllerInputProvider->SprintInput(State().get() == PlayerMovementState::Sprinting);
    controllerInputProvider->CrouchInput(State().get() == PlayerMovementState::Crouching);
}

} // namespace nightlatch
