/*
 * Answers questions about screen positions by passing them to the engine's camera. The camera is
 * looked up at each call, so no reference to an old one is kept.
 */
#include "Game.Common/CameraHelper.h"

#include "Architecture/States/Binding.h"
#include "engine/core/runtime.h"
#include "engine/render/camera.h"

namespace nightlatch {

void CameraHelper::describe(Description& d)
{
    d.mark(RegisterInState(this, everyStateButBoot));
}

engine::Camera& CameraHelper::Camera() const
{
    return the<engine::Camera>();
}

bool CameraHelper::CheckVisibilityOnScreen(const Object& object, Vec2& screenPosition, float& depth) const
{
    const Vec3 place = Camera().toScreen(object.position());
    // Both results are written before the test, because UIAttacher3D goes on using the position
    // when the answer is false.
    screenPosition = {place.x, place.y};
    depth = place.z;
    const Vec2i size = Camera().pixelSize();
    const Lens lens = Camera().lens();
    // The edges count as visible: on a screen 1920 wide, x = 1920 still passes.
    return place.x >= 0 && place.y >= 0 && place.x <= float(size.x) && place.y <= float(size.y) && depth >= lens.near &&
           depth <= lens.far;
}

Ray CameraHelper::CreateRay(Vec2 screenPosition) const
{
    return Camera().rayThrough(screenPosition);
}

Vec2 CameraHelper::GetDirectionFromCenterOfScreen(Vec3 worldPosition) const
{
    return Camera().directionTo(worldPosition);
}

} // namespace nightlatch
