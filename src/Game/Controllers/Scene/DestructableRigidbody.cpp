/*
 * Holds a body still until Destruct is called, then lets physics move it, freezes it and finally
 * removes the object. Both later steps are timers started by that one call.
 */
#include "Game/Controllers/Scene/DestructableRigidbody.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/surface.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/light.h"

#include <stdexcept>

namespace nightlatch {

void DestructableRigidbody::describe(Description& d)
{
    Component::describe(d);
    d.operation<&DestructableRigidbody::Destruct>();
    d.computed<&DestructableRigidbody::IsDestructed>();
}

void DestructableRigidbody::onCreated()
{
    _rigidbody = find<RigidBody>();
    if (!_rigidbody)
        throw std::logic_error("A DestructableRigidbody needs a RigidBody");
    // A kinematic body is not moved by forces or collisions, so it stands firm until Destruct
    // releases it.
    _rigidbody->setKinematic(true);
}

void DestructableRigidbody::Destruct()
{
    if (_destructed || !_rigidbody)
        return;
    _destructed = true;
    if (auto* const footprint = find<NavigationCutter>()) // people walk where it stood
        footprint->setEnabled(false);
    if (auto* const shade = find<SoftSpots>()) // lay on the ground below it
        shade->setEnabled(false);
    _rigidbody->setKinematic(false);
    // Frozen before its colliders go, as a body still moving freely would fall through the ground
    // without them.
    the<Frame>().after(DEACTIVATE_TIME, *this, [this] {
        _rigidbody->setKinematic(true);
        for (Collider* const collider : object().allBelow<Collider>())
            collider->setEnabled(false);
    });
    // Both delays count from the hit, so the object lies without colliders from second 5 and goes
    // at second 15.
    the<Frame>().after(DEACTIVATE_TIME + DESTROY_TIME, *this, [this] { object().destroy(); });
}

} // namespace nightlatch
