#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace engine {
class Object;
class RigidBody;
class WheelCollider;
} // namespace engine

namespace nightlatch {

/// Turns what the driver wants into torques and angles of the four wheels. A car that is off stands on its brakes.
class WheelController final : public Component
{
public:
    bool isOn = false;
    float inputAcceleration = 0, inputBrake = 0, inputSteering = 0; // -1 to 1, 0 or 1, -1 to 1

    float CurrentAcceleration() const { return _currentAcceleration; }

    void describe(Description& d);

protected:
    void onCreated() override;
    void onDisabled() override;
    void onPhysicsStep() override;

private:
    void UpdateAcceleration(float input);
    void UpdateSteering(float input);
    void UpdateBrakeForce(float input);
    void UpdateSteeringWheel();

    Ref<WheelCollider> frontRight, frontLeft, backRight, backLeft;
    Ref<Object> steeringWheelTransform;
    float acceleration = 500, breakingForce = 300;     // newton metres; each wheel gets half of the first
    float maxTurnAngle = 30, maxTurnAngleHiSpeed = 15; // degrees
    float hispeedMagnitude = 5;                        // metres a second

    float _currentAcceleration = 0, _currentBreakForce = 0, _currentTurnAngle = 0;
    Quat _defaultSteeringWheelRotation;
    Ref<RigidBody> _rigidbody;
};

} // namespace nightlatch
