/*
 * Turns things that happen in the world into noises that others can react to. An interaction or a
 * won lock minigame is matched to a noise template and a place, and PlayOneShot then works out
 * radius, visibility and suspicion, draws a fading ring if the noise is visible, and fires
 * NoiseOneShotSignal. Lasting noises take another path: their emitters are only created and listed
 * here. The rule methods read the current game situation, so the same template can give different
 * results at different moments.
 */
#include "Game/Managers/World/NoiseManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Configurations/NoiseConfiguration.h"
#include "Data/Factories/NoiseFactory.h"
#include "Data/Items/Item.h"
#include "Data/Player/Car.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/IInteractionManager.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Interfaces/World/IConstantNoiseEmitter.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/IMinimapManager.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Interfaces/World/SceneTime.h"
#include "engine/scene/object.h"
#include "engine/tween/tween.h"

#include <stdexcept>

namespace nightlatch {

void NoiseManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.on<&NoiseManager::OnInteractionSignal>();
    d.on<&NoiseManager::OnOpenableMinigameSignal>();
    d.computed<&NoiseManager::ConstantEmitters>();
    d.operation<method<void(NoiseTemplate&, Vec3)>(&INoiseManager::PlayOneShot),
                method<void(NoiseTemplate&, Vec3, Vec3)>(&NoiseManager::PlayOneShot)>();
    d.operation<&NoiseManager::CreateConstantEmitter, &NoiseManager::IsSuspicious, &NoiseManager::IsVisible,
                &NoiseManager::GetRadius>();
}

// --------------------------------------------------------------------------------------------- noises of a moment

void NoiseManager::PlayOneShot(NoiseTemplate& noiseTemplate, Vec3 position, Vec3 searchPosition)
{
    const ModelPtr<Noise> noise = _noiseFactory->Detached(noiseTemplate);
    // Only one-shot noises may pass. The check comes before the ring and the signal, so a wrong
    // template leaves no trace of itself.
    if (noise->mode.get() != NoiseMode::OneShot)
        throw std::logic_error("Given noise is not one shot");

    // The three answers are worked out once and shared, so the ring on the minimap and the signal
    // agree on radius and suspicion.
    const float radius = GetRadius(noise->loudness.get());
    const bool visible = IsVisible(noise->visibility.get());
    const bool suspicious = IsSuspicious(noise->suspicious.get());
    if (visible && _minimapManager)
        ShowOnMinimap(position, radius, suspicious);
    // Fired for invisible noises too: visibility decides about the ring, not about whether the
    // noise is heard of.
    _signalBus->Fire(NoiseOneShotSignal(noise, position, searchPosition, radius, visible, suspicious));
}

void NoiseManager::ShowOnMinimap(Vec3 position, float radius, bool suspicious)
{
    IAreaBlip& blip = _minimapManager->CreateAreaBlip();
    blip.type = BlipAreaType::RadialSteps;
    blip.worldPosition = position;
    blip.radius = radius;
    blip.tint = suspicious ? _configuration->suspiciousColor : _configuration->neutralColor;
    blip.opacity = 1;
    // Puts the ring behind the other markers, which a large radius would otherwise cover.
    _minimapManager->MoveToBack(blip);

    // The fade outlives this call, and the blip may be destroyed meanwhile, for instance by
    // ClearBlips. Both callbacks therefore hold a Ref and test it before use.
    const Ref<IAreaBlip> ring = &blip;
    const auto fade = [ring](float opacity) {
        if (ring)
            ring->opacity = opacity;
    };
    const auto remove = [this, ring] {
        if (ring && _minimapManager)
            _minimapManager->DestroyBlip(*ring);
    };
    // Opacity runs from 1 to 0 within colorFadeoutTime, and only then is the blip destroyed.
    // Without the completed callback, invisible rings would pile up on the minimap.
    tween(*this, change(*this, 1.f, 0.f, fade), _configuration->colorFadeoutTime, {.completed = remove});
}

// ------------------------------------------------------------------------------------------------- lasting noises

