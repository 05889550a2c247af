/*
 * Keeps a nametag over its attacher, or at the edge of the screen when that is elsewhere.
 * SetAttacher shows the tag, and from then on Place runs in the Layout phase of each frame while
 * the tag is enabled. If the attacher is gone, Place gives the tag back to the manager.
 */
#include "XGUI/Nametags/XNametag.h"

#include "XGUI/Nametags/XNametagManager.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

using enum XNametagVisibility;

XNametag::XNametag()
{
    // Unless its template says otherwise, it is simply there or not.
    for (XAnimation* const animation : {&showAnimation, &hideAnimation})
        animation->presetCategory = "Uncategorized", animation->presetName = "Default";
}

void XNametag::describe(Description& d)
{
    XBaseView::describe(d);
    d.authored(NAMED(visibility, edge, showClampedArrow, clampedArrow, rotateClampedArrow));
}

void XNametag::onCreated()
{
    canvas = find<engine::Canvas>();
    if (!canvas)
        canvas = &object().add<engine::Canvas>();
    XBaseView::onCreated();
    object().setActive(false); // until it is shown
    rectTransform().setAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    rectTransform().setPivot({0.5f, 0.5f});
}

void XNametag::onEnabled()
{
    // The camera has moved then, and nothing is drawn yet.
    the<Frame>().on(Phase::Layout, _follow, [this] { Place(); });
    Place();
}

void XNametag::SetAttacher(IXAttacher3D* attacher)
{
    // Set before Show, since enabling the tag calls Place, which gives up a tag that has no
    // attacher.
    _attacher = attacher;
    if (!attacher) {
        Hide();
        return;
    }
    Show();
    Place();
}

void XNametag::Place()
{
    if (!_attacher) {
        // Clear reaches only tags that the manager has on record; Hide serves the others.
        the<XNametagManager>().Clear(*this); // what it stood over is destroyed
        Hide();
        return;
    }
    const RectTransform* const parent = object().parent()->find<RectTransform>();
    const Vec2 screen = parent->size(), half = rectTransform().size() / 2;
    // Where the middle of the tag may be, measured from the middle of the parent. A tag of 100 x
    // 40 on 1000 x 600 with edge.left 20 gets x from -430 to 450.
    const Rect area{half.x + edge.left - screen.x / 2, half.y + edge.bottom - screen.y / 2,
                    screen.x - 2 * half.x - edge.left - edge.right, screen.y - 2 * half.y - edge.top - edge.bottom};
    const Vec2 seen = _attacher->ScreenNormalized(), anchor = _attacher->Anchor();
    const Vec2 target{seen.x * screen.x / 2, seen.y * screen.y / 2}, toMiddle{anchor.x * half.x, anchor.y * half.y};

    Vec2 place = target - toMiddle;
    const bool fits = !_attacher->OffScreen() && area.contains(place);
    // The canvas is switched and not the object: disabling the object would end _follow, and Place
    // could never bring the tag back.
    canvas->setEnabled(visibility != (fits ? OnlyClamped : NotClamped));
    if (fits || visibility == Always || visibility == NotClamped)
        HideArrow();
    else {
        const Vec2 direction = normalized(target);
        ShowArrow(direction);
        // Goes outwards by half the diagonal of the area, then is cut to it. With an area of 880 x
        // 560 and direction (1, 0), about 521 is cut to the right limit.
        place = direction * (length(Vec2{area.width, area.height}) / 2) - toMiddle;
        place = {clamp(place.x, area.x, area.x + area.width), clamp(place.y, area.y, area.y + area.height)};
    }
    rectTransform().setAnchoredPosition(place);
}

void XNametag::ShowArrow(Vec2 direction)
{
    if (showClampedArrow && clampedArrow) {
        clampedArrow->alpha = 1;
        // The arrow is drawn pointing up, so (0, 1) gives 0 degrees and (1, 0) gives -90.
        if (rotateClampedArrow)
            clampedArrow->object().setLocalRotation(
                Quat::axisAngle(Vec3::forward, toDegrees(std::atan2(-direction.x, direction.y))));
    }
    _isClamped.set(true);
    _clampedDirection.set(direction);
}

// The clamped direction keeps its last value, so it means something only while IsClamped is true.
void XNametag::HideArrow()
{
    if (showClampedArrow && clampedArrow)
        clampedArrow->alpha = 0;
    _isClamped.set(false);
}

} // namespace nightlatch
