#include "Game/Controllers/Vehicles/MappedCarInputProvider.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Vehicles/WheelController.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"

#include <cmath>

namespace nightlatch {

using namespace InputConsts::Action::Default;

namespace {

/// Of the stick. A thumb that pushes it straight ahead is always a little beside the middle.
float Meant(float pull)
{
    return std::abs(pull) < 0.2f ? 0 : pull;
}

} // namespace

void MappedCarInputProvider::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(steeringSpeed));
    d.runtime(NAMED(lookInput));
}

void MappedCarInputProvider::onStarted()
{
    _wheelController = find<WheelController>();
}

void MappedCarInputProvider::onUpdate()
{
    const GameState state = Global().CurrentGameState.get();
    const InputPlayer* const player = input->player();
    if (state == GameState::Hideout || state == GameState::PawnShop || !player || !_wheelController)
        return;
    if (the<Frame>().timeScale == 0)
        return; // he drives on as before
    isHandbrakeHeld = player->isHeld(Handbrake);
    // Nobody drives while he reads a message, or behind a window.
    if (Global().PlayerMovementState.get() == PlayerMovementState::Freeze || player->isPaused(Vertical)) {
        _wheelController->inputAcceleration = _wheelController->inputSteering = 0;
        _wheelController->inputBrake = 1;
        _steering = 0;
        lookInput = {};
        return;
    }
    float throttle = Meant(player->axis(Vertical));
    // A key knows only left and right, but hands need a moment to turn the wheel.
    const float wanted = Meant(player->axis(Horizontal)), most = steeringSpeed * the<Frame>().seconds();
    _steering += clamp(wanted - _steering, -most, most);
    const float steering = _steering;
    if (throttle > 0) // with half the throttle it still gets around a bend
        throttle = lerp(throttle, std::sqrt(throttle), std::min(std::abs(steering), 1.f));
    _wheelController->inputAcceleration = throttle;
    _wheelController->inputBrake = isHandbrakeHeld;
    _wheelController->inputSteering = steering;
    lookInput = Vec2{player->axis(RotateHorizontal), player->axis(RotateVertical)} *
                savegameManager->Player()->CalcCameraGSensitivityGlobalMultiplier();
}

} // namespace nightlatch
