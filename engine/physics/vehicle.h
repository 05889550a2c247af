#pragma once

#include "engine/physics/physics.h"
#include "engine/physics/wheel_collider.h"

namespace engine {

/// The wheels of one body, and what they do to it.
struct Vehicle
{
    Vehicle(RigidBody& body, btRigidBody& chassis, std::vector<WheelCollider*> wheels);

    void step(float seconds);
    /// Turns the visible wheels. Those of a car that has not moved by itself yet stay as they are.
    void show();

private:
    struct Caster : btVehicleRaycaster
    {
        void* castRay(const btVector3& from, const btVector3& to, btVehicleRaycasterResult& result) override;
        const btCollisionObject* chassis;
        LayerMask mask;
    } caster;
    std::vector<WheelCollider*> wheels;
    btRaycastVehicle vehicle;
    bool hasMoved = false; // before that, nothing is known of the wheels
};

} // namespace engine
