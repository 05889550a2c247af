/*
 * Turns fingers on the screen into values of a player's input elements, which all go through
 * setControl(). A button gives 1 or 0, the stick a pull no longer than 1, and the look area a
 * speed that lasts until its next update. Each sets its elements back to 0 when it is disabled, so
 * that nothing stays held.
 */
#include "engine/ui/touch_controls.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/ui/interface.h"

namespace engine {

namespace {

// A value for a player who isn't there yet is dropped, not kept for later.
void setControl(const std::string& player, int element, float value)
{
    if (element < 0)
        return;
    if (InputPlayer* const played = the<Actions>().player(player)) // none until the actions are loaded
        played->setControl(element, value);
}

} // namespace

// -------------------------------------------------------------------------------------------------------------- button

void TouchButton::describe(Description& d)
{
    Control::describe(d);
    d.authored("player, element, isTapped, isVisible", {player, element, isTapped, visible});
}

// The flag may have come from content without setVisible() having run, so hiding is made up for
// here.
void TouchButton::onEnabled()
{
    Control::onEnabled();
    if (!visible)
        setVisible(false);
}

// Forgets the finger too, so that lifting it later releases nothing a second time.
void TouchButton::onDisabled()
{
    finger = -1;
    setControl(player, element, 0);
    Control::onDisabled();
}

// A button without a group is visible already; only hiding has to add one.
void TouchButton::setVisible(bool isVisible)
{
    visible = isVisible;
    CanvasGroup* group = find<CanvasGroup>();
    if (!group && isVisible)
        return;
    if (!group)
        group = &object().add<CanvasGroup>();
    group->alpha = isVisible ? 1 : 0;
    group->blocksPointer = isVisible;
}

void TouchButton::onPointerDown(const Pointer& pointer)
{
    Control::onPointerDown(pointer);
    if (isTapped || finger >= 0)
        return;
    finger = pointer.id;
    press(pointer);
}

// No finger is held for a tapped button, so the release follows at once instead of in
// onPointerUp().
void TouchButton::onPointerClick(const Pointer& pointer)
{
    if (!isTapped)
        return;
    press(pointer);
    setControl(player, element, 0);
}

// The element is set before the event, so listeners run after the press has been passed on.
void TouchButton::press(const Pointer& pointer)
{
    if (!pointer.isPrimary() || !isInteractable())
        return;
    setControl(player, element, 1);
    pressed.raise();
}

void TouchButton::onPointerUp(const Pointer& pointer)
{
    Control::onPointerUp(pointer);
    if (pointer.id != finger)
        return;
    finger = -1;
    setControl(player, element, 0);
}

// --------------------------------------------------------------------------------------------------------------- stick

void TouchStick::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(player, elementX, elementY, knob));
}

void TouchStick::onStarted()
{
    if (knob)
        rest = knob->anchoredPosition();
    // Until then `rest` is not known, and set() must leave the knob where it is.
    isStarted = true;
}

// In units of half the shorter side: on an element of 200 by 160, a finger 40 right of the centre
// gives (0.5, 0). The lower bound of 1 keeps an element without size from dividing by zero.
Vec2 TouchStick::pullAt(Vec2 place) const
{
    const RectTransform* const area = find<RectTransform>();
    if (!area)
        return {};
    const Rect r = area->rect();
    return (area->toLocal(place) - r.center()) / std::max(1.f, std::min(r.width, r.height) / 2);
}

// Judged by where both came down, so a thumb that began inside and was pulled out keeps the stick.
bool TouchStick::prefers(const Pointer& newer, const Pointer& holder) const
{
    return length(pullAt(holder.pressedAt)) > 1 && length(pullAt(newer.pressedAt)) <= 1;
}

void TouchStick::pull(const Pointer& pointer)
{
    const Vec2 pulled = pullAt(pointer.position);
    // Beyond the edge only the direction counts: (3, 4) becomes (0.6, 0.8).
    if (pointer.isPrimary())
        set(length(pulled) > 1 ? normalized(pulled) : pulled);
}

void TouchStick::set(Vec2 pulled)
{
    setControl(player, elementX, pulled.x);
    setControl(player, elementY, pulled.y);
    const RectTransform* const area = find<RectTransform>();
    if (knob && area && isStarted)
        knob->setAnchoredPosition(rest + pulled * (std::min(area->size().x, area->size().y) / 2));
}

// ---------------------------------------------------------------------------------------------------------------- look

void TouchLook::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(player, elementX, elementY));
}

// Several drags between two updates add up. At 30 frames a second the divisor is 2, so 12 units
// moved give 6; its lower bound covers a frame that takes no time.
void TouchLook::onDrag(const Pointer& pointer)
{
    moved += Vec2{pointer.delta.x, -pointer.delta.y} / Interface::pixelsPerUnit();
    set(moved / std::max(the<Frame>().seconds() * 60, 1e-3f));
}

// Writes the zero once after a drag, then leaves the elements alone until the next one.
void TouchLook::onUpdate()
{
    if (moved == Vec2{})
        return;
    moved = {};
    set({});
}

void TouchLook::onDisabled()
{
    moved = {};
    set({});
}

void TouchLook::set(Vec2 speed)
{
    setControl(player, elementX, speed.x);
    setControl(player, elementY, speed.y);
}

} // namespace engine
