/*
 * Turns pointer events into the state, look and value of controls. Changes of state end in
 * showState(), which tints the background according to the control's own switch, the groups above
 * and the press. A slider also sends pointer positions through take() to setValue(), which limits
 * the value, moves the fill and handle, and then raises onChange.
 */
#include "engine/ui/controls.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/ui/image.h"
#include "engine/ui/pointers.h"

namespace engine {

// ------------------------------------------------------------------------------------------------------------- control

void Control::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(background, interactable));
    d.runtime(NAMED(isPressed));
    d.operation<&Control::setInteractable>();
}

void Control::setInteractable(bool allowed)
{
    if (interactable == allowed)
        return;
    interactable = allowed;
    // A control that can't be used must not stay selected.
    if (!allowed && the<Pointers>().selected() == &object())
        the<Pointers>().select(nullptr);
    showState(0.1f);
}

void Control::onPointerDown(const Pointer& pointer)
{
    isPressed = pointer.isPrimary() && isInteractable();
    showState(0.1f);
}

void Control::onPointerUp(const Pointer&)
{
    isPressed = false;
    showState(0.1f);
}

void Control::showState(float seconds)
{
    // Looked up when first needed and then kept; while none is found, each later call tries again.
    if (!background)
        background = find<Graphic>();
    if (!background)
        return;
    constexpr Color normal{1, 1, 1, 1}, dark{0.8f, 0.8f, 0.8f, 1}, pale{0.8f, 0.8f, 0.8f, 0.5f};
    background->fadeTint(!isInteractable() ? pale : isPressed ? dark : normal, seconds);
}

// -------------------------------------------------------------------------------------------------------------- slider

void Slider::describe(Description& d)
{
    Control::describe(d);
    // Spelled out so that `current` goes by the name "value"; names and fields have to stay in the
    // same order.
    d.authored("minValue, maxValue, isWhole, value, fill, handle, onChange",
               {minValue, maxValue, isWhole, current, fill, handle, onChange});
    d.operation<&Slider::setValue>();
}

void Slider::onEnabled()
{
    Control::onEnabled();
    // Brings fill and handle in line with the stored value without raising onChange.
    show();
}

void Slider::setValue(float value)
{
    // Rounding comes first, so the range has the last word: 2.6 in a range from 0 to 2 becomes 3,
    // then 2. If maxValue is below minValue, the result is minValue.
    value = clamp(isWhole ? std::nearbyint(value) : value, minValue, std::max(minValue, maxValue));
    // Dragging within the same whole step ends here, so onChange is raised once per step.
    if (current == value)
        return;
    current = value;
    show();
    onChange.invoke(value);
}

void Slider::show()
{
    if (fill)
        fill->fillAmount = share();
    if (handle) {
        // Both x anchors sit at the share, so 0.25 holds the handle at a quarter of its parent's
        // width; its height settings are kept.
        handle->setAnchors({share(), handle->anchorMin().y}, {share(), handle->anchorMax().y});
        handle->setAnchoredPosition({0, handle->anchoredPosition().y});
    }
}

void Slider::take(const Pointer& pointer)
{
    RectTransform* const bar = find<RectTransform>();
    if (!bar || !pointer.isPrimary() || !isInteractable())
        return;
    const Rect r = bar->rect();
    // On a bar from x = -100 with a width of 200, a touch at 50 is a share of 0.75, or 7.5 between
    // 0 and 10. Beyond the ends the share stays at 0 or 1.
    if (r.width > 0)
        setValue(lerp(minValue, maxValue, clamp((bar->toLocal(pointer.position).x - r.x) / r.width, 0.f, 1.f)));
}

void Slider::onPointerDown(const Pointer& pointer)
{
    // The value is set before the press is noted: if onChange switches the control off, it doesn't
    // count as pressed.
    take(pointer);
    Control::onPointerDown(pointer);
}

void Slider::onDrag(const Pointer& pointer)
{
    take(pointer);
}

} // namespace engine
