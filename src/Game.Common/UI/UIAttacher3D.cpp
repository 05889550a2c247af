/*
 * Works out in each update where an interface element should stand to follow this object, and
 * stores it for GetUIScreenPosition.
 */
#include "Game.Common/UI/UIAttacher3D.h"

#include "engine/core/runtime.h"
#include "engine/scene/object.h"
#include "engine/window/window.h"

namespace nightlatch {

void UIAttacher3D::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(anchor));
}

void UIAttacher3D::onUpdate()
{
    Vec2 place;
    float depth = 0;
    const bool isVisible = cameraHelper->CheckVisibilityOnScreen(object(), place, depth);
    _recentVisibility.set(isVisible);
    if (!isVisible) {
        const Vec2i screen = the<Window>().size();
        const Vec2 middle{float(screen.x) / 2, float(screen.y) / 2};
        // The direction points towards the middle, so subtracting it leads outwards: middle (960,
        // 540), direction (-1, 0) and distance 1200 give (2160, 540).
        place = middle - cameraHelper->GetDirectionFromCenterOfScreen(object().position()) * length(place - middle);
    }
    _lastUIScreenPosition = _pointerMonitor->ConvertScreenToUIPosition(place);
}

} // namespace nightlatch
