/*
 * Hands the physics components to the registry in one call; a new one has to join this list.
 */
#include "engine/physics/types.h"

#include "engine/physics/character_controller.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/wheel_collider.h"

void engine::registerPhysicsTypes(Types& types)
{
    types.add<BoxCollider, SphereCollider, CapsuleCollider, MeshCollider, CharacterController, RigidBody,
              WheelCollider>();
}
