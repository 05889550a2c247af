/*
 * Turns three inputs into motor torque, steering angle and brake torque on the wheel colliders,
 * afresh in each physics step. A car that is off gets no torque, straight front wheels and full
 * brakes, whatever its inputs say. A wheel that is not set is passed over. The angle found for the
 * front wheels also turns the steering wheel, so UpdateSteering must run before
 * UpdateSteeringWheel.
 */
#include "Game/Controllers/Vehicles/WheelController.h"

#include "engine/physics/rigid_body.h"
#include "engine/physics/wheel_collider.h"

namespace nightlatch {

void WheelController::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(frontRight, frontLeft, backRight, backLeft, steeringWheelTransform));
    d.authored(NAMED(acceleration, breakingForce, maxTurnAngle, maxTurnAngleHiSpeed, hispeedMagnitude));
    d.runtime(NAMED(isOn, inputAcceleration, inputBrake, inputSteering));
    d.runtime(NAMED(_currentAcceleration, _currentBreakForce, _currentTurnAngle));
}

void WheelController::onCreated()
{
    isOn = false;
    _rigidbody = find<RigidBody>();
    if (steeringWheelTransform)
        _defaultSteeringWheelRotation = steeringWheelTransform->localRotation();
}

void WheelController::onDisabled()
{
    // The colliders keep what was last written to them, so a disabled car is given these values
    // once more.
    UpdateAcceleration(0);
    UpdateSteering(0);
    UpdateBrakeForce(1);
}

void WheelController::onPhysicsStep()
{
    UpdateAcceleration(isOn ? inputAcceleration : 0);
    UpdateSteering(isOn ? inputSteering : 0);
    UpdateBrakeForce(isOn ? inputBrake : 1);
    UpdateSteeringWheel();
}

void WheelController::UpdateAcceleration(float input)
{
    _currentAcceleration = acceleration * input;
    for (const auto& wheel : {frontRight, frontLeft, backRight, backLeft})
        if (wheel)
            wheel->motorTorque = _currentAcceleration * 0.5f;
}

void WheelController::UpdateSteering(float input)
{
    const float speed = _rigidbody ? length(_rigidbody->velocity()) : 0;
    // With the defaults, 2.5 metres a second is a share of 0.5 and allows 22.5 degrees; from 5 on
    // it stays at 15.
    const float share = clamp(speed / hispeedMagnitude, 0.f, 1.f);
    _currentTurnAngle = lerp(maxTurnAngle, maxTurnAngleHiSpeed, share) * input;
    for (const auto& wheel : {frontRight, frontLeft})
        if (wheel)
            wheel->steerAngle = _currentTurnAngle;
}

void WheelController::UpdateBrakeForce(float input)
{
    _currentBreakForce = breakingForce * input;
    for (const auto& wheel : {frontRight, frontLeft, backRight, backLeft})
        if (wheel)
            wheel->brakeTorque = _currentBreakForce;
}

void WheelController::UpdateSteeringWheel()
{
    // Turned from the rotation it had at the start, so the angles do not add up. 22.5 degrees at
    // the front wheels are 90 here.
    if (steeringWheelTransform)
        steeringWheelTransform->setLocalRotation(_defaultSteeringWheelRotation *
                                                 Quat::euler({0, 4 * _currentTurnAngle, 0}));
}

} // namespace nightlatch
