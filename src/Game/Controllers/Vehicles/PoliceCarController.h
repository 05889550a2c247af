#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Data/Minimap/IBlip.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "engine/core/inject.h"
#include "engine/physics/queries.h"

#include <string>
#include <vector>

namespace engine {
class AudioSource;
}

namespace nightlatch {

class CarNavigation;
class IAudioManager;
class ICarManager;
class IHouseManager;
class IMinimapManager;
class INPCManager;
class IPlayerController;
class IPoliceManager;
class PoliceCarSpawnpoint;
class PoliceConfiguration;
class PolicePatrolArea;
class SignalBus;

/// Brings the policemen and waits for them, or drives its round and keeps its eyes open. While the police are driving
/// to a crime, it catches the player by touching his car.
class PoliceCarController final : public ArchitectureBehaviour, public IPoliceCarController
{
public:
    Object& object() const override { return Component::object(); }
    void WarpTo(Vec3 position) override;
    bool DriveTo(const House& house) override;
    void DriveTo(const NPC& npc) override;
    void DriveTo(Vec3 position) override;
    /// For good. Nothing calls it: after a search the car goes on patrol, and stays until the player leaves the city.
    void DriveOut(const PoliceCarSpawnpoint& spawnpoint);
    void StartPatrol() override;
    void LookAway() override { _looksAway = true; }
    void StopPatrol();
    Object& GetPolicemanAnchor(const NPC& policeman) override;
    void MarkReadyToLeave(const NPC& policeman, bool isReady) override;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;
    void onDestroyed() override;
    void onUpdate() override;
    void onCollisionEntered(const Contact& contact) override;

private:
    void DestinationReached();
    void FollowWaypoints(float near);
    void CheckPatrolVisibilityTrigger();
    void CheckCarColliding();
    void Catch();
    bool CanSee(const Object& target, Vec3 position);
    void ForgetAbsentPolicemans();
    void ShowLights(bool isDriving);

    Inject<SignalBus> signalBus;
    Inject<IAudioManager> audioManager;
    Inject<IHouseManager> houseManager;
    Inject<IPoliceManager> policeManager;
    Inject<INPCManager> npcManager;
    Inject<ICarManager> carManager;
    InjectOptional<IPlayerController> playerController; // a scene may only be looked at
    Inject<PoliceConfiguration> policeConfiguration;
    InjectOptional<IMinimapManager> minimapManager;

    std::vector<Ref<Object>> policemanSpawnpoints; // where they get out, and in again
    Ref<AudioSource> sirensSource;
    std::vector<Ref<Object>> blueLights; // one after the other, while it drives to a crime

    Ref<CarNavigation> _navigationController;
    std::vector<std::pair<std::string, std::size_t>> _policemanAnchors; // of those who go back, by their ids
    Ref<PolicePatrolArea> _patrolArea;                                  // none while it does not patrol
    Ref<IIconBlip> _blip;
    Vec3 _followed; // where it last saw the player's car
    bool _leaving = false;
    bool _looksAway = false;
    bool _isCatchingPlayer = false, _hasRammed = false; // until the cars are apart
    std::vector<Hit> _hits;
};

} // namespace nightlatch
