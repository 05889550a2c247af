/*
 * Keeps one boolean, the global LightState, and has its observer carry each change to the
 * flashlight and to the occupied car. The key and ToggleLightSignal merely flip that boolean. A
 * change of car works the other way round: the state is taken from the car's own lights, or is off
 * without a car.
 */
#include "Game/Controllers/Player/PlayerLightsToggler.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/States/Binding.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Player/IFlashlightController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"

namespace nightlatch {

void PlayerLightsToggler::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.on<&PlayerLightsToggler::OnToggleLightSignal>();
}

Task<> PlayerLightsToggler::Initialize()
{
    if (!_playerController || !_flashlightController)
        return doneTask();
    if (InputPlayer* const player = _input->player())
        player->onPressed(InputConsts::Action::Default::ToggleLight, _disposables, [this] {
            // This check and the sound belong to the key alone. A ToggleLightSignal flips the
            // light in whatever state he is, and silently.
            const PlayerState state = Global().PlayerState.get();
            if (state == PlayerState::Hiding || state == PlayerState::Minigame)
                return; // he has no hand free, and sees no light
            OnToggleLightSignal({});
            _audioManager->PlayOneShot(AudioChannel::SFX, _worldConfiguration->FlashlightToggleSFX.Model());
        });
    Global().LightState.observe(_disposables, [this](bool isOn) { ApplyLightState(isOn); });
    _carManager->OccupiedCar().observe(_disposables,
                                       [this](const Ref<ICarController>& car) { OnCarChanged(car.get()); });
    return doneTask();
}

void PlayerLightsToggler::OnToggleLightSignal(const ToggleLightSignal&)
{
    Global().LightState.set(!Global().LightState.get());
}

void PlayerLightsToggler::ApplyLightState(bool isOn)
{
    // An inactive player object keeps its flashlight as it was; the car below is switched
    // regardless.
    if (_playerController->object().isActiveInHierarchy())
        _flashlightController->SetOn(isOn);
    if (const Ref<ICarController>& car = _carManager->OccupiedCar().get())
        car->SetLightsState(isOn);
}

void PlayerLightsToggler::OnCarChanged(const ICarController* car)
{
    // The opposite first, so that everybody hears of it.
    const bool isOn = car && car->LightsState();
    // Read isOn before these two calls, since the first one can reach the car through
    // ApplyLightState and alter its lights. A car with burning headlights gives false, then true;
    // getting out gives true, then false.
    Global().LightState.set(!isOn);
    Global().LightState.set(isOn);
}

} // namespace nightlatch
