/*
 * Decides whether a place gets an item, and prepares that item once its controller is bound.
 * Enabling a point lists it for lookup by id and calls Refresh, which copies the flags of the
 * spawn info, checks mission and intel, and then asks the item manager to spawn. BindController
 * applies those flags to the item, so it depends on what Refresh left behind. The hash of the
 * position identifies the place to missions.
 */
#include "Game/Map/ItemSpawnpoint.h"

#include "Configurations/StringNameDatabase.h"
#include "Data/Intel/Intel.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/World/House.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Missions/IMissionObjectiveController.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IIntelManager.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/core/types.h"
#include "engine/graph/graph.h"
#include "engine/scene/object.h"

#include <cmath>

namespace nightlatch {

namespace {

/// To graphs it is ItemSpawnpoint, so that they can say ItemSpawnpoint.GetSpawnpoint('Safe').Refresh().
struct ActiveSpawnpoints : Owner
{
    // Plain pointers that own nothing: points add themselves in onEnabled and must leave in
    // onDisabled before they are destroyed.
    std::vector<ItemSpawnpoint*> list;

    std::vector<Ref<ItemSpawnpoint>> GetSpawnpoints(const std::string& id) const
    {
        const auto found = ItemSpawnpoint::GetSpawnpoints(StringName(id));
        return {found.begin(), found.end()};
    }
    ItemSpawnpoint& GetSpawnpoint(const std::string& id) const { return ItemSpawnpoint::GetSpawnpoint(StringName(id)); }

    void describe(Description& d)
    {
        d.operation<&ActiveSpawnpoints::GetSpawnpoints>();
        d.operation<&ActiveSpawnpoints::GetSpawnpoint>();
    }
};

} // namespace

// Rounds each coordinate to whole centimetres, so tiny differences in position do not matter:
// 1.234 m becomes 123. Under the default rounding mode halves go to the even number, so 0.125 m
// becomes 12. Points closer together than that can share a hash.
Vec3i SpawnpointHash(const Object& object)
{
    const auto centimetres = [](float metres) { return std::int32_t(std::nearbyint(double(metres * 100.f))); };
    const Vec3 place = object.position();
    return {centimetres(place.x), centimetres(place.y), centimetres(place.z)};
}

void NameSpawnpointsForGraphs(Types& types)
{
    types.add<ActiveSpawnpoints>();
    // The lambda looks the object up when it is called, not while the name is being added.
    the<GraphNames>().add("ItemSpawnpoint", []() -> Owner& { return the<ActiveSpawnpoints>(); });
}

void ItemSpawnpoint::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(id, spawnInfo, autoSpawn, overrideInteractableId));
    d.runtime(NAMED(forceDestroy, forcePickUp, setMissing, needReplace));
    d.computed<&ItemSpawnpoint::IntelModel>();
    d.operation<&ItemSpawnpoint::Refresh>();
    d.operation<&ItemSpawnpoint::Clear>();
    d.operation<&ItemSpawnpoint::Rebind>();
}

// Finds enabled points only, in the order in which they were enabled; one that was off and on
// again comes last.
std::vector<ItemSpawnpoint*> ItemSpawnpoint::GetSpawnpoints(const StringName& id)
{
    std::vector<ItemSpawnpoint*> found;
    for (ItemSpawnpoint* const each : the<ActiveSpawnpoints>().list)
        if (each->id == id)
            found.push_back(each);
    return found;
}

// Where several share the id, the one enabled earliest wins. With none it throws, so use
// GetSpawnpoints when a missing point is acceptable.
ItemSpawnpoint& ItemSpawnpoint::GetSpawnpoint(const StringName& id)
{
    const auto found = GetSpawnpoints(id);
    return found.empty() ? throw std::out_of_range("there is no spawn point " + id.Value()) : *found.front();
}

void ItemSpawnpoint::onCreated()
{
    // Taken once, so the place keeps its identity even if the object is moved later.
    _hash = SpawnpointHash(object());
    StringNameDatabase::Check(id);
}

void ItemSpawnpoint::onEnabled()
{
    // Listed before Refresh, so that a lookup by id during the spawn already finds this point.
    the<ActiveSpawnpoints>().list.push_back(this);
    Refresh();
}

void ItemSpawnpoint::onDisabled()
{
    std::erase(the<ActiveSpawnpoints>().list, this);
    // An item that still stands here becomes active with this point, and must not be doubled.
    if (_itemController && _itemController->object().parent() != &object())
        _itemController = nullptr;
}

// ------------------------------------------------------------------------------------------------- does it spawn?

ModelPtr<Intel> ItemSpawnpoint::IntelModel() const
{
    const ModelPtr<ItemSpawnInfo> info = GetSpawnInfo();
    return info ? info->intel.Model() : nullptr;
}