void NoiseManager::RegisterConstantEmitter(IConstantNoiseEmitter& emitter)
{
    // Registering twice has no effect, so one unregister removes the emitter for good.
    if (!_constantEmitters.contains(&emitter))
        _constantEmitters.add(&emitter);
}

void NoiseManager::UnregisterConstantEmitter(IConstantNoiseEmitter& emitter)
{
    _constantEmitters.remove(&emitter);
}

// Returns an emitter from the configured prefab without adding it to _constantEmitters; that takes
// a call to RegisterConstantEmitter. A prefab with no emitter on it is destroyed again and
// reported by an exception.
IConstantNoiseEmitter& NoiseManager::CreateConstantEmitter()
{
    Object& object = _prefabSpawner->SpawnInstant(_configuration->ConstantEmitterPrefab.guid);
    if (auto* const emitter = object.find<IConstantNoiseEmitter>())
        return *emitter;
    object.destroy();
    throw std::logic_error("ConstantEmitterPrefab makes no noise");
}

// ---------------------------------------------------------------------------------------------------------- rules

bool NoiseManager::IsSuspicious(NoiseSuspicious suspicious) const
{
    switch (suspicious) {
    case NoiseSuspicious::Yes:
        return true;
    case NoiseSuspicious::InProperty:
        // Any entered house counts, whichever it is. Where there is no house manager the noise is
        // not suspicious.
        return _houseManager && _houseManager->EnteredHouse().get();
    case NoiseSuspicious::DuringNight:
        // Depends on the lapse at this moment: the same noise is suspicious at night and harmless
        // by day, and also harmless where nothing tracks the lapse.
        return _dayLapseController && _dayLapseController->CurrentLapse() == DayLapse::Night;
    case NoiseSuspicious::No:
        break;
    }
    return false;
}

bool NoiseManager::IsVisible(NoiseVisibility visibility) const
{
    switch (visibility) {
    case NoiseVisibility::Always:
        return true;
    case NoiseVisibility::NPCNearby:
        // One registered sensor anywhere is enough; its distance from the noise is not measured.
        // With no NPC manager the answer is false.
        return _npcManager && !_npcManager->ActiveSensors().isEmpty();
    case NoiseVisibility::Never:
        break;
    }
    return false;
}

// Loudness is only a level; the radius belonging to it is read from the configuration on each
// call. None gives 0, so such a noise reaches nowhere but is still signalled.
float NoiseManager::GetRadius(NoiseLoudness loudness) const
{
    switch (loudness) {
    case NoiseLoudness::Low:
        return _configProvider->Get<float>(ConfigKeys::NoiseLoudnessRadiusLow);
    case NoiseLoudness::Medium:
        return _configProvider->Get<float>(ConfigKeys::NoiseLoudnessRadiusMedium);
    case NoiseLoudness::High:
        return _configProvider->Get<float>(ConfigKeys::NoiseLoudnessRadiusHigh);
    case NoiseLoudness::None:
        break;
    }
    return 0;
}

// ------------------------------------------------------------------------------------- noises of what is being used

