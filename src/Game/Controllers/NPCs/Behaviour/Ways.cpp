/*
 * Behaviour nodes that pick where an NPC goes, walk him there and run what happens on arrival.
 * AssignPath and AssignWaypoint write their choice into the controller's Path and RecentWaypoint;
 * MoveToDestination turns that waypoint, or another source, into an order for the navigation
 * agent, and ProcessWaypoint then runs the waypoint's extension. RecentWaypoint is thus the state
 * that links them, and they have to run in that order. OnStart makes the choice or takes a place,
 * OnUpdate reports how it went, and ProcessWaypoint and Sleep give back in OnStop what they took.
 */
#include "Game/Controllers/NPCs/Behaviour/Ways.h"

#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/NPCWaypointExtension.h"
#include "Utils/Logger.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/navigation/surface.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/scene/layers.h"
#include "engine/scene/named.h"
#include "engine/scene/object.h"

#include <algorithm>

namespace nightlatch {

namespace {

constexpr float unnoticed = 0.5f;       // metres that a destination may move before he looks for another way
constexpr float mostRandomRange = 3;    // metres
constexpr float inReach = 0.5f;         // metres from a waypoint: not beside somebody who stands there
constexpr float steps = 2.5f;           // metres that he backs away
constexpr std::size_t searchMemory = 3; // waypoints

constexpr const char* sleeper = "Sleeper";
constexpr float bedWidth = 0.75f;      // metres, for one
// Local to the furniture. TakePlace adds half a bed width on x in a bed for two, and the node's
// raised on y.
constexpr Vec3 inBed{0, 0.04f, 0.12f}; // where he lies, as if he stood there
// Also sets how far off he may stop and still get in: OnUpdate allows 1.5 times this, 2.325 m.
constexpr float toFoot = 1.55f;        // metres from there to where he gets in
constexpr float gettingIn = 0.5f;      // seconds, and out again

void LogError(const std::string& message)
{
    Logger::Log(Channel::AI, Priority::Error, message);
}

} // namespace

// --------------------------------------------------------------------------------------------------------- his house

IHouseController* HouseNode::House() const
{
    const ModelPtr<nightlatch::House> house = NPC().house.Model();
    // Null when there is no manager or the NPC has no house. Loader and PathGroup pass that null
    // on, so their callers have to test for it.
    return houseManager && house ? houseManager->GetController(*house) : nullptr;
}

const InteriorAsyncLoader* HouseNode::Loader() const
{
    const IHouseController* const house = House();
    return house ? house->object().findBelow<InteriorAsyncLoader>() : nullptr;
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
    // Cleared first, so that the early return below ends in Failure instead of reporting the path
    // of an earlier run.
    _assignedPath = nullptr;
    if (!houseManager)
        return LogError("Unable to assign path for NPC: " + NPC().name.get() + " in house " + HouseNumber());
    const std::string id = NPC().GetRandomHousePath();
    if (const NPCPathGroup* const group = PathGroup())
        _assignedPath = group->GetPath(id);
    if (!_assignedPath)
        LogError("Unable to find path '" + id + "' for NPC: " + NPC().name.get() + " in house " + HouseNumber());
    // Written even when null: an id that isn't found takes the old path away, while the return for
    // a missing manager leaves it in place.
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
    // These two need only the path he already has, so they work without a house; the others need
    // the path group of his house.
    if (how == How::NextFromCurrentPath || how == How::CentralOfCurrentPath) {
        if (!Controller().Path)
            return LogError("No assigned path for NPC with paths '" + NPC().housePaths.get() + "' in house " +
                            HouseNumber());
        _assignedWaypoint = OfPath();
    } else {
        NPCPathGroup* const group = PathGroup();
        if (!group) {
            // The inside and outside searches are logged under the name of the plain search.
            const bool isSearch = how == How::RandomInHouseSearchInside || how == How::RandomInHouseSearchOutside;
            return LogError("Unable to assign waypoints How." + textOf(isSearch ? How::RandomInHouseSearch : how) +
                            " for NPC: " + NPC().name.get() + " house " + HouseNumber());
        }
        _assignedWaypoint = OfHouse(*group);
    }
    // A null choice is stored too. MoveToDestination then aims at his own position, and the next
    // choice from a path starts at its nearest waypoint. The early returns above leave the old
    // waypoint.
    Controller().RecentWaypoint = _assignedWaypoint;
}

// Dereferences the path, so OnStart has to check it before the call.
NPCWaypoint* AssignWaypoint::OfPath() const
{
    NPCController& npc = Controller();
    const NPCPath& path = *npc.Path;
    // After a search or a change of path, the recent waypoint isn't on this one and has no
    // successor here. The nearest one stands in for it, and the path is asked for the waypoint
    // after that.
    if (!npc.RecentWaypoint || npc.RecentWaypoint->Path() != &path)
        npc.RecentWaypoint = path.GetNearestWaypoint(npc.object().position());
    if (how == How::NextFromCurrentPath)
        return npc.RecentWaypoint ? path.GetNextWaypoint(*npc.RecentWaypoint) : nullptr;
    // A path without a central waypoint offers its first one; an empty path gives null and so
    // Failure.
    if (path.Central())
        return path.Central();
    return path.Waypoints().empty() ? nullptr : path.Waypoints().front().get();
}

NPCWaypoint* AssignWaypoint::OfHouse(NPCPathGroup& group)
{
    switch (how) {
    case How::HouseExitPoint:
        return group.ExitWaypoint();
    case How::HouseOutPoint:
        // Without a player, the NPC's own position is the one to get away from.
        return group.GetFarestOutPoint(playerController ? playerController->GetGroundPosition()
                                                        : Controller().object().position());
    case How::RandomInHousePath: {
        NPCPath* const path = group.GetRandomPath();
        return path ? path->GetRandomWaypoint() : nullptr;
    }
    default:
        return OfSearch(group);
    }
}

/// Two people look in two places.
bool AssignWaypoint::IsOthersChoice(const Ref<NPCWaypoint>& waypoint) const
{
    // RecentWaypoint is set when the choice is made, not on arrival, so a waypoint counts as taken
    // while the other is still on his way, and until he is given a new one. Without a manager
    // nothing counts as taken.
    return npcManager && std::ranges::any_of(npcManager->Controllers(), [&](const Ref<INPCController>& other) {
               return other && other != &Controller() && other->RecentWaypoint == waypoint;
           });
}

// Narrows the search waypoints step by step: by place, by what others have chosen, by distance
// from his recent waypoint, and last by what he remembers. Null only when no waypoint fits the
// place.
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
    // Partition moves the free ones to the front and returns the tail of taken ones. The tail goes
    // only if something is in front of it; when all are taken he shares one instead of getting
    // none.
    const auto free = std::ranges::partition(pool, [this](const auto& waypoint) { return !IsOthersChoice(waypoint); });
    if (free.begin() != pool.begin())
        pool.erase(free.begin(), free.end());
    const Ref<NPCWaypoint> recent = Controller().RecentWaypoint;
    // With nothing to measure from, any of the pool will do. Such a choice isn't entered in the
    // history.
    if (!recent)
        return the<Random>().pick(pool).get();

