#pragma once

#include "engine/scene/authored_event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

#include <optional>

namespace engine {

class Image;

/// What can be used or not: by its own switch, and by those of the canvas groups above.
class Control : public Component, public CanvasGroupListener, public PointerDownHandler, public PointerUpHandler
{
public:
    /// Darkens a little when it is pressed, and pales when it can't be used; its own image if none is named.
    Ref<Graphic> background;

    bool isInteractable() const { return isActiveAndEnabled() && isAllowed(); }
    void setInteractable(bool interactable);

    void onPointerDown(const Pointer& pointer) override;
    void onPointerUp(const Pointer& pointer) override;
    void onCanvasGroupChanged() override { showState(0.1f); }
    void describe(Description& d);

protected:
    void onEnabled() override { showState(0); }
    void onDisabled() override { isPressed = false; }

    /// Looks as its state says; 0 is at once.
    virtual void showState(float seconds);
    bool isAllowed() const { return interactable && groupsAllowInteraction(object()); }
    bool isPressed = false;

private:
    bool interactable = true;
};

/// Beside a control whose tap costs something, or on a window that comes unasked. It takes a tap once it has been in
/// sight for a while; half a second where the player has just tapped something else, and up to a second longer from
/// whoever taps on faster than that. One that is still held then counts.
///
/// A window that comes unasked is not answered by a thumb that still looks around: it takes none that came down half a
/// second too early, and for a second none that slips.
class TapOnPurpose final : public Component
{
public:
    float seconds = 0.3f;      // in sight
    bool comesUnasked = false; // a window: a second in sight, whatever stands above
    bool isRepeated = false;   // one after another is meant: selling, though the next thing comes under the same finger

    /// Whoever taps on sooner than after the first has not looked, and waits longer by the second.
    static constexpr double restSeconds = 0.5, hastySeconds = 1;

    /// When the control has been in sight long enough, and what it lies on; none where every tap counts.
    static std::optional<double> readyAt(const Object* control);
    /// When the window that came unasked with it takes taps; none if it is in no such one.
    static std::optional<double> answeredFrom(const Object* control);
    void describe(Description& d);

protected:
    void onEnabled() override;

private:
    double takesFrom() const;
    double shownAt = 0;
};

/// A value that is set by pulling a handle along a bar. It takes the width of its object.
class Slider final : public Control, public DragHandler
{
public:
    float minValue = 0, maxValue = 1;
    bool isWhole = false; // whole numbers only
    Ref<Image> fill;      // shows the value by its fill amount
    Ref<RectTransform> handle;
    AuthoredEventOf<float> onChange;

    float value() const { return current; }
    void setValue(float value);
    /// From 0 to 1.
    float share() const { return maxValue > minValue ? (current - minValue) / (maxValue - minValue) : 0; }

    void onPointerDown(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override;
    bool dragsAtOnce() const override { return true; }
    void describe(Description& d);

protected:
    void onEnabled() override;

private:
    void take(const Pointer& pointer);
    void show();
    float current = 0;
};

/// Lets code hear what happens to an element without a component of its own. It takes all these events from those
/// above.
class PointerTrigger final : public Component,
                             public PointerDownHandler,
                             public PointerUpHandler,
                             public PointerClickHandler,
                             public PointerEnterHandler,
                             public PointerExitHandler,
                             public DragHandler
{
public:
    Event<const Pointer&> down, up, click, enter, exit, dragBegin, drag, dragEnd;

    void onPointerDown(const Pointer& pointer) override { down.raise(pointer); }
    void onPointerUp(const Pointer& pointer) override { up.raise(pointer); }
    void onPointerClick(const Pointer& pointer) override { click.raise(pointer); }
    void onPointerEnter(const Pointer& pointer) override { enter.raise(pointer); }
    void onPointerExit(const Pointer& pointer) override { exit.raise(pointer); }
    void onDragBegin(const Pointer& pointer) override { dragBegin.raise(pointer); }
    void onDrag(const Pointer& pointer) override { drag.raise(pointer); }
    void onDragEnd(const Pointer& pointer) override { dragEnd.raise(pointer); }
    void describe(Description& d) { Component::describe(d); }
};

} // namespace engine
