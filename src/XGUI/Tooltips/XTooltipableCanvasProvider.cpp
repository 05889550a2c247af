/*
 * Turns presses, releases and selection into a single shown state, and calls onHoverIn or
 * onHoverOut only when that state changes. A press shows at once; a release on the element selects
 * it, and the selection then keeps it shown after the finger has gone. Losing the selection or
 * being disabled hides it again.
 */
#include "XGUI/Tooltips/XTooltipableCanvasProvider.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

void XTooltipableCanvasProvider::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(onHoverIn, onHoverOut, requireConstantTooltipUpdate));
}

Rect XTooltipableCanvasProvider::GetScreenBounds() const
{
    // Corners 0 and 2 are opposite ones, so their difference is the size. The result counts from
    // the root canvas's position in unscaled units: at scale 2 an offset of 100 becomes 50.
    const auto corners = find<RectTransform>()->worldCorners();
    const engine::Canvas& root = object().findAbove<engine::Canvas>()->root();
    const Vec3 middle = root.object().position(), from = corners[0] - middle, to = corners[2] - middle;
    const float scale = root.scaleFactor();
    return {from.x / scale, from.y / scale, (to.x - from.x) / scale, (to.y - from.y) / scale};
}

void XTooltipableCanvasProvider::Show()
{
    if (std::exchange(_visible, true))
        return;
    _shownInFrame = the<Frame>().count();
    onHoverIn.invoke();
}

void XTooltipableCanvasProvider::Hide()
{
    if (std::exchange(_visible, false))
        onHoverOut.invoke();
}

void XTooltipableCanvasProvider::onPointerExit(const Pointer&)
{
    _isIn = false;
    if (!_isDown && !_selected)
        Hide();
}

void XTooltipableCanvasProvider::onPointerDown(const Pointer&)
{
    _isDown = true;
    // Has to be worked out before Show() sets _visible. Without it the release of the tap that
    // opened the tooltip would go on to Toggle() and close it.
    _downShown = !_visible || _shownInFrame == the<Frame>().count(); // a button beside it may have been told first
    Show();
}

void XTooltipableCanvasProvider::onPointerUp(const Pointer& pointer)
{
    _isDown = false;
    // Released outside or after a drag, the press was no tap, so only a selection may keep the
    // tooltip.
    if (!_isIn || pointer.isDragNow) {
        if (!_selected)
            Hide();
    } else if (the<Pointers>().selected() != &object())
        the<Pointers>().select(&object());
    else if (!_downShown)
        Toggle();
}

/// What it is told while it can't be seen is not for it.
void XTooltipableCanvasProvider::onDisabled()
{
    // Cleared before the deselection, so nothing is left over from a press when the element is
    // enabled again.
    _isIn = _isDown = _selected = false;
    if (the<Pointers>().selected() == &object())
        the<Pointers>().select(nullptr);
    Hide();
}

void XTooltipableCanvasProvider::onSelect()
{
    _selected = true;
    Show();
}

void XTooltipableCanvasProvider::onDeselect()
{
    _selected = false;
    Hide();
}

} // namespace nightlatch