    // Not right beside him, and not at the other end of the house either
    const auto distance = [here = recent->object().position()](const Ref<NPCWaypoint>& waypoint) {
        return length(waypoint->object().position() - here);
    };
    // Farthest first. The first is dropped, then at most count / 2 + 1 are kept: 10 waypoints
    // leave the 2nd to the 7th farthest, so the farthest and the three nearest go. Pools of 2 to 4
    // lose only the farthest, and a single waypoint stays.
    std::ranges::stable_sort(pool, std::greater(), distance);
    const std::size_t count = pool.size();
    if (count > 1)
        pool.erase(pool.begin());
    pool.resize(std::min(pool.size(), count / 2 + 1));

    Ref<NPCWaypoint> chosen;
    // Three tries to find a place he hasn't searched lately. If all three are in the history, the
    // last draw stands and isn't entered again, so a small pool still yields a waypoint.
    for (int draw = 0; draw < 3; ++draw) {
        chosen = the<Random>().pick(pool);
        if (std::ranges::find(_searchedHistory, chosen) != _searchedHistory.end())
            continue;
        _searchedHistory.push_back(chosen);
        break;
    }
    // A call adds at most one entry, so dropping the oldest is enough to keep three. The history
    // outlives OnStart and carries over from one search to the next.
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
    // Forgetting the old destination makes the first UpdateTarget give an order even if the target
    // hasn't moved. The random source is drawn here only; drawn in OnUpdate, it would send him
    // elsewhere each time.
    _destination.reset();
    if (destinationSource == AlsoSetSource::RandomNearLastSeen)
        UpdateTarget();
}

