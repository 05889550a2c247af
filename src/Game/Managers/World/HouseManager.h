/*
 * Declares the manager that knows the houses, the one the player is in and the tenants of each.
 * Signals and a timer call its private methods, while the public ones mostly read what these have
 * stored. Initialize starts the timer and Dispose stops it; the tenant lists outlast a single
 * visit.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Managers/World/ControllerList.h"
#include "engine/core/dates.h"
#include "engine/core/inject.h"

#include <map>
#include <set>
#include <string>

namespace engine {
class Description;
}

namespace nightlatch {

class IAnalytics;
class INPCController;
class INPCManager;
class IPlayerController;
class RealTimeProvider;
struct HouseAreaEnterSignal;
struct HouseAreaLeaveSignal;
struct HouseAreaUnLoadedSignal;

/// Also sends the residents out and home again, by their hours.
class HouseManager final : public Owner, public ControllerList<IHouseManager, IHouseController>, public ILifetime
{
public:
    Task<> Initialize() override;
    // Stops the hours check, whose callback uses this object.
    void Dispose() override { _tenantHoursTimer.clear(); }

    const ReadOnlyProperty<ModelPtr<House>>& EnteredHouse() const override { return _enteredHouse; }
    const PropertyList<Ref<IHouseController>>& Controllers() const override { return _controllers; }
    IHouseController* GetController(const House& house) const override;
    // Gives a copy, empty for a house that has not been entered yet, and creates no entry.
    std::vector<ModelPtr<NPC>> GetNPCs(const House& house) const override;
    // True once the house has an entry, even if no tenants were found for it.
    bool IsInitialized(const House& house) const override;
    ParkingSpot* GetClosestParkingSpot(Vec3 position) const override;

    void describe(Description& d);

private:
    void OnHouseEnter(const HouseAreaEnterSignal& signal);
    void OnHouseExit(const HouseAreaLeaveSignal& signal);
    void OnHouseUnloaded(const HouseAreaUnLoadedSignal& signal);
    // The reference points into the map and stays valid while other houses are added.
    const std::vector<ModelPtr<NPC>>& EnsureTenants(House& house);

    void CleanCalmTenants();
    void CheckTenantHours();
    // Handles one person; the version without arguments calls it for everybody with the same time.
    void CheckTenantHours(INPCController& tenant, DateTime now);
    bool IsSomebodyAt(Vec3 place) const;

    Inject<INPCManager> _npcManager;
    Inject<RealTimeProvider> _timeProvider;
    InjectAll<ParkingSpot> _parkingSpots;
    InjectOptional<IPlayerController> _playerController; // a scene may only be looked at
    InjectOptional<IAnalytics> _analytics;

    // Null while the player is in no house.
    Property<ModelPtr<House>> _enteredHouse;
    std::map<std::string, std::vector<ModelPtr<NPC>>> _initializations; // the tenants in this visit, by the house's id
    std::set<std::string> _unloadedHouses;                              // by their ids: nobody can live in these
    Subscriptions _tenantHoursTimer{*this};
};

} // namespace nightlatch
