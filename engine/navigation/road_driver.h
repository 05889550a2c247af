#pragma once

#include "engine/core/values.h"
#include "engine/scene/component.h"

#include <optional>

namespace engine {

/// Drives its object along the roads of a RoadGraph to a destination, as a car does: it goes where it points.
class RoadDriver : public Component
{
public:
    /// It sets out ahead, or in another direction if one is given.
    void setDestination(Vec3 destination, Vec3 direction = {});
    /// Puts it there at once. It keeps its destination, but forgets its way.
    void teleport(Vec3 position);

    float maxSpeed = 10;          // metres a second
    bool isStopped = false;       // it slows down and waits, and goes on later
    bool canMove = true;          // if not, it stands still at once
    std::optional<float> backsUp; // slowly, and steers so, as bend()

    Vec3 velocity() const { return canMove ? speed : Vec3(); }
    /// How it wants to steer ahead: 1 by the radius in metres, to the left below 0.
    float bend() const { return steered; }

    /// These need a destination, and are false while the way to it is still to be looked for.
    bool hasReachedDestination() const;
    /// The way may end before the destination, if no road leads there.
    bool hasReachedEndOfPath() const;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    void findWay();
    Vec3 placeAhead(float metres) const;
    float speedHere() const;
    void drive(float seconds);
    float bendTo(Vec3 aim, Vec3 ahead) const;
    bool isPast(Vec3 place, Vec3 ahead) const;

    std::string graph;      // the name of the RoadGraph
    float keepsRight = 0;   // metres from the middle of the road
    float tightestTurn = 3; // the radius in metres
    float acceleration = 8;
    float arrivalDistance = 0.25f; // from here on it has arrived

    Vec3 wanted, direction, speed;
    bool hasDestination = false, knowsWay = false;
    std::vector<Vec3> way;
    std::size_t next = 0;
    float steered = 0;
    Subscriptions driving{*this}; // while enabled
};

} // namespace engine
