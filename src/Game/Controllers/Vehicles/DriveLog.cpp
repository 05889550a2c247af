/*
 * Writes how a car moves as comma-separated rows, one for each physics step while a file is open.
 * Begin opens the file, writes the heading and sets the clock to zero; steps before Begin or after
 * End write nothing. Place puts the car somewhere at rest, and can be called with or without a
 * running log.
 */
#include "Game/Controllers/Vehicles/DriveLog.h"

#include "Game/Controllers/Vehicles/WheelController.h"
#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/wheel_collider.h"

#include <cmath>

namespace nightlatch {

void DriveLog::describe(Description& d)
{
    Component::describe(d);
    d.operation<&DriveLog::Begin>();
    d.operation<&DriveLog::End>();
    d.operation<&DriveLog::Place>();
}

void DriveLog::Begin(std::string name)
{
    file = std::ofstream(name + ".csv");
    file << "t,x,y,z,yaw,pitch,roll,ahead,aside,throttle,brake,steering,wheels\n";
    time = 0;
}

void DriveLog::Place(Vec3 spot)
{
    // The three numbers are not a point in space: {10, 20, 90} puts the car at x 10 and z 20,
    // turned 90 degrees about the upright axis.
    object().setPosition({spot.x, 0.05f, spot.y});
    object().setRotation(Quat::euler({0, spot.z, 0}));
    // Without this the body would carry its old motion on from the new place.
    if (auto* const body = find<RigidBody>()) {
        body->setVelocity({});
        body->setAngularVelocity({});
    }
}

void DriveLog::onPhysicsStep()
{
    if (!file.is_open())
        return;
    const Vec3 place = object().position(), angles = eulerOf(object().rotation());
    const auto* const body = find<RigidBody>();
    const auto* const agent = find<NavigationAgent>();
    // Turned into the car's own frame, so that z is ahead and x is aside. Without body and agent
    // the speed is written as zero.
    const Vec3 speed = inverse(object().rotation()) * (body ? body->velocity() : agent ? agent->velocity() : Vec3());
    int grounded = 0;
    for (const WheelCollider* wheel : object().allBelow<WheelCollider>())
        grounded += wheel->isGrounded();
    const auto* const wheels = find<WheelController>();
    // Brings an angle to between -180 and 180, so a nose that dips from 1 to 359 degrees is
    // written as 1 and -1, without a jump.
    const auto tilt = [](float angle) { return std::remainder(angle, 360.f); };
    file << time << ',' << place.x << ',' << place.y << ',' << place.z << ',' << angles.y << ',' << tilt(angles.x) << ','
         << tilt(angles.z) << ',' << speed.z << ',' << speed.x << ',' << (wheels ? wheels->inputAcceleration : 0) << ','
         << (wheels ? wheels->inputBrake : 0) << ',' << (wheels ? wheels->inputSteering : 0) << ',' << grounded << '\n';
    time += the<Frame>().seconds();
}

} // namespace nightlatch
