/*
 * Moves one constant emitter between the player and his car, and decides on each frame which noise
 * it makes. A change of car re-parents the emitter and picks the engine noise; Update then chooses
 * by the global player state between steps, engine and silence. The step noises are fetched once
 * in Initialize, before the update is subscribed.
 */
#include "Game/Controllers/Player/PlayerNoiseEmitter.h"

#include "Architecture/States/Binding.h"
#include "Configurations/NoiseConfiguration.h"
#include "Data/Player/Car.h"
#include "Data/Variables/Global.h"
#include "Data/World/Noise.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/INoiseManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

#include <limits>

namespace nightlatch {

void PlayerNoiseEmitter::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.mark(Order{std::numeric_limits<int>::max()});
}

Task<> PlayerNoiseEmitter::Initialize()
{
    // Without a player nothing is subscribed, so no emitter is created here and Emitter() stays
    // null.
    if (!_playerController)
        return doneTask();
    _crouchNoise = _configuration->CrouchNoise.Model();
    _crouchNoiseHeavy = _configuration->CrouchNoiseHeavy.Model();
    _walkNoise = _configuration->WalkNoise.Model();
    _walkNoiseHeavy = _configuration->WalkNoiseHeavy.Model();
    _runNoise = _configuration->RunNoise.Model();
    _runNoiseHeavy = _configuration->RunNoiseHeavy.Model();

    _carManager->OccupiedCar().observe(_disposables,
                                       [this](const Ref<ICarController>& car) { OnCarChanged(car.get()); });
    the<Frame>().on(Phase::Update, _disposables, [this] { Update(); });
    return doneTask();
}

void PlayerNoiseEmitter::OnCarChanged(const ICarController* car)
{
    // The emitter hangs below the car while he drives, so it goes when the car is destroyed, and a
    // new one is needed.
    if (!_emitter) // at first, and after it was lost with a car
        _emitter = &_noiseManager->CreateConstantEmitter();
    _engineNoise = car ? car->Model()->engineNoise.Model() : nullptr;
    Object& emitter = _emitter->object();
    emitter.setParent(car ? &car->object() : &_playerController->object());
    // Puts the emitter right at the origin of its new parent, whatever offset it had from the last
    // one.
    emitter.setLocalPosition({});
    emitter.setLocalRotation({});
}

void PlayerNoiseEmitter::Update()
{
    if (!_emitter)
        return;
    switch (Global().PlayerState.get()) {
    case PlayerState::Normal:
        return _emitter->SetNoise(Steps());
    case PlayerState::Driving: {
        const Ref<ICarController>& car = _carManager->OccupiedCar().get();
        // The car can be empty while the state still says Driving, hence the check. A car that
        // stands or rolls without acceleration is silent; any value other than 0, negative ones
        // too, gives the engine noise.
        return _emitter->SetNoise(car && car->CurrentAcceleration() != 0 ? _engineNoise : nullptr);
    }
    case PlayerState::Hiding:
    case PlayerState::Minigame:
        return _emitter->SetNoise(nullptr);
    }
}

ModelPtr<NoiseTemplate> PlayerNoiseEmitter::Steps() const
{
    // Below a tenth of the speed ratio he counts as standing: 0.05 is silent, 0.5 is heard.
    if (_playerController->GetCurrentMoveSpeedRatio() < 0.1f)
        return nullptr;
    // Full means exactly at capacity: 20 of 20 selects the heavy noises, 19 of 20 the usual ones.
    const bool isFull = _inventoryManager->ItemsWeight().get() == _inventoryManager->GetBackpackCapacity();
    switch (Global().PlayerMovementState.get()) {
    case PlayerMovementState::Normal:
        return isFull ? _walkNoiseHeavy : _walkNoise;
    case PlayerMovementState::Sprinting:
        return isFull ? _runNoiseHeavy : _runNoise;
    case PlayerMovementState::Crouching:
        return isFull ? _crouchNoiseHeavy : _crouchNoise;
    case PlayerMovementState::Freeze:
        break;
    }
    return nullptr;
}

} // namespace nightlatch
