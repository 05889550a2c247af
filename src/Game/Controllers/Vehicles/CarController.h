#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Game/Interfaces/World/ICarController.h"
#include "engine/core/inject.h"

namespace engine {
class AudioSource;
class RigidBody;
class VirtualCamera;
} // namespace engine

namespace nightlatch {

class IAudioManager;
class ICarManager;
class IIconBlip;
class IMinimapManager;
class IPlayerController;
class ISavegameManager;
class MappedCarInputProvider;
class SignalBus;
class WheelController;
class WorldConfiguration;

/// The player's car: parked, or driven with the player in it.
class CarController final : public ArchitectureBehaviour, public ICarController
{
public:
    static constexpr int PRIORITY_ON = 11, PRIORITY_OFF = -1;
    static constexpr float COLLISION_TRHOTTLE = 0.25f; // seconds between two sounds of hits

    Object& object() const override { return Component::object(); }
    ModelPtr<Car> Model() const override { return model; }
    void Bind(Car& car) override;
    bool Enter() override;
    bool Exit() override;
    float CurrentAcceleration() const override;
    Vec3 CurrentVelocity() const override;
    bool LightsState() const override { return lightsState; }
    void SetLightsState(bool isOn) override;

    /// Another marker on the minimap, for the tutorial.
    void CreateMinimapBlip();
    void DestroyBlip();

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;
    void onUpdate() override;
    void onTriggerEntered(Collider& other) override;
    void onCollisionEntered(const Contact& contact) override;

private:
    bool IsOccupied() const;
    void LookOut(bool isDriving) const;
    void OnEnter();
    void OnExit();
    void SetUpright();
    Vec3 FindExit() const;
    void Look();
    void UpdateFootprint();
    void UpdateEngineSound();
    void UpdateBrakeSound();
    void PlayWhenOccupied(AudioSource& source) const;

    Inject<SignalBus> signalBus;
    Inject<WorldConfiguration> worldConfiguration;
    Inject<ICarManager> carManager;
    Inject<IAudioManager> audioManager;
    Inject<ISavegameManager> savegameManager; // for a car that its scene did not bind
    InjectOptional<IPlayerController> playerController;
    InjectOptional<IMinimapManager> minimapManager;

    Ref<WheelController> wheelController;
    Ref<VirtualCamera> virtualCamera;
    Ref<Object> cameraAnchor, playerExitPoint, lightsObject;
    Ref<Component> footprint; // cuts it out of the ground for those who walk, while it is parked
    Ref<MappedCarInputProvider> inputProvider;
    Ref<AudioSource> engineAudio, breakAudio;
    float cameraSensitivity = 0.3f;
    Vec2 cameraHorizontalLimit{-80, 80}, cameraVerticalLimit{-20, 20};

    ModelPtr<Car> model;
    Ref<RigidBody> _rigidbody;
    Ref<IIconBlip> _blip, _tutorialBlip;
    bool lightsState = false, _isEntered = false, _isPulled = false, _isBraking = false;
    Vec2 _cameraRotation;    // yaw and pitch
    float _standingTime = 0; // seconds
    float _engineBlend = -1; // from idling to pulling, as it sounds now; below 0 before the first sound
    float _speed = 0;        // of the last frame, before it hit anything
    double _lastCollisionTime = -1;
};

} // namespace nightlatch