Tolvex::Node::State MoveToDestination::OnUpdate()
{
    if (destinationSource != AlsoSetSource::RandomNearLastSeen)
        UpdateTarget();
    // Asked after UpdateTarget, so that the answer is about the newest destination.
    return Controller().Agent().HasReachedDestination() ? State::Success : State::Running;
}

void MoveToDestination::UpdateTarget()
{
    NPCController& npc = Controller();
    Vec3 target = npc.object().position(); // when there is nothing to go to
    switch (destinationSource) {
    // Gives no order at all: the node just waits for the agent to finish whatever it was told
    // before.
    case AlsoSetSource::DontSet:
        return;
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
            // The height of the offset is dropped, so the target stays level with the last seen
            // position. An authored range of 5 acts as 3.
            const Vec3 offset = the<Random>().inUnitSphere() * std::min(mostRandomRange, randomRange);
            target = policeManager->LastSeenPlayerPosition().get() + Vec3{offset.x, 0, offset.z};
        }
        break;
    case AlsoSetSource::CustomPositionProperty:
        target = customPosition.Value();
        break;
    }
    // Measured from the last order, not from the last update, so slow drift adds up: a target that
    // moves 0.2 m per update brings a new order on the third, at 0.6 m.
    if (_destination && length(target - *_destination) <= unnoticed)
        return;
    _destination = target;
    npc.Agent().MoveTo(target);
}

void BackAway::OnStart()
{
    NPCController& npc = Controller();
    const Vec3 here = npc.object().position();
    Vec3 away = playerController ? here - playerController->GetGroundPosition() : Vec3();
    // Flattened before normalizing; otherwise a player higher or lower would tilt the direction
    // and shorten the steps along the floor.
    away.y = 0;
    away = normalized(away);
    // Cast from 0.8 m above his position, and blind to triggers, which don't stop him. A wall 1 m
    // behind him limits the retreat to 1 m; with nothing in the way he goes the full 2.5 m. If no
    // walkable ground is found near that place, he is sent to where he stands.
    const Hit wall = castRay({here + Vec3::up * 0.8f, away}, steps, maskOf(defaultLayer), Triggers::Ignore);
    const Vec3 place = here + away * (wall ? wall.distance : steps);
    npc.Agent().MoveTo(nearestWalkable(place, 1).value_or(here));
}

Tolvex::Node::State BackAway::OnUpdate()
{
    return Controller().Agent().HasReachedDestination() ? State::Success : State::Running;
}

void ProcessWaypoint::OnStart()
{
    NPCController& npc = Controller();
    _extension = npc.RecentWaypoint ? npc.RecentWaypoint->Extension() : nullptr;
    if (!_extension)
        return;
    const bool isThere = length(npc.object().position() - npc.RecentWaypoint->object().position()) < inReach;
    // Without an extension OnUpdate succeeds at once, so a busy or missed waypoint doesn't hold up
    // the tree.
    if (_extension->Occupier() || !isThere) // he has given up on his way
        _extension = nullptr;
    else
        _extension->Execute(npc);
}

