/*
 * Puts its object at the target's position plus an offset on each update, and leaves it alone
 * without a target.
 */
#include "Game/UI/Utility/TransformUpdater.h"

#include "engine/scene/object.h"

namespace nightlatch {

void TransformUpdater::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(targetTransform, offset, ForceX, ForceY, ForceZ));
    d.operation<&TransformUpdater::SetTargetTransform>();
    d.operation<&TransformUpdater::SetTargetOffset>();
    d.operation<&TransformUpdater::SetForce>();
}

void TransformUpdater::onUpdate()
{
    if (!targetTransform)
        return;
    const Vec3 target = targetTransform->position();
    // With ForceY, target (3, 5, 0) and offset (1, 2, 0) give (4, 2, 0).
    object().setPosition(offset + Vec3{ForceX ? 0 : target.x, ForceY ? 0 : target.y, ForceZ ? 0 : target.z});
}

} // namespace nightlatch
