#pragma once

#include "engine/core/values.h"
#include "engine/scene/object.h"

namespace engine {

/// A finger, or a button of the mouse, as the elements hear of it. Places are in pixels from the lower left.
struct Pointer
{
    std::int64_t id = -1; // of the finger; of the mouse, its button, or -1 while it only moves
    bool isTouch = false;
    Vec2 position, delta;
    Vec2 pressedAt;
    Vec2 scroll;            // in notches
    bool isDragNow = false; // with an `up` that comes because the finger drags something else from now on

    /// A finger or the left button.
    bool isPrimary() const { return isTouch || id == 0; }
};

// What an element wants to hear of. Each event goes to the nearest object, from the one that was hit upwards, that has
// a component for it, and there to all of those. For one finger the order is: enter, down, up, click, exit.

struct PointerDownHandler
{
    virtual ~PointerDownHandler() = default;
    virtual void onPointerDown(const Pointer&) = 0;
};
/// Also comes when a drag takes the finger over, and then no click follows.
struct PointerUpHandler
{
    virtual ~PointerUpHandler() = default;
    virtual void onPointerUp(const Pointer&) = 0;
};
/// Down and up on the same element.
struct PointerClickHandler
{
    virtual ~PointerClickHandler() = default;
    virtual void onPointerClick(const Pointer&) = 0;
};
/// Entering an element also enters all those above it.
struct PointerEnterHandler
{
    virtual ~PointerEnterHandler() = default;
    virtual void onPointerEnter(const Pointer&) = 0;
};
struct PointerExitHandler
{
    virtual ~PointerExitHandler() = default;
    virtual void onPointerExit(const Pointer&) = 0;
};
/// One finger at a time drags an element, if it does not drag at once; and one at a time holds what also hears of its
/// press, like a stick.
struct DragHandler
{
    virtual ~DragHandler() = default;
    /// A finger comes down on it or on something in it. True if it means only this one: what is in it hears of no
    /// press.
    virtual bool catches(const Pointer&) { return false; }
    virtual void onDragBegin(const Pointer&) {}
    virtual void onDrag(const Pointer&) = 0;
    virtual void onDragEnd(const Pointer&) {}
    /// Else, and on what can be tapped inside of it, the finger first has to move a little.
    virtual bool dragsAtOnce() const { return false; }
    /// Whether a finger that comes down on what another one holds is meant, and not that one.
    virtual bool prefers(const Pointer& /*newer*/, const Pointer& /*holder*/) const { return false; }
    /// Goes on with a thumb that held one of its class before, once that is gone.
    virtual bool takesOver() const { return false; }
};
struct ScrollHandler
{
    virtual ~ScrollHandler() = default;
    virtual void onScroll(const Pointer&) = 0;
};

/// The one that hears of it where this object was hit; none if none does.
template <class Handler>
Object* nearest(Object* object)
{
    for (; object; object = object->parent())
        for (const auto& component : object->components())
            if (component->isActiveAndEnabled() && Object::as(*component, idOf<Handler>()))
                return object;
    return nullptr;
}

// These go to the selected object only.

struct SelectHandler
{
    virtual ~SelectHandler() = default;
    virtual void onSelect() = 0;
};
struct DeselectHandler
{
    virtual ~DeselectHandler() = default;
    virtual void onDeselect() = 0;
};

} // namespace engine
