/*
 * Works out where on the screen an object's point is, or where the way to it leaves the screen.
 * The getters call Update first, which computes at most once a frame and keeps the result for the
 * nametags that ask later.
 */
#include "XGUI/Nametags/XAttacher3D.h"

#include "XGUI/Utils/LineUtil.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"

namespace nightlatch {

void XAttacher3D::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(anchor, offset3D));
}

void XAttacher3D::Update() const
{
    // While the component is off, the last result stays and the frame is not marked as done.
    const std::int64_t now = the<Frame>().count();
    if (!isActiveAndEnabled() || std::exchange(_updated, now) == now)
        return;
    const engine::Camera& camera = the<engine::Camera>();
    const Vec3 target = object().position() + offset3D;
    const Vec3 seen = camera.toScreen(target);
    const Lens lens = camera.lens();
    const Vec2 screen{float(camera.pixelSize().x), float(camera.pixelSize().y)};
    Vec2 place{seen.x, seen.y};
    _offScreen = !(place.x >= 0 && place.y >= 0 && place.x <= screen.x && place.y <= screen.y && seen.z >= lens.near &&
                   seen.z <= lens.far);
    if (_offScreen) {
        Vec2 inwards = camera.directionTo(target);
        if (inwards == Vec2{})
            inwards = {0, 1}; // it is right behind the player
        const Vec2 middle = screen / 2;
        // Half the diagonal is long enough to reach an edge in any direction. At 1920 x 1080 with
        // inwards (0, 1), the line runs from (960, 540) to about (960, -561) and meets the lower
        // edge at (960, 0), which becomes (0, -1).
        place = middle - inwards * length(middle);
        const Vec2 corners[] = {{0, 0}, {screen.x, 0}, screen, {0, screen.y}};
        for (int i = 0; i < 4; ++i)
            if (const auto edge = LineUtil::IntersectLineSegments2D(middle, place, corners[i], corners[(i + 1) % 4])) {
                place = *edge;
                break;
            }
    }
    _screenNormalized = {2 * place.x / screen.x - 1, 2 * place.y / screen.y - 1};
}

} // namespace nightlatch