namespace {

using NoiseReference = TemplateReference<NoiseTemplate>;

// The context tells what was done to the car. Every CarInteractionType other than Enter gets the
// exit noise, a trunk context gets the trunk noise, and a car used in some other way makes none.
NoiseReference noiseOf(const Car& car, const InteractionSignal& signal)
{
    if (const auto* const context = signal.Context.as<CarInteractionContext>())
        return context->Type == CarInteractionType::Enter ? car.enterNoise : car.exitNoise;
    return signal.Context.as<CarTrunkInteractionContext>() ? car.trunkNoise : NoiseReference::none();
}

NoiseReference noiseOf(const Openable& openable, const InteractionSignal& signal)
{
    // Going through and working the door itself arrive with different context types, so a door can
    // have one noise for entering and others for opening, closing and breaking.
    if (signal.Context.as<EnterableInteractionContext>())
        return openable.enterNoise;
    if (const auto* const context = signal.Context.as<OpenableInteractionContext>())
        switch (context->Type) {
        case OpenableInteractionType::Open:
            return openable.openNoise;
        case OpenableInteractionType::Close:
            return openable.closeNoise;
        case OpenableInteractionType::Break:
            return openable.breakNoise;
        default:
            break;
        }
    return nullptr;
}

NoiseReference noiseOf(const Item& item, const InteractionSignal& signal)
{
    if (const auto* const context = signal.Context.as<ItemInteractionContext>()) {
        if (context->Type == ItemInteractionType::Destroy)
            return item.breakNoise;
        // The noise belongs to the opening the item is thrown through, not to the item, so it
        // needs the opening in the context. Throwing a vase through a window takes the window's
        // throwNoise.
        if (context->Type == ItemInteractionType::ThrowThrough && context->Openable)
            return context->Openable->throwNoise;
    }
    return nullptr;
}

// The type of the signal's data picks the overload, tried in the order car, openable, item. Data
// of another type leaves the reference as it was initialised.
ModelPtr<NoiseTemplate> noiseOf(const InteractionSignal& signal)
{
    NoiseReference noise = nullptr;
    if (const ModelPtr<Car> car = signal.Data.as<Car>())
        noise = noiseOf(*car, signal);
    else if (const ModelPtr<Openable> openable = signal.Data.as<Openable>())
        noise = noiseOf(*openable, signal);
    else if (const ModelPtr<Item> item = signal.Data.as<Item>())
        noise = noiseOf(*item, signal);
    return noise.isNone() ? nullptr : noise.Model();
}

/// Of an opening: whoever hears it looks behind it, if it leads somewhere.
Vec3 searchPositionOf(const IInteractable& opening, const Model& openable, const IInteractionManager& interactions)
{
    const auto* const controller = opening.object().find<IOpenableController>();
    // Several controllers can share one openable model, so an entry counts only if it depends on
    // this very opening and has a spawnpoint inside. For a door at (0, 0, 0) with its inside
    // spawnpoint at (0, 0, 2) the result is (0, 0, 2), while the noise itself still sounds at the
    // door. With no such entry the opening's own position is used.
    for (const IInteractable* const each : interactions.GetControllers(openable))
        if (const auto* const entry = each->object().find<IEnterableController>())
            if (controller && entry->OpenableDependency() == controller && entry->InsideSpawnpoint())
                return entry->InsideSpawnpoint()->position();
    return opening.object().position();
}

} // namespace

void NoiseManager::OnInteractionSignal(const InteractionSignal& signal)
{
    const ModelPtr<NoiseTemplate> noise = noiseOf(signal);
    // The controller supplies the position, as the model has none to offer here. It is looked up
    // only if there is a noise to play, and if none is found the interaction stays silent.
    const IInteractable* const controller =
        noise ? _interactionManager->GetController(*signal.Data, signal.Type) : nullptr;
    if (!controller)
        return;
    // Only an opening can send listeners to a place other than where it sounded; cars and items
    // are searched for at their own position.
    const bool isOpening = signal.Type == InteractionType::Openable;
    const Vec3 position = controller->object().position();
    PlayOneShot(*noise, position,
                isOpening ? searchPositionOf(*controller, *signal.Data, *_interactionManager) : position);
}

void NoiseManager::OnOpenableMinigameSignal(const OpenableMinigameSignal& signal)
{
    const auto& noises = _configuration->OpenableMinigameNoise;
    const auto noise = noises.find(signal.minigame);
    // Only a success makes a noise here, and only for a minigame that has one configured. The test
    // against end() must stay ahead of noise->second, which would otherwise be read from an
    // iterator that points at nothing.
    if (signal.state != OpenableMinigameState::Success || noise == noises.end() || !noise->second || !signal.model)
        return;
    if (const auto* const controller = _interactionManager->GetController(*signal.model, InteractionType::Openable))
        PlayOneShot(*noise->second, controller->object().position());
}

} // namespace nightlatch
