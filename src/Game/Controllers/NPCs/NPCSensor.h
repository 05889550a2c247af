#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Signals/NPCSignals.h"
#include "Game/Interfaces/World/INPCController.h"
#include "engine/core/inject.h"
#include "engine/core/property_list.h"
#include "engine/physics/queries.h"

namespace nightlatch {

class ICarController;
class ICarManager;
class IInteractable;
class INPCManager;
class INoiseManager;
class IPlayerController;
class IPoliceManager;
class Item;
class Model;
class NPCController;
class Openable;
class SignalBus;

/// What somebody sees, hears and touches. It works while the player or his car is in the trigger on its object, which
/// is tagged "NPCSensor" so that open doors and trash find it. The results stand in the NPC's model and come as
/// signals; what to make of them is for others to decide.
class NPCSensor final : public ArchitectureBehaviour, public INPCSensor
{
public:
    static constexpr std::size_t MAX_JOB_RAYCASTS = 48; // looks at things, in a frame

    ModelPtr<NPC> Model() const override;

    // Metres within which the player is felt. Those who saw him hide find him from farther away.
    float collideDistance = 1, collideDistanceHidden = 1.5f;
    // Policemen get the player out of a car whose middle is so near; others are run over when its sides are so close.
    float carCollideDistance = 3, carTouchDistance = 0.35f;

    bool IsSensorActive() const { return _isSensorActive; }
    void ActivateSensor();
    void DeactivateSensor();

    void AddToScan(IInteractable& interactable) override;
    void RemoveFromScan(IInteractable& interactable) override;
    /// The NPC has noticed the thing without looking there.
    void ForceOneShotVisibility(IInteractable& interactable);

    const PropertyList<ModelPtr<Item>>& SeeItems() const { return _seeItems; }
    const PropertyList<ModelPtr<Openable>>& SeeOpenables() const { return _seeOpenables; }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onUpdate() override;
    void onDisabled() override;
    void onTriggerEntered(Collider& other) override;
    void onTriggerLeft(Collider& other) override;

private:
    NPCController* Controller() const; // or none
    Vec3 LookDirection() const;
    bool IsInVisibilityCone(Vec3 point) const;
    bool UpdatePlayerSeeing(bool sawBefore, bool& seesThrough) const;
    bool IsToldWhereHeIs() const;
    bool UpdatePlayerColliding(bool knowsWhereHeIs) const;
    bool UpdatePlayerCarColliding() const;
    bool IsRunOverBy(const ICarController& car) const;
    void UpdateVisibleInteractables();
    void ScanConstantNoise() const;
    void OnOneShotNoise(const NoiseOneShotSignal& signal);
    void ShowFlags(bool seesPlayer, bool seesThrough);

    Inject<SignalBus> signalBus;
    InjectOptional<IPlayerController> playerController;
    InjectOptional<ICarManager> carManager;
    InjectOptional<INPCManager> npcManager;
    InjectOptional<INoiseManager> noiseManager;
    InjectOptional<IPoliceManager> policeManager;

    mutable Ref<NPCController> npcController;

    float constantNoiseScanTime = 0.2f; // seconds
    bool _isSensorActive = false;
    double _nextNoiseScanTime = 0;
    PropertyList<ModelPtr<Item>> _seeItems;
    PropertyList<ModelPtr<Openable>> _seeOpenables;

    std::vector<Ref<Object>> _sensorActivators; // the player and his car, while they are near
    std::vector<Ref<IInteractable>> _scanInteractables;

    // Looks at things: asked in one frame, answered in the next
    RayBatch _sight;
    std::vector<RayBatch::Query> _raycastQueries;
    std::vector<ModelPtr<nightlatch::Model>> _seeModelsTemp;
    mutable std::vector<Hit> _hits;
    mutable std::vector<Ref<Collider>> _touched;
};

} // namespace nightlatch
