#pragma once

#include "engine/scene/object.h"

namespace engine {

class RigidBody;

/// A wheel of the RigidBody above it. Its object stands where the wheel's middle is when the spring is pressed
/// together, and its forward is the car's. What drives it is to be set in each physics step, or stays as it was.
class WheelCollider : public Component
{
public:
    float motorTorque = 0; // newton metres; forward when positive
    float brakeTorque = 0; // newton metres against the way that it rolls
    float steerAngle = 0;  // degrees; positive to the right

    bool isGrounded() const { return grounded; }

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    friend struct Vehicle;

    float radius = 0.35f;
    float travel = 0.3f;     // how far it can hang down
    float stiffness = 40;    // of the spring, for each kilogram of the car
    float damping = 0.4f;    // 1 lets it swing no more
    float grip = 1.5f;       // how much it holds the road before it slides
    float brakedGrip = 1.5f; // the same while its brake is on: less of it behind than in front makes a handbrake turn
    float rollInfluence = 0.1f; // 0 keeps the car from leaning over in a bend
    Ref<Object> model;          // the visible wheel, which turns and steers; it has its axle along x

    Ref<RigidBody> car;
    bool grounded = false;
};

} // namespace engine
