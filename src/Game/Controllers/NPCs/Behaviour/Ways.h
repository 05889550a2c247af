#pragma once

#include "Game/Controllers/NPCs/Behaviour/NPCNode.h"
#include "engine/core/values.h"

#include <optional>

/// Where people go, and what they do there.
namespace nightlatch {

class INPCManager;
class InteriorAsyncLoader;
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
    IHouseController* House() const;           // or none
    const InteriorAsyncLoader* Loader() const; // of its furniture; or none
    NPCPathGroup* PathGroup() const;           // or none
    std::string HouseNumber() const;           // "UNKNOWN" of none
    InjectOptional<IHouseManager> houseManager;
};

/// Chooses the way that the resident walks from now on. Fails when there is none.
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

/// Chooses the waypoint that the NPC goes to next. Fails when there is none.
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
    bool IsOthersChoice(const Ref<NPCWaypoint>& waypoint) const;

    How how = How::NextFromCurrentPath;
    InjectOptional<IPlayerController> playerController;
    InjectOptional<INPCManager> npcManager;
    Ref<NPCWaypoint> _assignedWaypoint;
    std::vector<Ref<NPCWaypoint>> _searchedHistory; // where the NPC looked lately
};

/// Goes there, and succeeds on arrival. What moves is followed.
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
    bool IsDeed() const override { return true; }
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

/// A few steps away from the player, as far as the room allows.
class BackAway final : public NPCActionNode
{
protected:
    bool IsDeed() const override { return true; }
    void OnStart() override;
    State OnUpdate() override;

private:
    InjectOptional<IPlayerController> playerController;
};

/// Does what people do at the waypoint that was reached, unless somebody else is at it.
class ProcessWaypoint final : public NPCActionNode
{
protected:
    bool IsDeed() const override { return true; }
    void OnStart() override;
    State OnUpdate() override;
    void OnStop() override;

private:
    bool IsOccupied() const; // by this NPC
    Ref<NPCWaypointExtension> _extension;
};

/// Until the house is furnished, and the resident can find a way through it.
class AwaitHome final : public HouseNode
{
protected:
    void OnStart() override {}
    State OnUpdate() override;
};

/// Goes to bed and sleeps, until called away. Fails when the house has no free bed.
class Sleep final : public HouseNode
{
public:
    void describe(Description& d);

protected:
    bool IsDeed() const override { return true; }
    void OnStart() override;
    State OnUpdate() override;
    void OnStop() override;

private:
    Object* TakePlace() const; // or none
    void Snore(bool isSnoring) const;

    std::string bed = "Bed"; // the name of the furniture
    float raised = 0;        // metres, for whoever is small
    Ref<Object> _place;      // in the bed; taken for as long as it is there
    Vec3 _bedside;           // where the sleeper got in
    bool _isLying = false;
};

} // namespace nightlatch
