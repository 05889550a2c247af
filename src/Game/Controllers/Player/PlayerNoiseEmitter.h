#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/IConstantNoiseEmitter.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ICarController;
class ICarManager;
class IInventoryManager;
class INoiseManager;
class IPlayerController;
class NoiseConfiguration;

/// What others hear of the player: his steps, louder with a full backpack, or the engine of his car.
class PlayerNoiseEmitter final : public Owner, public IPlayerNoiseEmitter, public ILifetime
{
public:
    IConstantNoiseEmitter* Emitter() const override { return _emitter.get(); }

    Task<> Initialize() override;
    void Dispose() override { _disposables.clear(); }
    void describe(Description& d);

private:
    void Update();
    ModelPtr<NoiseTemplate> Steps() const;
    void OnCarChanged(const ICarController* car);

    Inject<NoiseConfiguration> _configuration;
    Inject<INoiseManager> _noiseManager;
    Inject<ICarManager> _carManager;
    InjectOptional<IPlayerController> _playerController; // scenes that only show windows have none
    Inject<IInventoryManager> _inventoryManager;

    ModelPtr<NoiseTemplate> _crouchNoise, _crouchNoiseHeavy, _walkNoise, _walkNoiseHeavy, _runNoise, _runNoiseHeavy;
    ModelPtr<NoiseTemplate> _engineNoise; // of the car that he sits in
    Ref<IConstantNoiseEmitter> _emitter;
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
