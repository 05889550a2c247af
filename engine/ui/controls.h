#pragma once

#include "engine/scene/authored_event.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

namespace engine {

class Image;
class Text;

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

class Button final : public Control, public PointerClickHandler, public SubmitHandler
{
public:
    AuthoredEvent onClick;

    void onPointerClick(const Pointer& pointer) override;
    void onSubmit() override;
    void describe(Description& d);
};

class Toggle final : public Control, public PointerClickHandler, public SubmitHandler
{
public:
    AuthoredEventOf<bool> onChange;
    Ref<Object> mark; // shown while it is on

    bool isOn() const { return on; }
    void setOn(bool isOn);

    void onPointerClick(const Pointer& pointer) override;
    void onSubmit() override;
    void describe(Description& d);

protected:
    void onEnabled() override;

private:
    bool on = false;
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

/// One of several texts; a tap opens the list of them, another one elsewhere closes it.
class Dropdown final : public Control,
                       public PointerClickHandler,
                       public SelectHandler,
                       public DeselectHandler,
                       public CancelHandler
{
public:
    std::vector<std::string> options;
    Ref<Text> label;   // shows the one that is chosen
    Ref<Object> list;  // hidden while it is closed
    Ref<Object> item;  // in the list; copied for each option, with a button and a text
    AuthoredEventOf<int> onChange;

    /// The number of the chosen option; -1 for none.
    int value() const { return chosen; }
    void setValue(int value);
    void setOptions(std::vector<std::string> options);
    bool isOpen() const { return list && list->isActive(); }
    void open();
    void close();

    void onPointerClick(const Pointer& pointer) override;
    void onSelect() override {}
    void onDeselect() override { close(); }
    void onCancel() override { close(); }
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    void show();
    int chosen = -1;
    std::vector<Ref<Object>> items;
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
