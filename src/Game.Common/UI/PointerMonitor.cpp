/*
 * Converts between screen pixels, counted from the bottom left, and interface units, counted from
 * the top left. Window size and scale are read at each call, so a resize needs no notice.
 */
#include "Game.Common/UI/PointerMonitor.h"

#include "Architecture/States/Binding.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/ui/interface.h"

namespace nightlatch {

namespace {

Vec2 ScreenSize()
{
    const Vec2i size = the<Window>().size();
    return {float(size.x), float(size.y)};
}

/// Units of the interface for one pixel.
float PanelScale()
{
    return 1 / Interface::pixelsPerUnit();
}

} // namespace

void PointerMonitor::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
}

Vec2 PointerMonitor::PointerScreenPosition() const
{
    return the<Input>().pointerPosition();
}

Vec2 PointerMonitor::UIResolution() const
{
    return ScreenSize() * PanelScale();
}

Vec2 PointerMonitor::ConvertScreenToUIPosition(Vec2 position) const
{
    // With a screen 1080 high and 2 pixels per unit, (200, 980) becomes (100, 50).
    return Vec2{position.x, ScreenSize().y - position.y} * PanelScale();
}

Vec2 PointerMonitor::ConvertUIToScreenPosition(Vec2 position) const
{
    // The exact reverse: y is scaled to pixels first and flipped afterwards.
    return {position.x / PanelScale(), ScreenSize().y - position.y / PanelScale()};
}

} // namespace nightlatch
