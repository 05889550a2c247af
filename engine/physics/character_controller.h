#pragma once

#include "engine/core/event.h"
#include "engine/physics/collider.h"

namespace engine {

/// A capsule that walks: it slides along walls, climbs steps and slopes, and goes where code sends it. Forces do not
/// move it. Its object may be put elsewhere at any time, and stays there. Disabled, it neither moves nor is in
/// anybody's way.
class CharacterController : public Collider
{
public:
    /// The height includes both round ends. These and the center may change while it walks.
    float height() const { return ownHeight; }
    void setHeight(float height);
    float radius() const { return ownRadius; }
    void setRadius(float radius);

    /// As far as the way is free.
    void move(Vec3 displacement);
    /// For this frame. The vertical part is ignored: it falls by itself.
    void simpleMove(Vec3 velocity);

    /// Of the last move, as it came out: metres a second.
    Vec3 velocity() const { return lastVelocity; }
    /// Whether the last move ended on ground that it can stand on.
    bool isGrounded() const { return grounded; }

    /// While it moves: what it ran into, and the direction in which it went.
    Event<Collider&, Vec3> hit;

    void describe(Description& d);

private:
    void makeParts(Vec3 scale, Parts& parts) const override;

    struct Walk;
    float ownRadius = 0.5f, ownHeight = 2;
    float stepHeight = 0.3f;
    float slopeLimit = 45; // degrees

    float fallSpeed = 0;
    Vec3 lastVelocity;
    bool grounded = false;

    struct Touch
    {
        Ref<Collider> collider;
        Vec3 direction;
    };
    std::vector<Touch> hits; // of the move at hand
};

} // namespace engine
