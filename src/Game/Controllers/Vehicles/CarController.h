#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/World/ICarController.h"
#include "engine/core/inject.h"

namespace engine {
class RigidBody;
class VirtualCamera;
} // namespace engine

namespace nightlatch {

class ICarManager;
class IPlayerController;
class ISavegameManager;
class MappedCarInputProvider;
class SignalBus;
class WheelController;

/// The player's car: parked, or driven with the player in it. Sounds, blips and hits are still to come.
class CarController final : public ArchitectureBehaviour, public ICarController
{
public:
    static constexpr int PRIORITY_ON = 11, PRIORITY_OFF = -1;

    Object& object() const override { return Component::object(); }
    ModelPtr<Car> Model() const override { return model; }
    void Bind(Car& car) override;
    bool Enter() override;
    bool Exit() override;
    float CurrentAcceleration() const override;
    Vec3 CurrentVelocity() const override;
    bool LightsState() const override { return lightsState; }
    void SetLightsState(bool isOn) override;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onDestroyed() override;
    void onUpdate() override;

private:
    bool IsOccupied() const;
    void OnEnter();
    void OnExit();
    void SetUpright();
    Vec3 FindExit() const;

    Inject<SignalBus> signalBus;
    Inject<ICarManager> carManager;
    Inject<ISavegameManager> savegameManager; // only until the scene initialiser binds the car
    InjectOptional<IPlayerController> playerController;

    Ref<WheelController> wheelController;
    Ref<VirtualCamera> virtualCamera;
    Ref<Object> cameraAnchor, playerExitPoint, lightsObject;
    Ref<Component> footprint; // cuts it out of the ground for those who walk, while it is parked
    Ref<MappedCarInputProvider> inputProvider;
    float cameraSensitivity = 0.3f;
    Vec2 cameraHorizontalLimit{-80, 80}, cameraVerticalLimit{-20, 20};

    ModelPtr<Car> model;
    bool lightsState = false, _isEntered = false;
    Vec2 _cameraRotation; // yaw and pitch
};

} // namespace nightlatch
