/*
 * Declares the service that plays noises and answers how far they reach, whether they show on the
 * minimap and whether they are suspicious. One-shot noises are handed on as signals and not
 * stored; constant emitters stay listed until they unregister.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/INoiseManager.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IConfigProvider;
class IDayLapseController;
class IHouseManager;
class IInteractionManager;
class IMinimapManager;
class INPCManager;
class IPrefabSpawner;
class NoiseConfiguration;
class NoiseFactory;
class SignalBus;
struct InteractionSignal;
struct OpenableMinigameSignal;

/// Also makes the noises of whatever the player uses: doors, cars, items, locks.
class NoiseManager final : public Owner, public INoiseManager, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    using INoiseManager::PlayOneShot;
    // Declaring this overload hides the base class's two-argument one, which is why the
    // using-declaration above is needed. The noise sounds at position, and searchPosition is where
    // those who hear it should look.
    void PlayOneShot(NoiseTemplate& noise, Vec3 position, Vec3 searchPosition) override;

    const PropertyList<Ref<IConstantNoiseEmitter>>& ConstantEmitters() const override { return _constantEmitters; }
    void RegisterConstantEmitter(IConstantNoiseEmitter& emitter) override;
    void UnregisterConstantEmitter(IConstantNoiseEmitter& emitter) override;
    // The caller gets a new emitter that is not yet in ConstantEmitters.
    IConstantNoiseEmitter& CreateConstantEmitter() override;

    bool IsSuspicious(NoiseSuspicious suspicious) const override;
    bool IsVisible(NoiseVisibility visibility) const override;
    float GetRadius(NoiseLoudness loudness) const override;

    void describe(Description& d);

private:
    void OnInteractionSignal(const InteractionSignal& signal);
    void OnOpenableMinigameSignal(const OpenableMinigameSignal& signal);
    void ShowOnMinimap(Vec3 position, float radius, bool suspicious);

    Inject<SignalBus> _signalBus;
    Inject<NoiseFactory> _noiseFactory;
    Inject<NoiseConfiguration> _configuration;
    Inject<IPrefabSpawner> _prefabSpawner;
    Inject<IConfigProvider> _configProvider;
    Inject<IInteractionManager> _interactionManager;
    // These four may be absent. Without the first three, the rules that depend on them answer
    // false; without the minimap no ring is drawn, but the signal is fired all the same.
    InjectOptional<IDayLapseController> _dayLapseController;
    InjectOptional<IHouseManager> _houseManager;
    InjectOptional<INPCManager> _npcManager;
    InjectOptional<IMinimapManager> _minimapManager;

    PropertyList<Ref<IConstantNoiseEmitter>> _constantEmitters;
};

} // namespace nightlatch
