#pragma once

#include "engine/physics/collider.h"
#include "engine/scene/layers.h"

namespace engine {

class WheelCollider;

/// Makes its object and the solid colliders on it and below it one body, which falls, is pushed and moves the object.
/// Code that moves the object moves the body too.
class RigidBody : public Component
{
public:
    RigidBody();
    ~RigidBody() override;

    /// Metres a second. A kinematic body tells how it is moved.
    Vec3 velocity() const;
    void setVelocity(Vec3 velocity);
    /// Degrees a second around each axis.
    Vec3 angularVelocity() const;
    void setAngularVelocity(Vec3 velocity);

    /// A push at its centre of mass, or at a point of the world.
    void addImpulse(Vec3 impulse);
    void addImpulse(Vec3 impulse, Vec3 point);

    /// A kinematic body goes only where code puts it, and pushes others out of its way.
    bool isKinematic() const { return kinematic; }
    void setKinematic(bool isKinematic);
    float mass() const { return weight; }
    void setMass(float kilograms);
    bool usesGravity() const { return gravity; }
    void setUsesGravity(bool usesGravity);
    /// Layers whose colliders do not stop it: a car does not stop at those whom it runs over.
    LayerMask passed() const { return passedLayers; }

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;
    void onMoved() override;

private:
    friend class Physics;
    friend class WheelCollider;
    void wheelsChanged();
    void formChanged();

    float weight = 1;
    float drag = 0, angularDrag = 0.05f; // the share of its speed that it loses in a second
    bool kinematic = false, gravity = true;
    bool interpolates = true; // moves its object smoothly between the steps, and by that up to one step later
    Vec3 centerShift;         // of its mass, away from the middle of its colliders: a low one keeps a car on its wheels

    std::vector<std::string> passes; // layers
    LayerMask passedLayers = 0;

    struct Running;
    std::unique_ptr<Running> running; // while enabled
};

} // namespace engine
