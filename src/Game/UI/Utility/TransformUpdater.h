#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Keeps its object beside another one, for as long as there is one.
class TransformUpdater final : public Component
{
public:
    void SetTargetTransform(Object& target) { targetTransform = &target; }
    void SetTargetOffset(Vec3 newOffset) { offset = newOffset; }
    /// Along these axes the offset counts from the middle of the world.
    void SetForce(bool x, bool y, bool z) { ForceX = x, ForceY = y, ForceZ = z; }
    void describe(Description& d);

protected:
    void onUpdate() override;

private:
    Ref<Object> targetTransform;
    Vec3 offset;
    bool ForceX = false, ForceY = false, ForceZ = false;
};

} // namespace nightlatch