bool ProcessWaypoint::IsOccupied() const
{
    // The extension decides how long the node runs: once it no longer names this NPC as occupier,
    // OnUpdate reports Success.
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

// ------------------------------------------------------------------------------------------------------------ sleeping

Tolvex::Node::State AwaitHome::OnUpdate()
{
    const InteriorAsyncLoader* const loader = Loader();
    const auto* const ground = loader ? loader->object().findAbove<NavigationSurface>() : nullptr;
    // A house without a loader has nothing to wait for. Otherwise the interior has to be there
    // first, and then the navigation surface above the loader, if there is one, has to be ready.
    const bool isThere = !loader || (loader->Interior() && (!ground || ground->isReady()));
    return isThere ? State::Success : State::Running;
}

void Sleep::describe(Description& d)
{
    d.authored(NAMED(bed, raised));
}

// Reserves a place by creating a child object in the bed. Others find it by name and position
// among the bed's children, so it holds the place until OnStop destroys it.
Object* Sleep::TakePlace() const
{
    const InteriorAsyncLoader* const loader = Loader();
    const Object* const interior = loader ? loader->Interior() : nullptr;
    Object* const furniture = interior ? findNamed(bed, interior).object : nullptr;
    // A piece of that name outside the interior doesn't count, nor does one without a collider, as
    // its size can't be measured.
    const auto* const solid = furniture && furniture->isBelow(*interior) ? furniture->find<Collider>() : nullptr;
    if (!solid)
        return nullptr;
    const Vec3 across = furniture->rotation() * Vec3::right, size = solid->bounds().size();
    // Picks the side of the bounds that runs across the bed: turned by 90 degrees, its right
    // points along z and size.z counts. At 1.6 m wide it sleeps two, at 1.4 m one.
    const bool isForTwo = std::abs(across.x) * size.x + std::abs(across.z) * size.z > bedWidth * 2;
    for (const float side : {-0.5f, 0.5f}) {
        // In a bed for two the places lie at x -0.375 and 0.375. In a single bed both passes give
        // x 0, so one sleeper fills it.
        const Vec3 position = inBed + Vec3{isForTwo ? side * bedWidth : 0, raised, 0};
        const bool isTaken = std::ranges::any_of(furniture->children(), [&](const std::unique_ptr<Object>& other) {
            return other->name == sleeper && other->localPosition() == position;
        });
        if (isTaken)
            continue;
        Object& place = Object::create(sleeper, furniture);
        place.setLocalPosition(position);
        place.setLocalRotation(Quat::euler({0, 180, 0})); // with his head at its back
        return &place;
    }
    return nullptr;
}

void Sleep::Snore(bool isSnoring) const
{
    if (Object* const sound = findNamed("Snoring", &Controller().object()).object)
        sound->setActive(isSnoring);
}

void Sleep::OnStart()
{
    _isLying = false;
    // Taken before he sets off, so that nobody else heads for the same place meanwhile.
    _place = TakePlace();
    if (!_place)
        return;
    NPCController& npc = Controller();
    const Vec3 foot = _place->position() + _place->forward() * toFoot;
    if (!npc.RecentWaypoint) // the player has just come, and he has been in bed all the time
        npc.Warp(nearestWalkable(foot).value_or(foot));
    npc.Agent().MoveTo(foot);
}

Tolvex::Node::State Sleep::OnUpdate()
{
    NPCController& npc = Controller();
    if (!_place)
        return State::Failure;
    if (_isLying || !npc.Agent().HasReachedDestination())
        return State::Running;
    // Remembered before AnchorTo moves him into bed, because OnStop brings him back to this spot.
    _bedside = npc.object().position();
    if (length(_place->position() - _bedside) > toFoot * 1.5f)
        return State::Failure; // no way leads there
    _isLying = true;
    // From here on he is placed by AnchorTo, not by navigation. Whatever is switched here has to
    // be switched back in OnStop, which goes by _isLying.
    npc.Agent().Disable();
    npc.Animation().AnchorTo(*_place, gettingIn);
    npc.Animation().SetAnimationState(NPCAnimationState::SitAndLay);
    npc.Senses().EnableSeeCone = false;
    Snore(true);
    return State::Running;
}

// Stopped on his way to bed, he only gives up the place; the rest is undone only if he lay down.
void Sleep::OnStop()
{
    if (_isLying) {
        NPCController& npc = Controller();
        Snore(false);
        npc.Senses().EnableSeeCone = true;
        npc.Animation().ClearAnimationState();
        npc.Agent().Enable();
        if (_place) {
            // AnchorTo wants an object to go to, so the place itself is moved to the bedside. It
            // reads position and rotation during the call, and the place can be destroyed right
            // after.
            _place->setPosition(_bedside);
            npc.Animation().AnchorTo(*_place, gettingIn);
        }
    }
    if (_place)
        _place->destroy();
}

} // namespace nightlatch
