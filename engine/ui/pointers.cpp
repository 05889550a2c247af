/*
 * Turns raw pointer events into calls on the handler components of the interface, and keeps what
 * has to last between events: what each finger or the mouse is over, what a press holds, and which
 * object is selected. takePointer() runs an event through handle(), which splits it into down,
 * move, up and scroll, and then answers whether the interface claims it. A callback in the frame's
 * input phase does the rest, since waiting taps, controls that come back and things that change
 * under a resting mouse need no event. A press starts in down(), may be given to another control
 * by hold(), and ends in up().
 */
#include "engine/ui/pointers.h"

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/ui/interface.h"
#include "engine/window/window.h"

#include <functional>

namespace engine {

namespace {

// Compared with the straight distance from where the press began, not with the path: at 2 pixels a
// unit, 30 pixels make 15 units and pass it, 16 pixels make 8 and do not.
constexpr float dragDistance = 10; // in units of the canvas

/// Calls all components of the object that handle the event; false if there is none.
template <class Handler, class... Args>
bool send(Object* object, void (Handler::*event)(Args...), std::type_identity_t<Args>... args)
{
    if (!object || !object->isActiveInHierarchy())
        return false;
    // Targets are gathered before the first call, since a handler may add, remove or destroy
    // components. The Ref is tested again before its call, so one that an earlier handler
    // destroyed is passed over.
    struct Target
    {
        Ref<Component> component;
        Handler* handler;
    };
    std::vector<Target> targets;
    for (const auto& component : object->components())
        if (component->isActiveAndEnabled())
            if (void* handler = Object::as(*component, idOf<Handler>()))
                targets.push_back({component.get(), static_cast<Handler*>(handler)});
    for (const Target& target : targets)
        if (target.component)
            try {
                (target.handler->*event)(args...);
            } catch (...) {
                // The component may be gone by the time it has thrown, hence the second test and
                // the spare name. The exception ends here, so the remaining targets still hear of
                // the event.
                logException(target.component ? target.component->object().name : "interface");
            }
    return !targets.empty();
}

/// The object's component that wants its drags so; none if none does.
template <class Wish>
const Component* wanting(const Object& object, Wish wish)
{
    for (const auto& component : object.components())
        if (const void* handler = Object::as(*component, idOf<DragHandler>()))
            if (std::invoke(wish, *static_cast<const DragHandler*>(handler)))
                return component.get();
    return nullptr;
}

/// The class of the control on it that goes on with a thumb; none where there is no such control.
const Class* steadyControl(const Object* object)
{
    const Component* const control = object ? wanting(*object, &DragHandler::takesOver) : nullptr;
    return control ? &control->type() : nullptr;
}

bool isCaught(Object& object, const Pointer& pointer)
{
    bool isCaught = false;
    // The call stands left of the ||, so each enabled handler is asked even after one has said
    // yes.
    for (const auto& component : object.components())
        if (void* handler = component->isActiveAndEnabled() ? Object::as(*component, idOf<DragHandler>()) : nullptr)
            isCaught = static_cast<DragHandler*>(handler)->catches(pointer) || isCaught;
    return isCaught;
}

} // namespace

Pointers::Pointers()
{
    the<Input>().interface = this;
    // What is under a resting mouse may change.
    the<Frame>().on(Phase::Input, *this, [this] {
        // These loops go by index because handlers called from here may add entries; `last` is
        // copied because the vector may then move its contents.
        for (std::size_t i = 0; i < hovers.size(); ++i) {
            const Pointer last = hovers[i].last;
            hover(last, the<Interface>().hit(last.position));
        }
        // A press with `early` set has sent no down yet. While the finger stays on the same thing,
        // begin() is tried again each frame and decides anew whether to press it or to let it
        // wait.
        for (std::size_t i = 0; i < presses.size(); ++i) {
            takeOver(*presses[i]);
            if (Press& press = *presses[i];
                press.early && !press.isDragging && tappedOn(press.early.get()) == tappedOn(meantBy(press.last)))
                begin(press, press.early.get());
        }
        taps.watch();
    });
}

bool Pointers::isOverInterface(std::int64_t finger) const
{
    for (const Hover& hover : hovers)
        if (hover.finger == finger)
            return hover.isOver;
    return false;
}

bool Pointers::takePointer(const PointerEvent& event)
{
    // Handled first, so that the answer below reflects the state after this event.
    handle(event);
    // One that was pressed on the interface belongs to it until it is let go.
    const auto isHeld = [&](const auto& press) {
        return press->beganHere && press->last.isTouch == event.isTouch &&
               (!event.isTouch || press->last.id == event.id);
    };
    return isOverInterface(event.isTouch ? event.id : -1) || std::any_of(presses.begin(), presses.end(), isHeld);
}

bool Pointers::covers(Vec2 position) const
{
    return the<Interface>().hit(position) != nullptr;
}

void Pointers::handle(const PointerEvent& event)
{
    // The event's own place stands in for pressedAt, which is right for a down. up() puts the
    // stored one back, and move() works on the copy kept in the press.
    Pointer pointer{event.id, event.isTouch, event.position, event.delta, event.position, {}};
    switch (event.kind) {
    case PointerEvent::Down:
        down(pointer);
        break;
    case PointerEvent::Up:
    case PointerEvent::Cancel:
        up(pointer, event.kind == PointerEvent::Cancel);
        break;
    case PointerEvent::Scroll:
        pointer.scroll = event.delta;
        pointer.delta = {};
        send(nearest<ScrollHandler>(the<Interface>().hit(pointer.position)), &ScrollHandler::onScroll, pointer);
        break;
    case PointerEvent::Move:
        hover(pointer, the<Interface>().hit(pointer.position));
        for (std::size_t i = 0; i < presses.size(); ++i) {
            Press& press = *presses[i];
            // A finger moves its own press, but one move of the mouse goes to the presses of all
            // its buttons.
            if (press.last.isTouch != pointer.isTouch || (pointer.isTouch && press.last.id != pointer.id))
                continue;
            press.last.position = pointer.position;
            press.last.delta = pointer.delta;
            move(press);
        }
        break;
    }
}

// --------------------------------------------------------------------------------------------------------------- hover

Pointers::Hover& Pointers::hoverOf(const Pointer& pointer)
{
    // The buttons of the mouse share one entry, so pressing one does not enter an element a second
    // time.
    const std::int64_t finger = pointer.isTouch ? pointer.id : -1;
    for (Hover& hover : hovers)
        if (hover.isTouch == pointer.isTouch && hover.finger == finger)
            return hover;
    return hovers.emplace_back(Hover{pointer.isTouch, finger, pointer, {}, false});
}

void Pointers::hover(const Pointer& pointer, Object* hit)
{
    Hover& known = hoverOf(pointer);
    known.last = pointer;
    known.last.delta = {};
    known.isOver = hit != nullptr;
    std::vector<Ref<Object>> now;
    for (Object* object = hit; object; object = object->parent())
        now.emplace_back(object);
    std::vector<Ref<Object>> before = std::move(known.entered);
    // Stored before events go out: a handler may come back here and grow `hovers`, so `known` must
    // not be used after the first send().
    known.entered = now;
    // What both have in common is at the end.
    while (!before.empty() && !now.empty() && before.back() == now.back()) {
        before.pop_back();
        now.pop_back();
    }
    // Going from a button to a label in the same panel, the lists are button, panel, root and
    // label, panel, root. The common end is gone by now, so the button hears exit, the label hears
    // enter and the panel nothing. Exits run from the inside out, enters from the outside in.
    for (const Ref<Object>& left : before)
        send(left.get(), &PointerExitHandler::onPointerExit, pointer);
    for (std::size_t i = now.size(); i-- > 0;)
        send(now[i].get(), &PointerEnterHandler::onPointerEnter, pointer);
}

void Pointers::leave(const Pointer& pointer)
{
    hover(pointer, nullptr);
    std::erase_if(hovers, [&](const Hover& hover) { return hover.isTouch && hover.finger == pointer.id; });
}

// --------------------------------------------------------------------------------------------------------------- press

void Pointers::down(const Pointer& pointer)
{
    Object* const hit = meantBy(pointer);
    hover(pointer, hit);
    // Compared by the nearest object with a SelectHandler, so a press on something inside the
    // selected object keeps the selection.
    if (pointer.isPrimary() && chosen && nearest<SelectHandler>(hit) != chosen.get())
        select(nullptr);

    const Ref<Object> drag = nearest<DragHandler>(hit);
    Object* const meant = drag && isCaught(*drag, pointer) ? drag.get() : hit;
    // A repeated down without an up replaces the old press; otherwise up() would find the stale
    // one first.
    std::erase_if(presses, [&](const auto& press) {
        return press->last.isTouch == pointer.isTouch && press->last.id == pointer.id;
    });
    Press& press = *presses.emplace_back(
        std::make_unique<Press>(Press{pointer, {}, {}, drag, hit != nullptr, false, !taps.isSecondHalf(pointer, hit)}));
    press.downAt = the<Frame>().realTime();
    begin(press, meant);
    press.mayClick = press.mayClick || press.early; // held until it takes a tap, a second half counts, too
}

void Pointers::begin(Press& press, Object* meant)
{
    press.early = {};
    if (Object* const tapped = tappedOn(meant); press.last.isPrimary() && TapOnPurpose::readyAt(tapped)) {
        // This press is in the list as well, but its own `clicked` is still empty here, so it does
        // not count itself.
        const auto isOnIt = [&](const auto& other) { return other->last.isPrimary() && other->clicked == tapped; };
        if (std::any_of(presses.begin(), presses.end(), isOnIt)) { // two fingers don't buy it twice
            press.mayClick = false;
            return;
        }
        if (!taps.isMeant(press.last, press.downAt, *tapped)) {
            press.early = meant;
            return;
        }
    }
    // Down, click and up may end up on three different objects, as each is looked for on its own
    // from `meant` upwards. Without an up handler the clicked object stands in, so that move() and
    // getsHold() can still compare it with the dragged one.
    const Ref<Object> down = nearest<PointerDownHandler>(meant);
    press.clicked = nearest<PointerClickHandler>(meant);
    press.pressed = nearest<PointerUpHandler>(meant);
    if (!press.pressed)
        press.pressed = press.clicked;
    if (getsHold(press))
        send(down.get(), &PointerDownHandler::onPointerDown, press.last);
}

void Pointers::move(Press& press)
{
    const Pointer pointer = press.last;
    const float way = length(pointer.position - pointer.pressedAt) / Interface::pixelsPerUnit();
    // Moving alone costs a finger its click, but not the mouse, which may wander and return until
    // a drag takes over.
    if (pointer.isTouch && way > Taps::slackOn(press.early ? press.early.get() : press.clicked.get()))
        press.mayClick = false;
    if (press.mayWait && way >= Taps::slipDistance)
        endWait(press);
    if (!press.dragged)
        return;
    if (!press.isDragging) {
        const bool mayBeTap = // on what lies inside
            press.early || nearest<DragHandler>(press.clicked.get()) == press.dragged.get();
        const bool takesMany = wanting(*press.dragged, &DragHandler::dragsAtOnce);
        const bool isAtOnce = !mayBeTap && takesMany;
        const float slack = mayBeTap && pointer.isTouch ? Taps::slipDistance : dragDistance;
        if (!isAtOnce && way < slack)
            return;
        // `dragged` is kept, so this finger can still begin its drag on a later move, once the
        // other one has let go.
        if (!takesMany && isDragged(*press.dragged)) {
            press.mayClick = false;
            return;
        }
        // Must come before isDragging is set, or letGo() would send the end of a drag that has not
        // begun. An object that is both pressed and dragged stays pressed and hears its up when
        // the finger lifts.
        if (!(press.pressed == press.dragged)) {
            press.mayClick = false;
            letGo(press);
        }
        press.isDragging = true;
        send(press.dragged.get(), &DragHandler::onDragBegin, pointer);
    }
    send(press.dragged.get(), &DragHandler::onDrag, pointer);
}

bool Pointers::isDragged(const Object& object) const
{
    return std::any_of(presses.begin(), presses.end(),
                       [&](const auto& press) { return press->isDragging && press->dragged == &object; });
}

// ------------------------------------------------------------------------------------------------- thumbs on the glass

/// What was pressed or dragged hears that the finger does something else from now on.
void Pointers::letGo(Press& press)
{
    // Emptied before the call, so that the same press can't send a second up to it later.
    const Ref<Object> pressed = std::exchange(press.pressed, {});
    Pointer up = press.last;
    up.isDragNow = true;
    send(pressed.get(), &PointerUpHandler::onPointerUp, up);
    if (std::exchange(press.isDragging, false))
        send(press.dragged.get(), &DragHandler::onDragEnd, press.last);
}

/// What is held and pulled follows one finger. Another one means nothing there until either lifts.
bool Pointers::getsHold(Press& press)
{
    press.steady = steadyControl(press.dragged.get());
    if (!press.dragged || !(press.pressed == press.dragged))
        return true;
    press.mayWait = press.mayWait && !press.steady; // it has found its stick
    const auto isPreferred = [&control = *press.dragged](const Press& newer, const Press& holder) {
        return wanting(control, [&](const DragHandler& handler) { return handler.prefers(newer.last, holder.last); });
    };
    for (const auto& other : presses)
        if (other.get() != &press && other->pressed == press.dragged && other->dragged == press.dragged) {
            const bool isMeant = isPreferred(press, *other);
            Press& idle = isMeant ? *other : press;
            // With neither preferred, the idle press keeps `steady`, so takeOver() tries again
            // each frame and gets the control once the holder lifts. Until then its moves and its
            // up reach nothing.
            if (isMeant || isPreferred(*other, press)) // what lies beside it never goes on with it
                idle.steady = nullptr;
            idle.pressed = idle.clicked = idle.dragged = {};
            idle.mayWait = false;
            return isMeant;
        }
    return true;
}

void Pointers::hold(Press& press, Object& control)
{
    // The old targets have to hear of the end before the fields are overwritten. With `clicked`
    // empty and mayClick false, no click can follow from this press.
    letGo(press);
    press.dragged = &control;
    press.pressed = nearest<PointerUpHandler>(&control);
    press.clicked = press.early = {};
    press.mayClick = false;
    if (getsHold(press))
        send(&control, &PointerDownHandler::onPointerDown, press.last);
}

/// A thumb goes on with what it held, once that is back or the next scene has the same.
void Pointers::takeOver(Press& press)
{
    if (!press.steady || (press.dragged && press.dragged->isActiveInHierarchy()))
        return;
    letGo(press);
    press.clicked = press.dragged = {};
    // Looked up where the thumb came down, not where it is now, because it may have been pulled
    // far off the control. `steady` is not null here, so equal classes also mean that `next`
    // exists.
    Object* const next = nearest<DragHandler>(the<Interface>().hit(press.last.pressedAt));
    if (steadyControl(next) == press.steady)
        hold(press, *next);
}

/// One that has waited where a stick has come by now, or what one looks around with, holds it from its first move on.
/// On what can't be dragged, such as a loading screen, it waits on though it moves already.
void Pointers::endWait(Press& press)
{
    press.mayWait = !press.dragged;
    Object* const next = nearest<DragHandler>(the<Interface>().hit(press.last.pressedAt));
    if (steadyControl(next) && !(press.dragged == next))
        hold(press, *next);
}

void Pointers::up(const Pointer& pointer, bool isCancelled)
{
    const auto found = std::find_if(presses.begin(), presses.end(), [&](const auto& press) {
        return press->last.isTouch == pointer.isTouch && press->last.id == pointer.id;
    });
    if (found != presses.end()) {
        // Taken out of the list before handlers run, so that they no longer find this press as a
        // holder, while it stays alive to the end of the block.
        const std::unique_ptr<Press> press = std::move(*found);
        presses.erase(found);
        Pointer last = pointer;
        last.pressedAt = press->last.pressedAt;
        // Found before the up is sent, since its handler may change what lies there.
        const Ref<Object> under = nearest<PointerClickHandler>(meantBy(pointer));
        if (pointer.isPrimary() && (press->mayClick || (press->early && !press->isDragging)))
            taps.remember(pointer, press->early ? tappedOn(press->early.get()) : press->clicked.get(),
                          bool(press->early));
        send(press->pressed.get(), &PointerUpHandler::onPointerUp, last);
        // Both may be empty and so compare equal, hence the test of `clicked`, which the up
        // handler may also have destroyed.
        if (press->mayClick && !isCancelled && press->clicked && under == press->clicked)
            send(press->clicked.get(), &PointerClickHandler::onPointerClick, last);
        if (press->isDragging)
            send(press->dragged.get(), &DragHandler::onDragEnd, last);
    }
    if (pointer.isTouch)
        leave(pointer);
}

// ----------------------------------------------------------------------------------------------------------- selection

void Pointers::select(Object* object)
{
    // A handler that calls select() while the selection is changing is ignored. `chosen` is
    // already the new object when the old one hears of it.
    if (selecting || chosen == object)
        return;
    selecting = true;
    const Ref<Object> before = std::exchange(chosen, Ref<Object>(object));
    send(before.get(), &DeselectHandler::onDeselect);
    send(object, &SelectHandler::onSelect);
    selecting = false;
}

} // namespace engine
