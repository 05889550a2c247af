#pragma once

#include "Utils/Engine.h"
#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "engine/ui/pointer.h"

namespace nightlatch {

/// A dial that is turned by drawing circles around its middle, or with the keys that go left and right. It tells of its
/// movement at most once a frame. It follows the finger that turns it, and not one that only rests there.
class CircleTouchRotator final : public Component,
                                 public PointerDownHandler,
                                 public PointerUpHandler,
                                 public DragHandler
{
public:
    /// By how many degrees it was turned with the clock.
    Event<float> OnAngleUpdate;
    /// The finger has left it. Its last movement is reported after this.
    Event<> OnRelease;

    /// Degrees against the clock, beyond 360 after more than one turn.
    float Angle() const { return angle; }
    /// Nobody is told.
    void SetAngle(float degrees);

    void onPointerDown(const Pointer& pointer) override;
    void onPointerUp(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override { Turn(pointer.position); }
    bool dragsAtOnce() const override { return true; }
    bool prefers(const Pointer&, const Pointer&) const override { return !isTurned; }
    void describe(Description& d) { Component::describe(d); }

protected:
    void onUpdate() override;

private:
    void Turn(Vec2 pointer);
    void TurnWithKeys();
    Vec2 FromCenter(Vec2 pointer) const;
    void Show();

    Vec2 beginPos; // of the finger, from the middle
    float angle = 0, anglePrev = 0;
    float pressedAt = 0;   // the angle
    bool isTurned = false; // since the finger came down
    bool change = false, isTurnedWithKeys = false;
};

} // namespace nightlatch
