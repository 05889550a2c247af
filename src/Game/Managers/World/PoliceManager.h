/*
 * Declares the owner of the police state: who is out, which house they go to, where and when the
 * player was last seen, and whether he is caught. That state sits in private writable properties,
 * and the inline getters hand the same properties out as read-only references, so other code can
 * follow a value but changes it only through the methods here. The services it calls are injected,
 * some of them optionally. Initialize and Dispose come from the lifetime interface and bound the
 * time in which the manager is in use.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Data/World/WorldEnums.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "engine/core/inject.h"

#include <string>

namespace engine {
class Description;
}

namespace nightlatch {

// Named here only as template arguments, so declarations are enough; a source file that calls one
// of them has to include its header.
class IAnalytics;
class IAudioManager;
class ICarManager;
class ICityManager;
class IConfigProvider;
class IDestroyedItemsManager;
class IHouseManager;
class ILocationManager;
class INPCManager;
class IPlayerController;
class IPrefabSpawner;
class IStolenItemsManager;
class IStolenMoneyManager;
class ISummaryManager;
class IToastsManager;
class NPCConfiguration;
class PoliceCarSpawnpoint;
class PoliceConfiguration;
class SignalBus;
struct CallPoliceSignal;

class PoliceManager final : public Owner, public IPoliceManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override;

    // This is a reference to the live list, not a snapshot, so it changes as policemen come and go
    // and must not be kept longer than the manager.
    const PropertyList<ModelPtr<NPC>>& ActivePolicemans() const override { return _activePolicemans; }
    const ReadOnlyProperty<Ref<IPoliceCarController>>& ActiveCar() const override { return _activeCar; }
    // Readers must allow for no house here, as for no car in ActiveCar: both pointer types can be
    // empty.
    const ReadOnlyProperty<ModelPtr<House>>& TargetHouse() const override { return _targetHouse; }
    /// Who called from the street; none for a call from a house.
    const ReadOnlyProperty<ModelPtr<NPC>>& CallingNPC() const { return _callingNPC; }
    const ReadOnlyProperty<int>& Bail() const { return _bail; }

    const ReadOnlyProperty<Vec3>& LastSeenPlayerPosition() const override { return _lastSeenPlayerPosition; }
    const ReadOnlyProperty<float>& LastSeenPlayerTime() const override { return _lastSeenPlayerTime; }
    void UpdateLastSeenPlayerPosition() override;
    const ReadOnlyProperty<bool>& ConstantSeeingPlayer() const override { return _constantSeeingPlayer; }
    void TriggerConstantSeeingPlayer() override;
    // Drops the flag alone; the last seen position and time keep their values.
    void ClearConstantSeeingPlayer() override { _constantSeeingPlayer.set(false); }

    const ReadOnlyProperty<bool>& IsPlayerCaught() const override { return _isPlayerCaught; }
    // Three ways to answer being caught; the result of LetGo tells a first answer from a repeated
    // one.
    void PlayerUsedOutOfJailCard() override;
    void PlayerPaidBail() override;
    void PlayerGoToJail() override;

    void PoliceDrivenIn(const std::vector<Vec3>& policemanPositions) override;
    void RetreatPoliceCar() override;
    void PoliceDrivenOut() override;
    PolicePatrolArea* GetPatrolArea(Vec3 position) const override;

    void describe(Description& d);

private:
    void OnCallPolice(const CallPoliceSignal& signal);
    void OnCaught();

    void PoliceArrived();
    void SendPoliceToCrimeScene();
    void DriveToCrimeScene();
    void SpawnPoliceman(Vec3 position);
    void RemovePolicemans();
    void CallOff();
    bool AreSearchingNear() const;
    /// False when he was not caught, or has answered already.
    bool LetGo();

    Vec3 PlayerPosition() const;
    bool IsState(std::initializer_list<PoliceState> allowed) const; // logs an error when it is none of these
    void Warn(const char* toastKey) const;
    void Report(const char* event, std::string what, std::string more = "") const;

    Inject<SignalBus> _signalBus;
    Inject<PoliceConfiguration> _policeConfiguration;
    Inject<NPCConfiguration> _npcConfiguration;
    Inject<IConfigProvider> _configProvider;
    Inject<ILocationManager> _locationManager;
    Inject<IAudioManager> _audioManager;
    Inject<ISummaryManager> _summaryManager;
    Inject<IPrefabSpawner> _prefabSpawner;
    Inject<ICarManager> _carManager;
    Inject<INPCManager> _npcManager;
    Inject<IHouseManager> _houseManager;
    Inject<IStolenMoneyManager> _stolenMoneyManager;
    Inject<IStolenItemsManager> _stolenItemsManager;
    Inject<IDestroyedItemsManager> _destroyedItemsManager;
    InjectOptional<IPlayerController> _playerController; // a scene may only be looked at
    // May be absent, like the player controller and the analytics, so test it before each use.
    InjectOptional<ICityManager> _cityManager;
    Inject<IToastsManager> _toastsManager;
    InjectOptional<IAnalytics> _analytics;
    InjectAll<PoliceCarSpawnpoint> _carSpawnpoints;
    InjectAll<PolicePatrolArea> _patrolAreas;

    PropertyList<ModelPtr<NPC>> _activePolicemans;
    Property<Ref<IPoliceCarController>> _activeCar;
    Property<ModelPtr<House>> _targetHouse;
    Property<ModelPtr<NPC>> _callingNPC;
    Property<Vec3> _lastSeenPlayerPosition;
    Property<float> _lastSeenPlayerTime;
    Property<bool> _constantSeeingPlayer, _isPlayerCaught;
    Property<int> _bail;
    // Members are destroyed in reverse order, so both subscription holders go before the
    // properties and services above them. Keep them last.
    Subscriptions _disposables{*this};
    // Held apart from the other subscriptions, so that the one can be emptied without the other.
    Subscriptions _arrivalTimer{*this};
};

} // namespace nightlatch
