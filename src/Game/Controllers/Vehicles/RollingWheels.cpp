/*
 * Works out from a car's movement in each frame how its wheels must have rolled and steered, and
 * turns them so. It only shows the motion and does not influence the driver.
 */
#include "Game/Controllers/Vehicles/RollingWheels.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/road_driver.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float WheelBase = 2.64f;                     // metres
constexpr float SteeringSpeed = 90, MostSteering = 35; // degrees, the first in a second

} // namespace

void RollingWheels::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(wheels, radius));
}

void RollingWheels::onStarted()
{
    _driver = find<RoadDriver>();
}

void RollingWheels::onUpdate()
{
    const float seconds = the<Frame>().seconds();
    // Only the part along the nose counts; it is negative in reverse, which rolls the wheels
    // backwards.
    const float way = _driver ? dot(_driver->velocity(), object().forward()) * seconds : 0;
    const float heading = eulerOf(object().rotation()).y;
    // From 359 to 1 degree is a turn of 2, not -358. The heading is stored even if the car stands,
    // or a turn made meanwhile would count all at once later.
    const float turned = std::remainder(heading - std::exchange(_heading, heading), 360.f);
    // The way divides below, so the wheels stay as they are while the car hardly moves.
    if (std::abs(way) < 1e-4f)
        return;
    // A way as long as the radius, 0.34 metres, rolls them by one radian, about 57 degrees.
    _rolled = std::fmod(_rolled + toDegrees(way / radius), 360.f);
    // The steering angle whose bend fits this turn: 2 degrees over 0.2 metres give about 25
    // degrees.
    const float wanted = toDegrees(std::atan(toRadians(turned) * WheelBase / way));
    const float change = SteeringSpeed * seconds;
    // In a sixtieth of a second the wheels steer by 1.5 degrees at most.
    _steered = clamp(_steered + clamp(wanted - _steered, -change, change), -MostSteering, MostSteering);
    // The roll is applied first and the steering after it, so the axle turns with the wheel. Only
    // the first two steer.
    for (std::size_t i = 0; i < wheels.size(); ++i)
        if (wheels[i])
            wheels[i]->setLocalRotation(Quat::euler({0, i < 2 ? _steered : 0, 0}) * Quat::euler({_rolled, 0, 0}));
}

} // namespace nightlatch
