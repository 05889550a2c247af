#include "Game/Controllers/NPCs/Behaviour/Ways.h"

#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/NPCWaypointExtension.h"
#include "Utils/Logger.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

#include <algorithm>

namespace nightlatch {

namespace {

constexpr float unnoticed = 0.5f;       // metres that a destination may move before he looks for another way
constexpr float mostRandomRange = 3;    // metres
constexpr std::size_t searchMemory = 3; // waypoints

void LogError(const std::string& message)
{
    Logger::Log(Channel::AI, Priority::Error, message);
}

} // namespace

// --------------------------------------------------------------------------------------------------------- his house

IHouseController* HouseNode::House() const
{
    const ModelPtr<nightlatch::House> house = NPC().house.Model();
    return houseManager && house ? houseManager->GetController(*house) : nullptr;
}

NPCPathGroup* HouseNode::PathGroup() const
{
    const IHouseController* const house = House();
    return house ? house->NPCPathGroup() : nullptr;
}

std::string HouseNode::HouseNumber() const
{
    const ModelPtr<nightlatch::House> house = NPC().house.Model();
    return house ? house->displayNumber.get() : "UNKNOWN";
}

void AssignPath::describe(Description& d)
{
    d.authored(NAMED(how));
}

void AssignPath::OnStart()
{
    _assignedPath = nullptr;
    if (!houseManager)
        return LogError("Unable to assign path for NPC: " + NPC().name.get() + " in house " + HouseNumber());
    const std::string id = NPC().GetRandomHousePath();
    if (const NPCPathGroup* const group = PathGroup())
        _assignedPath = group->GetPath(id);
    if (!_assignedPath)
        LogError("Unable to find path '" + id + "' for NPC: " + NPC().name.get() + " in house " + HouseNumber());
    Controller().Path = _assignedPath;
}

// --------------------------------------------------------------------------------------------------------- waypoints

void AssignWaypoint::describe(Description& d)
{
    d.authored(NAMED(how));
}

void AssignWaypoint::OnStart()
{
    _assignedWaypoint = nullptr;
    if (how == How::NextFromCurrentPath || how == How::CentralOfCurrentPath) {
        if (!Controller().Path)
            return LogError("No assigned path for NPC with paths '" + NPC().housePaths.get() + "' in house " + HouseNumber());
        _assignedWaypoint = OfPath();
    } else {
        NPCPathGroup* const group = PathGroup();
        if (!group) {
            const bool isSearch = how == How::RandomInHouseSearchInside || how == How::RandomInHouseSearchOutside;
            return LogError("Unable to assign waypoints How." +
                            textOf(isSearch ? How::RandomInHouseSearch : how) +
                            " for NPC: " + NPC().name.get() + " house " + HouseNumber());
        }
        _assignedWaypoint = OfHouse(*group);
    }
    Controller().RecentWaypoint = _assignedWaypoint;
}

NPCWaypoint* AssignWaypoint::OfPath() const
{
    NPCController& npc = Controller();
    const NPCPath& path = *npc.Path;
    if (!npc.RecentWaypoint || npc.RecentWaypoint->Path() != &path)
        npc.RecentWaypoint = path.GetNearestWaypoint(npc.object().position());
    if (how == How::NextFromCurrentPath)
        return npc.RecentWaypoint ? path.GetNextWaypoint(*npc.RecentWaypoint) : nullptr;
    if (path.Central())
        return path.Central();
    return path.Waypoints().empty() ? nullptr : path.Waypoints().front().get();
}

NPCWaypoint* AssignWaypoint::OfHouse(NPCPathGroup& group)
{
    switch (how) {
    case How::HouseExitPoint: return group.ExitWaypoint();
    case How::HouseOutPoint:
        return group.GetFarestOutPoint(playerController ? playerController->GetGroundPosition()
                                                        : Controller().object().position());
    case How::RandomInHousePath: {
        NPCPath* const path = group.GetRandomPath();
        return path ? path->GetRandomWaypoint() : nullptr;
    }
    default: return OfSearch(group);
    }
}

NPCWaypoint* AssignWaypoint::OfSearch(const NPCPathGroup& group)
{
    using Place = NPCWaypoint::WaypointPlace;
    const Place place = how == How::RandomInHouseSearchInside    ? Place::Inside
                        : how == How::RandomInHouseSearchOutside ? Place::Outside
                                                                 : Place::Whatever;
    std::vector<Ref<NPCWaypoint>> pool;
    for (const Ref<NPCWaypoint>& waypoint : group.SearchWaypoints())
        if (waypoint && waypoint->IsPlace(place))
            pool.push_back(waypoint);
    if (pool.empty())
        return nullptr;
    const Ref<NPCWaypoint> recent = Controller().RecentWaypoint;
    if (!recent)
        return the<Random>().pick(pool).get();

    // Not right beside him, and not at the other end of the house either
    const auto distance = [here = recent->object().position()](const Ref<NPCWaypoint>& waypoint) {
        return length(waypoint->object().position() - here);
    };
    std::ranges::stable_sort(pool, std::greater(), distance);
    const std::size_t count = pool.size();
    if (count > 1)
        pool.erase(pool.begin());
    pool.resize(std::min(pool.size(), count / 2 + 1));

    Ref<NPCWaypoint> chosen;
    for (int draw = 0; draw < 3; ++draw) {
        chosen = the<Random>().pick(pool);
        if (std::ranges::find(_searchedHistory, chosen) != _searchedHistory.end())
            continue;
        _searchedHistory.push_back(chosen);
        break;
    }
    if (_searchedHistory.size() > searchMemory)
        _searchedHistory.erase(_searchedHistory.begin());
    return chosen.get();
}

// ------------------------------------------------------------------------------------------------------------ walking

void MoveToDestination::describe(Description& d)
{
    d.authored(NAMED(destinationSource, randomRange, customPosition));
}

void MoveToDestination::OnStart()
{
    _destination.reset();
    if (destinationSource == AlsoSetSource::RandomNearLastSeen)
        UpdateTarget();
}

Tolvex::Node::State MoveToDestination::OnUpdate()
{
    if (destinationSource != AlsoSetSource::RandomNearLastSeen)
        UpdateTarget();
    return Controller().Agent().HasReachedDestination() ? State::Success : State::Running;
}

void MoveToDestination::UpdateTarget()
{
    NPCController& npc = Controller();
    Vec3 target = npc.object().position(); // when there is nothing to go to
    switch (destinationSource) {
    case AlsoSetSource::DontSet: return;
    case AlsoSetSource::FromCurrentWaypoint:
        if (npc.RecentWaypoint)
            target = npc.RecentWaypoint->object().position();
        break;
    case AlsoSetSource::LastSeenPosition:
        if (policeManager)
            target = policeManager->LastSeenPlayerPosition().get();
        break;
    case AlsoSetSource::PlayerPosition:
        if (playerController)
            target = playerController->GetGroundPosition();
        break;
    case AlsoSetSource::CarPolicemanAnchor:
        if (IPoliceCarController* const car = policeManager ? policeManager->ActiveCar().get().get() : nullptr)
            target = car->GetPolicemanAnchor(NPC()).position();
        break;
    case AlsoSetSource::RandomNearLastSeen:
        if (policeManager) {
            const Vec3 offset = the<Random>().inUnitSphere() * std::min(mostRandomRange, randomRange);
            target = policeManager->LastSeenPlayerPosition().get() + Vec3{offset.x, 0, offset.z};
        }
        break;
    case AlsoSetSource::CustomPositionProperty: target = customPosition.Value(); break;
    }
    if (_destination && length(target - *_destination) <= unnoticed)
        return;
    _destination = target;
    npc.Agent().MoveTo(target);
}

void ProcessWaypoint::OnStart()
{
    NPCController& npc = Controller();
    _extension = npc.RecentWaypoint ? npc.RecentWaypoint->Extension() : nullptr;
    if (!_extension)
        return;
    if (_extension->Occupier())
        _extension = nullptr;
    else
        _extension->Execute(npc);
}

bool ProcessWaypoint::IsOccupied() const
{
    return _extension && _extension->Occupier() == &Controller();
}

Tolvex::Node::State ProcessWaypoint::OnUpdate()
{
    return IsOccupied() ? State::Running : State::Success;
}

void ProcessWaypoint::OnStop()
{
    if (IsOccupied()) // else somebody else may be at it by now
        _extension->Abort();
    _extension = nullptr;
}

} // namespace nightlatch
