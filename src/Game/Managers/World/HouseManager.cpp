/*
 * Fills houses with tenants when the player comes, clears them away after he has gone, and sends
 * them out and home by their hours. The house signals drive the visits: entering makes the tenants
 * once per house and spawns those who are missing, and unloading marks the house for cleaning. A
 * timer checks the hours of everybody present and retries the cleaning, as tenants who are excited
 * or in view are left for later. Tenant lists and unloaded houses are both kept by house id, and
 * an id must have a list before it is marked as unloaded.
 */
#include "Game/Managers/World/HouseManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Data/Signals/HouseSignals.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Managers/World/HouseController.h"
#include "Game/Managers/World/NPCManager.h"
#include "Game/Map/InSight.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/Nearest.h"
#include "Game/Map/ParkingSpot.h"
#include "Game/Time/RealTimeProvider.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

// Two people closer together than this count as standing at the same place.
constexpr float elbowRoom = 1; // metres

bool IsSeen(const INPCController& tenant)
{
    // An inactive tenant can't be seen, wherever his object stands.
    return tenant.object().isActive() && IsInSight(tenant.object().position());
}

} // namespace

void HouseManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.runtime("EnteredHouse", {_enteredHouse});
    d.on<&HouseManager::OnHouseEnter>();
    d.on<&HouseManager::OnHouseExit>();
    d.on<&HouseManager::OnHouseUnloaded>();
    d.computed<&HouseManager::Controllers>();
    d.operation<&HouseManager::GetController, &HouseManager::GetNPCs, &HouseManager::IsInitialized,
                &HouseManager::GetClosestParkingSpot>();
}

// --------------------------------------------------------------------------------------------------------- houses

IHouseController* HouseManager::GetController(const House& house) const
{
    return Find([&](const IHouseController& each) { return each.House() == &house; });
}

ParkingSpot* HouseManager::GetClosestParkingSpot(Vec3 position) const
{
    return Nearest(_parkingSpots, position);
}

// --------------------------------------------------------------------------------------------- the player's visits

void HouseManager::OnHouseEnter(const HouseAreaEnterSignal& signal)
{
    // Set before the test, so a signal without a house also clears the entered house.
    _enteredHouse.set(signal.house);
    if (!signal.house)
        return;
    House& house = *signal.house;
    // Must come before the spawning, or the next cleaning would take away the tenants of a house
    // that is in use again.
    _unloadedHouses.erase(house.Id());
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::HouseEntered, {{ParametersName::IntValue1, house.displayNumber.get()}});

    const IHouseController* const controller = GetController(house);
    for (const ModelPtr<NPC>& tenant : EnsureTenants(house)) {
        // Those who stayed from the last visit still have a controller and go on with what they
        // were doing; only the missing ones are spawned.
        if (!controller || _npcManager->GetController(*tenant))
            continue;
        // He may have been removed on his way.
        tenant->shouldLeaveHouse.set(false);
        tenant->isHouseTransitioning.set(false);
        _npcManager->Spawn(*tenant, controller->GetBaseNPCSpawnPosition()).BindBehaviour(NPCBehaviour::Tenant);
    }
}

void HouseManager::OnHouseExit(const HouseAreaLeaveSignal& signal)
{
    const ModelPtr<House> left = _enteredHouse.get();
    // If he enters B before the signal for leaving A arrives, the entered house is B and the
    // signal says A, so B must stay set.
    if (left && left != signal.house) // gardens may touch: he is in the next one already
        return;
    Parameter number{ParametersName::IntValue1, -1};
    if (left)
        number.Value = left->displayNumber.get();
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::HouseExited, {number});
    _enteredHouse.set(nullptr);
}

void HouseManager::OnHouseUnloaded(const HouseAreaUnLoadedSignal& signal)
{
    // A house that was never entered has no list of tenants. Turning it away here keeps ids
    // without a list out of the unloaded houses.
    if (!signal.house || !IsInitialized(*signal.house)) {
        logWarning("NOT FOUND NPCS IN HOUSE: " + (signal.house ? signal.house->name.get() : ""));
        return;
    }
    _unloadedHouses.insert(signal.house->Id());
    CleanCalmTenants();
}

/// Whoever is still excited stays until he has calmed down, and whoever is in the street until nobody looks.
void HouseManager::CleanCalmTenants()
{
    // Ids stay in the set after the cleaning, so a tenant who is passed over now is tried again at
    // the next timer round, until the player enters the house again.
    for (const std::string& house : _unloadedHouses)
        for (const ModelPtr<NPC>& tenant : _initializations[house]) {
            const INPCController* const there = _npcManager->GetController(*tenant);
            if (there && tenant->alertnessLevel.get() == NPCAlertnessLevel::None && !IsSeen(*there))
                _npcManager->Clean(*tenant);
        }
}