void ItemSpawnpoint::Refresh()
{
    // A point without a spawn info id is simply left alone; an id that leads to no info is an
    // error.
    if (spawnInfo.Id().empty())
        return;
    const ModelPtr<ItemSpawnInfo> info = GetSpawnInfo();
    if (!info)
        return logError("ItemSpawnpoint is not properly configured!", object().name);

    // Copied afresh each time, because BindController may have cleared the flags for a mission's
    // item.
    forceDestroy = info->forceDestroy.get();
    forcePickUp = info->forcePickUp.get();
    setMissing = info->setMissing.get();
    needReplace = info->needReplace.get();

    // Points reserved for missions spawn only if the active one uses them. The others spawn unless
    // they would compete with it.
    if (info->missionActivable.get()) {
        if (!IsUsedByMission())
            return;
        // Tells BindController to look for the objective that belongs to the item.
        _wasFromMission = true;
    } else if (ShouldExcludeIfMission()) {
        return;
    }
    const ModelPtr<Intel> intel = info->intel.Model();
    if (intel && info->requireIntel.get() && !intelManager->IsActive(*intel))
        return;
    if (autoSpawn)
        itemManager->ProcessItemSpawn(*this, !_itemController);
}

bool ItemSpawnpoint::IsUsedByMission() const
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    // What he has put here or smashed in this visit is still there.
    const auto isOfThisVisit = [this](const ModelPtr<MissionObjective>& objective) {
        return std::ranges::find(objective->lockedHere, _hash) != objective->lockedHere.end();
    };
    // A locked place is out, unless an objective lists it among those locked in this visit. Locked
    // and in no such list gives false; locked and in one goes on to the comparison below.
    if (!mission || (mission->lockedSpawnpoints.contains(_hash) &&
                     std::ranges::none_of(mission->GetFlatObjectives(), isOfThisVisit)))
        return false;
    // Compares the ids of spawn infos, so every point that shares a wanted info qualifies.
    return std::ranges::any_of(mission->SpawnPoints(),
                               [this](const auto& info) { return info->Id() == spawnInfo.Id(); });
}

/// In the mission's house nothing else may look like what the mission is about.
bool ItemSpawnpoint::ShouldExcludeIfMission() const
{
    const ModelPtr<MissionNew> mission = missionManager->ActiveMission();
    const auto* const house = mission ? object().findAbove<IHouseController>() : nullptr;
    if (!house || !(house->House() == mission->house.Model()))
        return false;
    // Dereferenced below without a test: callers must have made sure that the info exists, as
    // Refresh does.
    const ModelPtr<ItemSpawnInfo> info = GetSpawnInfo();
    const auto& wantedPoints = missionManager->AllMissionSpawnpoints();
    // A point the mission itself asks for stays, even though its items are wanted ones.
    if (std::find(wantedPoints.begin(), wantedPoints.end(), info) != wantedPoints.end())
        return false;
    const auto& wanted = missionManager->AllMissionSpawnItems();
    // What could spawn counts, not what would: if a point may give a lamp or a vase and the vase
    // is wanted, it is excluded.
    for (const TemplateReference<ItemTemplate>& possible : info->GetPossibleItems())
        if (!possible.isNone() && std::find(wanted.begin(), wanted.end(), possible.Model()) != wanted.end())
            return true;
    return false;
}

// ------------------------------------------------------------------------------------------------------- its item

void ItemSpawnpoint::BindController(IItemController* controller)
{
    // A different item standing here is destroyed. Binding the same controller again keeps it and
    // applies the flags once more.
    if (_itemController && _itemController != controller)
        _itemController->object().destroy();
    _itemController = controller;
    if (!controller)
        return;
    // The controller must already have its model when it is passed in.
    Item& item = *controller->Model();
    if (_wasFromMission)
        if (const ModelPtr<MissionObjective> objective = missionManager->GetAssociatedMissionObjective(item)) {
            // Cleared before the objective is given this point, so that whatever it sets here
            // survives, and before the flags are read below.
            forceDestroy = forcePickUp = setMissing = needReplace = false;
            missionManager->GetObjectiveController(*objective).PreProcessObjectiveSpawnpoint(*this);
        }
    if (auto* const interactable = controller->object().find<IItemInteractableController>()) {
        interactable->SetForcePickUp(forcePickUp);
        interactable->SetForceBreak(forceDestroy);
    }
    // Only an undecided state is changed, so an item that comes back keeps what has happened to
    // it. The replace state follows the same rule.
    if (setMissing && item.missingState.get() == ItemMissingState::Unset)
        item.missingState.set(ItemMissingState::Missing);
    if (needReplace && item.replaceState.get() == ItemReplaceState::Default)
        item.replaceState.set(ItemReplaceState::NeedReplace);
    if (overrideInteractableId)
        item.SpawnpointId = id;
}

void ItemSpawnpoint::Clear()
{
    // The manager forgets the item first; binding null then destroys the object that stands here.
    itemManager->ClearSpawnPoint(*this);
    BindController(nullptr);
}

void ItemSpawnpoint::Rebind(ItemSpawnInfo& info)
{
    if (GetSpawnInfo() == &info)
        return;
    // Removing the old item first leaves no controller, so that Refresh asks for a spawn with the
    // new info. Rebinding the present info returns above and leaves the item standing.
    BindController(nullptr);
    spawnInfo = ModelReference<ItemSpawnInfo>(info);
    Refresh();
}

} // namespace nightlatch
