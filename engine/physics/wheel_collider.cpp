/*
 * Drives the wheels of a car with Bullet's raycast vehicle. A WheelCollider tells the RigidBody
 * above it when it comes or goes, which drops the old Vehicle. A new one copies the wheels'
 * settings, step() feeds it torques and steering, and show() writes contact and pose back. Wheels
 * are added in the order of `wheels`, so one index serves both sides.
 */
#include "engine/physics/wheel_collider.h"

#include "engine/core/runtime.h"
#include "engine/physics/vehicle.h"

namespace engine {

void WheelCollider::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(radius, travel, stiffness, damping, grip, brakedGrip, rollInfluence, model));
    d.runtime(NAMED(motorTorque, brakeTorque, steerAngle));
}

void WheelCollider::onEnabled()
{
    car = object().findAbove<RigidBody>();
    if (car)
        car->wheelsChanged();
}

void WheelCollider::onDisabled()
{
    if (car)
        car->wheelsChanged();
    grounded = false;
}

Vehicle::Vehicle(RigidBody& body, btRigidBody& chassis, std::vector<WheelCollider*> itsWheels)
    : wheels(std::move(itsWheels)), vehicle({}, &chassis, &caster)
{
    caster.chassis = &chassis;
    // The wheels' rays pass through the same layers as the body itself.
    caster.mask = ~body.passed();
    vehicle.setCoordinateSystem(0, 1, 2);
    const btTransform toChassis = chassis.getWorldTransform().inverse();
    for (const WheelCollider* wheel : wheels) {
        btRaycastVehicle::btVehicleTuning tuning;
        tuning.m_suspensionStiffness = wheel->stiffness;
        // 2 * sqrt(stiffness) is the damping at which a spring just stops swinging. A stiffness of
        // 40 gives 12.6, and a damping of 0.4 makes that 5.1. The max keeps a negative stiffness
        // from turning into NaN.
        tuning.m_suspensionDamping = tuning.m_suspensionCompression =
            wheel->damping * 2 * std::sqrt(std::max(wheel->stiffness, 0.f));
        tuning.m_maxSuspensionTravelCm = wheel->travel * 100;
        // 50 newtons for each kilogram, about five times the car's weight on a single wheel, so
        // that hard landings don't exhaust the spring.
        tuning.m_maxSuspensionForce = std::max(body.mass(), 1.f) * 50;
        tuning.m_frictionSlip = wheel->grip;
        // The length at rest equals the largest travel, so the shortest length is 0, with the
        // wheel's middle right at its object.
        vehicle.addWheel(toChassis * toBullet(wheel->object().position()), {0, -1, 0}, {-1, 0, 0}, wheel->travel,
                         wheel->radius, tuning, true);
        vehicle.m_wheelInfo[vehicle.getNumWheels() - 1].m_rollInfluence = wheel->rollInfluence;
    }
}

void Vehicle::step(float seconds)
{
    btRigidBody& chassis = *vehicle.getRigidBody();
    bool isBraked = true;
    for (std::size_t i = 0; i < wheels.size(); ++i) {
        const WheelCollider& wheel = *wheels[i];
        const float brake = std::abs(wheel.brakeTorque), motor = std::abs(wheel.motorTorque);
        // The weaker of the two only takes something off the stronger.
        const float driving = motor > brake ? std::copysign(motor - brake, wheel.motorTorque) : 0;
        // Torque divided by radius is the force at the rim: a motor of 300 against a brake of 100
        // leaves 200, and at a radius of 0.35 that is 571 newtons.
        vehicle.applyEngineForce(driving / wheel.radius, int(i));
        // Bullet takes the brake as an impulse for the step, not as a force, hence the seconds.
        vehicle.setBrake(std::max(brake - motor, 0.f) / wheel.radius * seconds, int(i));
        vehicle.setSteeringValue(toRadians(wheel.steerAngle), int(i));
        vehicle.getWheelInfo(int(i)).m_frictionSlip = brake > motor ? wheel.brakedGrip : wheel.grip;
        // A sleeping car would skip updateVehicle() below and never pull away.
        if (driving != 0)
            chassis.activate();
        // A single wheel that isn't braked harder than it is driven makes the car count as
        // unbraked.
        isBraked = isBraked && brake > motor;
    }
    // Friction alone lets a parked car creep downhill, a few centimetres a second. It may fall asleep over that.
    const float calm = isBraked ? 0.2f : 0.05f;
    chassis.setSleepingThresholds(calm, calm);
    if (chassis.isActive() && !chassis.isStaticOrKinematicObject()) {
        vehicle.updateVehicle(seconds);
        hasMoved = true;
    }
}

void Vehicle::show()
{
    for (std::size_t i = 0; hasMoved && i < wheels.size(); ++i) {
        WheelCollider& wheel = *wheels[i];
        const btWheelInfo& state = vehicle.getWheelInfo(int(i));
        // Comes before the check for a model, so that a wheel without one still knows whether it
        // is grounded.
        wheel.grounded = state.m_raycastInfo.m_isInContact;
        Object* const model = wheel.model.get();
        if (!model)
            continue;
        const Quat rolled = Quat::axisAngle(Vec3::right, toDegrees(float(state.m_rotation)));
        const Quat steered = Quat::euler({0, wheel.steerAngle, 0});
        const Object& place = wheel.object();
        const Vec3 down = place.rotation() * Vec3{0, -float(state.m_raycastInfo.m_suspensionLength), 0};
        model->setPosition(place.position() + down);
        // Read from the right: the wheel rolls around its axle, then steers, then takes the turn
        // of its place. The other way round, the steering axis would roll along.
        model->setRotation(place.rotation() * steered * rolled);
    }
}

void* Vehicle::Caster::castRay(const btVector3& from, const btVector3& to, btVehicleRaycasterResult& result)
{
    const Physics::RawHit hit = the<Physics>().cast(fromBullet(from), fromBullet(to), {.mask = mask, .apart = chassis});
    if (!hit.collider)
        return nullptr;
    result.m_distFraction = hit.share;
    result.m_hitPointInWorld = from.lerp(to, hit.share);
    result.m_hitNormalInWorld = toBullet(hit.normal);
    // Bullet's vehicle just checks this for null and does not look into it.
    return hit.collider;
}

} // namespace engine