// -------------------------------------------------------------------------------------------------------- tenants

bool HouseManager::IsInitialized(const House& house) const
{
    return _initializations.contains(house.Id());
}

std::vector<ModelPtr<NPC>> HouseManager::GetNPCs(const House& house) const
{
    const auto found = _initializations.find(house.Id());
    return found == _initializations.end() ? std::vector<ModelPtr<NPC>>() : found->second;
}

const std::vector<ModelPtr<NPC>>& HouseManager::EnsureTenants(House& house)
{
    // Only the first call for a house builds its list; later visits get the same people back. If
    // no controller is registered at that first call, the list is stored empty.
    const auto [place, isNew] = _initializations.try_emplace(house.Id());
    const IHouseController* const controller = isNew ? GetController(house) : nullptr;
    if (controller)
        for (const ModelPtr<NPC>& tenant : controller->Tenants())
            if (tenant)
                place->second.push_back(MakeTemporaryNPC(*tenant, &house));
    return place->second;
}

Task<> HouseManager::Initialize()
{
    the<Frame>().every(
        15, _tenantHoursTimer, [this] { CheckTenantHours(); }, Pace::Real);
    return doneTask();
}

void HouseManager::CheckTenantHours()
{
    const DateTime now = _timeProvider->ScaledNow();
    // Each reference is tested in the loop, since somebody may be removed while the others are
    // being checked.
    const auto people = _npcManager->Controllers().items();
    for (const Ref<INPCController>& somebody : people)
        if (somebody)
            CheckTenantHours(*somebody, now);
    // Follows the hours check, as tenants may have calmed down or gone out of sight since the last
    // round.
    CleanCalmTenants();
}

/// Two who come home at one time come from two sides. Somebody frightened may wait at one of them, too.
bool HouseManager::IsSomebodyAt(Vec3 place) const
{
    return std::ranges::any_of(_npcManager->Controllers(), [&](const Ref<INPCController>& each) {
        return each && each->object().isActive() && distance(each->object().position(), place) < elbowRoom;
    });
}

void HouseManager::CheckTenantHours(INPCController& tenant, DateTime now)
{
    const ModelPtr<NPC> model = tenant.Model();
    // Somebody already on his way is left alone until his flag is cleared, or each round would
    // start his walk anew.
    if (!model || model->type.get() != NPCType::Tenant || model->isHouseTransitioning.get())
        return;
    const ModelPtr<House> house = model->house.Model();
    const IHouseController* const controller = house ? GetController(*house) : nullptr;
    const NPCPathGroup* const paths = controller ? controller->NPCPathGroup() : nullptr;
    if (!paths || !paths->ExitWaypoint())
        return;

    const bool isThere = tenant.object().isActive();
    const Vec3 player = _playerController ? _playerController->GetGroundPosition() : Vec3();
    const auto isTaken = [this](Vec3 place) { return IsSomebodyAt(place); };
    // Somebody present starts from where he is, somebody away from a point far from the player
    // that nobody occupies.
    const Vec3 start = (isThere ? tenant.object() : paths->GetFarestOutPoint(player, isTaken)->object()).position();
    const float distance = length(paths->ExitWaypoint()->object().position() - start);
    // The lower bound keeps a speed of 0 from dividing by zero. For 30 metres at a speed of 1.5
    // this gives 30 / 1.5 + 1 = 21 seconds.
    const double walk = distance / std::max(model->walkSpeed.get(), 0.1f) + 1; // real seconds

    const auto [isAtHomeHour, leftToChange] = model->availabilityHours.Check(now);
    // Spans may follow each other, above all at midnight.
    const bool isChange = model->availabilityHours.Check(now + leftToChange).contains != isAtHomeHour;
    // The hours run in game time and the walk in real time, hence the division. If the scaler were
    // 60, 1200 game seconds left would be 20 real ones, less than a walk of 21, so it is time to
    // go.
    const bool isChangeNear = isChange && leftToChange.totalSeconds() / RealTimeProvider::SecondsScaler <= walk;
    if (isThere) {
        // Only asks him to leave; the walk itself is up to his behaviour.
        if (!isAtHomeHour || isChangeNear)
            model->shouldLeaveHouse.set(true);
    } else if ((isAtHomeHour || isChangeNear) && !IsInSight(start) && !IsSomebodyAt(start)) {
        // Reached only if nobody can see him appear and the place is free; otherwise a later round
        // tries again. The behaviour is restarted last, so it begins with the new place and flags.
        tenant.object().setActive(true);
        tenant.Warp(start);
        model->shouldLeaveHouse.set(false);
        model->isHouseTransitioning.set(true);
        tenant.RestartBehaviour();
    }
}

} // namespace nightlatch
