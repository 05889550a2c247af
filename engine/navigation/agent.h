#pragma once

#include "engine/scene/object.h"

namespace engine {

class Navigation;

/// Finds its way to a destination and moves its object there: over the walkable ground, out of the way of other agents.
/// It turns its object towards its way. Its object may be put elsewhere at any time; then it finds its way from there.
class NavigationAgent : public Component
{
public:
    NavigationAgent();
    ~NavigationAgent() override;

    void setDestination(Vec3 destination);
    Vec3 destination() const { return wanted; }
    /// Puts it there at once. It keeps its destination, but forgets its way.
    void teleport(Vec3 position);

    float maxSpeed = 1.5f;  // metres a second
    bool isStopped = false; // it slows down and waits, and goes on later
    bool canMove = true;    // if not, it stands still at once

    Vec3 velocity() const { return canMove ? speed : Vec3(); }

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

    float radius = 0.3f, height = 1.8f;
    float acceleration = 8;
    float turnSpeed = 360;         // degrees a second
    float arrivalDistance = 0.25f; // from here on it has arrived

    Vec3 wanted, speed;
    bool hasDestination = false;
    enum class Path : std::uint8_t { None, Wanted, Searched, Found, Missing } path = Path::None;

    Navigation* world = nullptr; // while enabled
    int member = -1;             // of the crowd
    bool isElsewhere = true;     // put there by somebody else
    Vec3 standing;               // where the crowd has it
    Vec3 offset;                 // from there to the object; it goes away while walking
    Vec3 heldAt;                 // where others are in its way
    float heldFor = 0;           // seconds
};

} // namespace engine
