#pragma once

#include "Game/Controllers/NPCs/Behaviour/NPCNode.h"
#include "engine/core/values.h"

#include <optional>

/// Where people go, and what they do there.
namespace nightlatch {

class IPlayerController;
class IPoliceManager;
class NPCPath;
class NPCPathGroup;
class NPCWaypoint;
class NPCWaypointExtension;

/// The ways of the house in which somebody lives.
class HouseNode : public NPCActionNode
{
protected:
    IHouseController* House() const;  // or none
    NPCPathGroup* PathGroup() const;  // or none
    std::string HouseNumber() const;  // "UNKNOWN" of none
    InjectOptional<IHouseManager> houseManager;
};

/// Chooses the way that he walks from now on. Fails when he has none.
class AssignPath final : public HouseNode
{
public:
    enum class How { FromHouse };
    void describe(Description& d);

protected:
    void OnStart() override;
    State OnUpdate() override { return _assignedPath ? State::Success : State::Failure; }

private:
    How how = How::FromHouse;
    Ref<NPCPath> _assignedPath;
};

/// Chooses the waypoint that he goes to next. Fails when there is none.
class AssignWaypoint final : public HouseNode
{
public:
    enum class How {
        NextFromCurrentPath,
        HouseExitPoint,
        RandomInHousePath,
        RandomInHouseSearch,
        RandomInHouseSearchInside,
        RandomInHouseSearchOutside,
        HouseOutPoint, // far from the player
        CentralOfCurrentPath,
    };
    void describe(Description& d);

protected:
    void OnStart() override;
    State OnUpdate() override { return _assignedWaypoint ? State::Success : State::Failure; }

private:
    NPCWaypoint* OfPath() const;
    NPCWaypoint* OfHouse(NPCPathGroup& group);
    NPCWaypoint* OfSearch(const NPCPathGroup& group);

    How how = How::NextFromCurrentPath;
    InjectOptional<IPlayerController> playerController;
    Ref<NPCWaypoint> _assignedWaypoint;
    std::vector<Ref<NPCWaypoint>> _searchedHistory; // where he looked lately
};

/// Goes there, and succeeds when he has arrived. What moves is followed.
class MoveToDestination final : public NPCActionNode
{
public:
    enum class AlsoSetSource {
        DontSet,
        FromCurrentWaypoint,
        LastSeenPosition, // of the player, by the police
        PlayerPosition,
        CarPolicemanAnchor,
        RandomNearLastSeen,
        CustomPositionProperty = 99,
    };
    void describe(Description& d);

protected:
    void OnStart() override;
    State OnUpdate() override;

private:
    void UpdateTarget();

    AlsoSetSource destinationSource = AlsoSetSource::DontSet;
    float randomRange = 3; // metres
    Tolvex::NodePropertyOf<Vec3> customPosition;
    InjectOptional<IPlayerController> playerController;
    InjectOptional<IPoliceManager> policeManager;
    std::optional<Vec3> _destination;
};

/// Does what people do at the waypoint where he is, unless somebody else is at it.
class ProcessWaypoint final : public NPCActionNode
{
protected:
    void OnStart() override;
    State OnUpdate() override;
    void OnStop() override;

private:
    bool IsOccupied() const; // by him
    Ref<NPCWaypointExtension> _extension;
};

} // namespace nightlatch
