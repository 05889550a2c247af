#pragma once

#include "engine/scene/authored_event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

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
