/*
 * Passes what code asks of a body on to Physics, and reads back what Bullet makes of it. `running`
 * holds the Bullet side while the component is enabled; without it, settings are just stored and
 * pushes are dropped. Changes of mass, gravity, kind or wheels go through formChanged(), while
 * velocities and pushes reach the Bullet body directly.
 */
#include "engine/physics/rigid_body.h"

#include "engine/core/runtime.h"
#include "engine/physics/vehicle.h"
#include "engine/scene/hooks.h"

namespace engine {

RigidBody::RigidBody() = default;
RigidBody::~RigidBody() = default;

void RigidBody::describe(Description& d)
{
    Component::describe(d);
    d.authored("mass, drag, angularDrag, isKinematic, usesGravity, interpolates, centerShift, passes",
               {weight, drag, angularDrag, kinematic, gravity, interpolates, centerShift, passes});
}

void RigidBody::onEnabled()
{
    passedLayers = the<LayerNames>().mask(passes);
    SceneHooks::watchPlace(object());
    the<Physics>().add(*this);
}

void RigidBody::onDisabled()
{
    if (running)
        the<Physics>().remove(*this);
}

void RigidBody::onMoved()
{
    // Moves that Physics makes itself are not reported back to it as if code had made them.
    if (running && !the<Physics>().isMovingObjects())
        the<Physics>().moved(*this);
}

void RigidBody::formChanged()
{
    if (running)
        the<Physics>().changed(*this);
}

Vec3 RigidBody::velocity() const
{
    return running && running->body ? fromBullet(running->body->getLinearVelocity()) : Vec3();
}

void RigidBody::setVelocity(Vec3 velocity)
{
    if (!running || kinematic)
        return;
    // velocity() allows for a body that is not there yet. Here update() has to come first, as the
    // lines below use the body unchecked.
    the<Physics>().update();
    // A sleeping body would not act on its new speed.
    running->body->activate();
    running->body->setLinearVelocity(toBullet(velocity));
}

Vec3 RigidBody::angularVelocity() const
{
    return running && running->body ? fromBullet(running->body->getAngularVelocity()) * toDegrees(1) : Vec3();
}

void RigidBody::setAngularVelocity(Vec3 velocity)
{
    if (!running || kinematic)
        return;
    the<Physics>().update();
    running->body->activate();
    running->body->setAngularVelocity(toBullet(velocity * toRadians(1)));
}

void RigidBody::addImpulse(Vec3 impulse)
{
    // A push of 10 on a weight of 2 adds 5 metres a second. setVelocity() drops it for a kinematic
    // or disabled body.
    setVelocity(velocity() + impulse / weight);
}

void RigidBody::addImpulse(Vec3 impulse, Vec3 point)
{
    if (!running || kinematic)
        return;
    the<Physics>().update();
    running->body->activate();
    // Bullet takes the point as an offset from the centre of mass, along the world's axes.
    running->body->applyImpulse(toBullet(impulse), toBullet(point) - running->body->getCenterOfMassPosition());
}

void RigidBody::setKinematic(bool isKinematic)
{
    if (std::exchange(kinematic, isKinematic) != isKinematic)
        formChanged();
}

void RigidBody::setMass(float kilograms)
{
    weight = kilograms;
    formChanged();
}

void RigidBody::setUsesGravity(bool usesGravity)
{
    gravity = usesGravity;
    formChanged();
}

void RigidBody::wheelsChanged()
{
    if (running)
        running->vehicle.reset(); // it knows the old ones
    formChanged();
}

} // namespace engine
