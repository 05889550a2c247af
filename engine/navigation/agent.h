#pragma once

#include "engine/scene/object.h"

namespace engine {

class Navigation;

/// Finds its way to a destination and moves its object there: over the walkable ground, out of the way of other agents,
/// or along the roads of a graph. It turns its object towards its way. Its object may be put elsewhere at any time;
/// then it finds its way from there.
class NavigationAgent : public Component
{
public:
    NavigationAgent();
    ~NavigationAgent() override;

    /// On roads it sets out ahead, or in another direction if one is given.
    void setDestination(Vec3 destination, Vec3 direction = {});
    Vec3 destination() const { return wanted; }
    /// Puts it there at once. It keeps its destination, but forgets its way.
    void teleport(Vec3 position);

    float maxSpeed = 1.5f;  // metres a second
    bool isStopped = false; // it slows down and waits, and goes on later
    bool canMove = true;    // if not, it stands still at once
    bool backsUp = false;   // on roads: slowly
    float backsUpBend = 0;  // how it steers then, as bend()

    Vec3 velocity() const { return canMove ? speed : Vec3(); }
    /// On roads: how it wants to steer ahead, as 1 by the radius; to the left below 0.
    float bend() const { return steered; }

    /// These need a destination, and are false while the way to it is still being looked for. Where somebody else
    /// stands, beside him is there.
    bool hasReachedDestination() const;
    /// The way may end before the destination, if nothing leads there.
    bool hasReachedEndOfPath() const;
    bool isPathPending() const;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;
    void onMoved() override;

private:
    friend class Navigation;
    bool isNear(Vec3 position) const;
    bool isBesideWhoStandsThere() const;
    bool squeezesThrough(Vec3 end, bool isAmongOthers, float seconds);
    void turn(float seconds);
    void findRoads();
    float roadSpeed() const;
    void drive(float seconds);

    std::string graph;      // the name of the RoadGraph to drive on; none walks
    float keepsRight = 0;   // on roads: metres from their middle
    float tightestTurn = 3; // on roads: the radius in metres
    float radius = 0.3f, height = 1.8f;
    float acceleration = 8;
    float turnSpeed = 360;         // degrees a second
    float arrivalDistance = 0.25f; // from here on it has arrived

    Vec3 wanted, direction, speed;
    bool hasDestination = false;
    enum class Path : std::uint8_t { None, Wanted, Searched, Found, Missing } path = Path::None;

    Navigation* world = nullptr; // while enabled
    int member = -1;             // of the crowd
    bool isElsewhere = true;     // put there by somebody else
    Vec3 standing;               // where the crowd has it
    Vec3 offset;                 // from there to the object; it goes away while walking
    Vec3 heldAt;                 // where others are in its way
    float heldFor = 0;           // seconds

    std::vector<Vec3> way; // on roads
    std::size_t next = 0;
    float steered = 0;
};

} // namespace engine
