#pragma once

#include "engine/core/event.h"
#include "engine/tween/tween.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect_transform.h"

namespace engine {

/// Shows a part of something larger, which a finger pulls along and lets glide. What is outside of the viewport is
/// hidden by a Mask there.
class ScrollView final : public Component, public DragHandler, public ScrollHandler
{
public:
    enum class Movement : std::uint8_t {
        Elastic, // springs back when it is pulled beyond its end
        Clamped,
        Unrestricted,
    };

    Ref<RectTransform> content, viewport; // the viewport is the object's own rectangle if none is named
    bool isHorizontal = false, isVertical = true;
    Movement movement = Movement::Elastic;
    float wheelStep = 60; // units a notch
    Event<Vec2> changed;  // with the new position

    /// From (0, 0), the lower left end of the content, to (1, 1). Without room to scroll it is 0 or 1.
    Vec2 position() const;
    void setPosition(Vec2 position);

    /// So that the element stands in the middle, or as near as can be. Takes real time; without duration it is there at
    /// once.
    Tween scrollTo(const RectTransform& element, float seconds = 0.4f, std::function<void()> completed = {});
    void stop();

    /// A touch stops it, whatever it is on; one that only stops it presses nothing.
    bool catches(const Pointer& pointer) override;
    void onDragBegin(const Pointer& pointer) override;
    void onDrag(const Pointer& pointer) override;
    void onDragEnd(const Pointer& pointer) override;
    void onScroll(const Pointer& pointer) override;
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override { stop(); }
    void onLateUpdate() override;

private:
    RectTransform& frame() const;
    /// How far the content stands beyond where it may, along each axis.
    Vec2 excess(Vec2 moved = {}) const;
    Vec2 range() const; // how much longer the content is
    void moveBy(Vec2 step);
    void deselect() const;
    void measure();

    Vec2 speed; // units a second
    Vec2 fingerAt, contentAt, lastContentAt, lastPosition;
    bool isDragged = false;
    Tween running;
};

} // namespace engine
