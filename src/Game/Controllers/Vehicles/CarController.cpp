#include "Game/Controllers/Vehicles/CarController.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Vehicles/MappedCarInputProvider.h"
#include "Game/Controllers/Vehicles/WheelController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/road_graph.h"
#include "engine/physics/queries.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/camera.h"

#include <stdexcept>

namespace nightlatch {

void CarController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(
        NAMED(wheelController, virtualCamera, cameraAnchor, playerExitPoint, lightsObject, footprint, inputProvider));
    d.authored(NAMED(cameraSensitivity, cameraHorizontalLimit, cameraVerticalLimit));
    d.runtime(NAMED(lightsState, _cameraRotation));
    d.computed<&CarController::CurrentVelocity>();
}

void CarController::onStarted()
{
    if (!model)
        Bind(*savegameManager->Player()->Car());
    if (virtualCamera)
        virtualCamera->priority = PRIORITY_OFF;
    carManager->RegisterController(*this);
    if (inputProvider)
        inputProvider->setEnabled(false);
    if (lightsObject && !IsOccupied())
        lightsObject->setActive(false);
}

void CarController::onDestroyed()
{
    carManager->UnregisterController(*this);
    if (_isEntered) // whoever drives home arrives on foot
        Global().PlayerState.set(PlayerState::Normal);
}

void CarController::Bind(Car& car)
{
    model = &car;
}

bool CarController::IsOccupied() const
{
    return carManager->OccupiedCar().get() == this;
}

bool CarController::Enter()
{
    if (carManager->OccupiedCar().get())
        throw std::logic_error("Some car is already occupied!");
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled));
    OnEnter();
    return true;
}

bool CarController::Exit()
{
    if (!IsOccupied())
        return false;
    OnExit();
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    return true;
}

/// A car on its side or stuck on its nose goes back to the nearest road.
void CarController::SetUpright()
{
    const Vec3 angles = eulerOf(object().rotation());
    const auto isBetween = [](float angle, float low, float high) { return angle > low && angle < high; };
    const float roll = angles.z < 0 ? angles.z + 360 : angles.z, pitch = angles.x < 0 ? angles.x + 360 : angles.x;
    if (!isBetween(roll, 45, 315) && !isBetween(pitch, 20, 340))
        return;
    object().setRotation(Quat::euler({0, angles.y, 0}));
    if (const auto node = RoadGraph::nearestNode(object().position(), "Police Carp Graph"))
        object().setPosition(*node + Vec3::up);
}

/// Beside the driver, or where else a person has room: fences and parked cars may be close.
Vec3 CarController::FindExit() const
{
    const Vec3 door = playerExitPoint->localPosition();
    const auto place = [&](Vec3 local) { return transformPoint(object().matrix(), local); };
    for (const Vec3 local : {door, Vec3{-door.x, door.y, door.z}, Vec3{0, door.y, -2.9f}, Vec3{0, door.y, 2.9f}}) {
        const LayerMask solid = maskOf(defaultLayer);
        const Vec3 middle = place(local) + Vec3::up * 0.8f;
        if (!touchesSphere(middle, 0.35f, solid, Triggers::Ignore) &&
            isLineFree(place({0, 1, 0}), middle, solid, Triggers::Ignore))
            return place(local);
    }
    return playerExitPoint->position();
}

void CarController::OnEnter()
{
    SetUpright();
    if (virtualCamera)
        virtualCamera->priority = PRIORITY_ON;
    if (inputProvider)
        inputProvider->setEnabled(true);
    if (wheelController)
        wheelController->isOn = true;
    if (footprint)
        footprint->setEnabled(false);
    _cameraRotation = {};
    _isEntered = true;
    if (playerController)
        playerController->object().setActive(false);
    if (lightsObject)
        lightsObject->setActive(lightsState);
}

void CarController::OnExit()
{
    if (virtualCamera)
        virtualCamera->priority = PRIORITY_OFF;
    if (inputProvider)
        inputProvider->setEnabled(false);
    if (wheelController)
        wheelController->isOn = false;
    if (footprint)
        footprint->setEnabled(true);
    _isEntered = false;
    if (playerController) {
        playerController->object().setActive(true);
        if (playerExitPoint) {
            const Vec3 ahead = playerExitPoint->forward();
            playerController->WarpTo(FindExit(), Quat::look(normalized(Vec3{ahead.x, 0, ahead.z})));
        }
    }
    if (lightsObject)
        lightsObject->setActive(false);
}

void CarController::onUpdate()
{
    if (!_isEntered || !inputProvider || !cameraAnchor)
        return;
    const Vec2 look = inputProvider->lookInput;
    _cameraRotation += look * (cameraSensitivity * the<Frame>().seconds() * 60); // it is what moves in a 60th
    if (look != Vec2())
        _cameraRotation = {clamp(_cameraRotation.x, cameraHorizontalLimit.x, cameraHorizontalLimit.y),
                           clamp(_cameraRotation.y, cameraVerticalLimit.x, cameraVerticalLimit.y)};
    cameraAnchor->setLocalRotation(Quat::euler({_cameraRotation.y, _cameraRotation.x, 0}));
}

float CarController::CurrentAcceleration() const
{
    return wheelController ? wheelController->CurrentAcceleration() : 0;
}

Vec3 CarController::CurrentVelocity() const
{
    const auto* const body = find<RigidBody>();
    return body ? body->velocity() : Vec3();
}

void CarController::SetLightsState(bool isOn)
{
    lightsState = isOn;
    if (lightsObject && IsOccupied())
        lightsObject->setActive(isOn);
}

} // namespace nightlatch
