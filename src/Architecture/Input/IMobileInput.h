#pragma once

#include "Utils/Engine.h"
#include "engine/core/event.h"
#include "engine/input/input.h"

namespace nightlatch {

/// Fingers on the world, for cameras, maps and clicks on things: down, held, dragged, up, two of them turning or
/// spreading. Without a touch screen, the mouse, its wheel and two keys stand in for them.
///
/// Positions are in pixels from the bottom left. The pointer's id is the finger's number, and 0 for the mouse.
class IMobileInput
{
public:
    virtual ~IMobileInput() = default;

    Event<Vec2 /*pointerPosition*/, int /*pointerID*/> PointerDown, PointerUp, PointerHeld;
    Event<Vec2 /*previousPosition*/, Vec2 /*currentPosition*/, int /*pointerID*/> PointerDrag;
    /// Degrees, counter-clockwise; and whether the gesture began over the user interface.
    Event<float /*angleDelta*/, bool /*beginWithOverUI*/> RotateGesture;
    /// Pixels by which the fingers have moved apart.
    Event<float /*distanceDelta*/, bool /*beginWithOverUI*/> ZoomGesture;

    virtual const std::vector<engine::Touch>& Touch() const = 0;

    /// Whether the pointer means the user interface, or something else that has registered a test, and not the world.
    virtual bool IsOverUI() const = 0;
    /// The test ends with its owner.
    virtual void RegisterOverUI(const Owner& owner, std::function<bool()> test) = 0;

    // Of the first finger.
    virtual Vec2 GetPosition() const = 0;
    virtual bool IsDown() const = 0;
    virtual bool GetDown() const = 0;
    virtual bool GetUp() const = 0; // also while nobody touches the screen

    /// How far the finger moves in one physics step, at its present pace.
    virtual Vec2 FixedTouchDelta(const engine::Touch& touch) const = 0;
    /// For looking around with one finger.
    virtual float ViewX() const = 0;
    virtual float ViewY() const = 0;
};

} // namespace nightlatch
