#pragma once

#include "engine/ui/controls.h"

/// On-screen controls. They set the elements that content/input/actions.json calls "Control 0", "Control 1" and so on.
namespace engine {

/// Held like a key, or only tapped: then a finger that begins here may turn to what is around it.
class TouchButton final : public Control, public PointerClickHandler
{
public:
    std::string player = "MainPlayer";
    int element = -1; // none
    bool isTapped = false;
    Event<> pressed;

    /// Hidden, it takes no finger, but its object stays active.
    bool isVisible() const { return visible; }
    void setVisible(bool visible);

    void onPointerDown(const Pointer& pointer) override;
    void onPointerUp(const Pointer& pointer) override;
    void onPointerClick(const Pointer& pointer) override;
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    void press(const Pointer& pointer);
    bool visible = true;
    std::int64_t finger = -1; // that holds it; another one beside it changes nothing
};

/// Two axes from -1 to 1. The knob follows the finger as far as half the size of the element.
class TouchStick final : public Component, public PointerDownHandler, public PointerUpHandler, public DragHandler
{
public:
    std::string player = "MainPlayer";
    int elementX = 0, elementY = 1;
    Ref<RectTransform> knob;

    void onPointerDown(const Pointer& pointer) override { pull(pointer); }
    void onDrag(const Pointer& pointer) override { pull(pointer); }
    void onPointerUp(const Pointer&) override { set({}); }
    bool dragsAtOnce() const override { return true; }
    /// The ball of the thumb may lie beside it.
    bool prefers(const Pointer& newer, const Pointer& holder) const override;
    bool takesOver() const override { return true; } // a thumb goes on walking in the next scene
    void describe(Description& d);

protected:
    void onStarted() override;
    void onDisabled() override { set({}); }

private:
    Vec2 pullAt(Vec2 place) const; // longer than 1 beside it
    void pull(const Pointer& pointer);
    void set(Vec2 pulled);
    Vec2 rest; // where the knob is while nobody touches it
    bool isStarted = false;
};

/// An area to look around with. Its axes tell what the finger moved in a 60th of a second, in units of the canvas, as
/// they do for the mouse; down is positive.
class TouchLook final : public Component, public DragHandler
{
public:
    std::string player = "MainPlayer";
    int elementX = 2, elementY = 3;

    void onDrag(const Pointer& pointer) override;
    bool dragsAtOnce() const override { return true; }
    bool takesOver() const override { return true; }
    void describe(Description& d);

protected:
    void onUpdate() override;
    void onDisabled() override;

private:
    void set(Vec2 moved);
    Vec2 moved;
};

} // namespace engine
