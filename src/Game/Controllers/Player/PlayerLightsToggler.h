#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class ICarController;
class ICarManager;
class IAudioManager;
class IFlashlightController;
class IInput;
class IPlayerController;
class WorldConfiguration;
struct ToggleLightSignal;

/// One switch for the light that the player has: the flashlight, or the headlights of the car that he drives.
class PlayerLightsToggler final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _disposables.clear(); }
    void describe(Description& d);

private:
    void OnToggleLightSignal(const ToggleLightSignal& signal);
    void OnCarChanged(const ICarController* car);
    void ApplyLightState(bool isOn);

    Inject<WorldConfiguration> _worldConfiguration;
    Inject<IAudioManager> _audioManager;
    Inject<IInput> _input;
    Inject<ICarManager> _carManager;
    InjectOptional<IPlayerController> _playerController; // scenes that only show windows have none
    InjectOptional<IFlashlightController> _flashlightController;
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
