#pragma once

#include "engine/ui/anchors.h"
#include "engine/ui/ui_component.h"

#include <array>

namespace engine {

/// The rectangle of an element of the interface. It is tied to its parent's by its anchors, and moves the object by
/// that. Everything that follows from a change is up to date at once, but for layouts: see Interface::settle(). Units
/// are those of the canvas; x runs to the right, y up.
///
///     "RectTransform": { "anchors": "top right", "position": [-20, -20], "size": [120, 40] }
class RectTransform final : public UiComponent
{
public:
    RectTransform() : UiComponent(Role::Rectangle) {}

    Vec2 anchorMin() const { return anchors.min; }
    Vec2 anchorMax() const { return anchors.max; }
    /// Changes neither size delta nor anchored position.
    void setAnchors(Vec2 min, Vec2 max);
    /// The point of the rectangle that stands at the object's place: (0, 0) is the lower left corner, (1, 1) the upper
    /// right.
    Vec2 pivot() const { return pivotPoint; }
    void setPivot(Vec2 pivot);
    /// From the anchors to the pivot.
    Vec2 anchoredPosition() const;
    void setAnchoredPosition(Vec2 position);
    /// By how much it is larger than what is between its anchors; its size where they are one point.
    Vec2 sizeDelta() const { return delta; }
    void setSizeDelta(Vec2 sizeDelta);

    Vec2 size() const;
    void setSize(Vec2 size);
    void setWidth(float width) { setSize({width, size().y}); }
    void setHeight(float height) { setSize({size().x, height}); }

    /// Around the pivot, as those below see it.
    Rect rect() const;
    /// From the lower left with the clock. On a canvas, the world is the screen in pixels.
    std::array<Vec3, 4> worldCorners() const;
    Vec3 worldCenter() const;
    /// Whether a point of the screen is inside, in pixels.
    bool contains(Vec2 pixel) const;
    /// A point of the screen, in the coordinates of those below.
    Vec2 toLocal(Vec2 pixel) const;

    /// Puts it `offset` from the left (axis 0) or the top (axis 1) of its parent, as layouts do.
    void setSpan(int axis, float offset, float length);

    /// Brings it up to date after its fields were set from outside, or the object was moved.
    void place();

    void sumUp(Checksum& sum) const override;
    void describe(Description& d);

protected:
    void onCreated() override { place(); }
    void onParentChanged() override;

private:
    void moveTo(Vec2 local);
    void keepAnchored(); // over a change that place() follows

    Anchors anchors;
    Vec2 pivotPoint{-1, -1}; // until it is known: the middle of the anchors
    Vec2 anchored, delta{100, 100};

    bool isPlaced = false;
    Vec2 now;       // its size
    Vec2 reference; // where the anchors are, from the parent's pivot
    Vec2 applied;   // the object's place that followed from that
};

} // namespace engine
