/*
 * Turns the window's events into a state that changes once a frame. The callbacks only fill
 * queues; update() ends what held for one frame, pumps the window and then works through the
 * queues. A handler that returns false leaves its event for the next frame, so that a press and
 * its release are seen in two frames. Pointer events become fingers if isMobile is set and mouse
 * input otherwise, while scrolling is mouse input in both cases. The interface can take them
 * before the world does.
 */
#include "engine/input/input.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <algorithm>

namespace engine {

namespace {

constexpr std::int64_t mouseAsFinger = -1;

// The mouse is one pointer whatever the id, which tells its button: a move made after a press that
// has to wait waits too.
bool isSamePointer(const PointerEvent& a, const PointerEvent& b)
{
    return a.isTouch == b.isTouch && (!a.isTouch || a.id == b.id);
}

} // namespace

Input::Input()
{
    Window& window = the<Window>();
    window.pointer.connect(*this, [this](const PointerEvent& event) { post(event); });
    window.key.connect(*this, [this](const KeyEvent& event) {
        if (!event.isRepeat)
            keyEvents.push_back(event);
    });
    the<Frame>().on(Phase::Input, *this, [this] { update(); });
}

// False means that the event has to wait. Down and up in one frame: the first sets held and
// changed, the second finds changed set and is refused, so wentDown() holds in this frame and
// wentUp() in the next. The callers keep the number between 0 and 255.
bool Input::Buttons::change(int button, bool isDown)
{
    if (held[button] == isDown)
        return true;
    if (changed[button])
        return false;
    held[button] = isDown;
    changed[button] = true;
    return true;
}

void Input::update()
{
    mouse.changed.reset();
    keys.changed.reset();
    moved = scrolled = {};
    std::erase_if(fingers, [](const Touch& touch) { return touch.phase >= Touch::Phase::Ended; });
    for (Touch& touch : fingers) {
        touch.phase = Touch::Phase::Stationary;
        touch.delta = {};
        touch.seconds = the<Frame>().realSeconds();
    }

    the<Window>().pump();
    applyLock(); // whoever needed the mouse may have ended

    // What has to wait for the next frame stays in the queue, and so does all that the same pointer did after it.
    laterPointers.clear();
    for (std::size_t i = 0; i < pointerEvents.size(); ++i) {
        // A copy, found by index: the interface is called from here, and a post() from there may
        // move the vector's elements.
        const PointerEvent event = pointerEvents[i];
        const bool mustWait = std::any_of(laterPointers.begin(), laterPointers.end(),
                                          [&](const PointerEvent& later) { return isSamePointer(later, event); });
        if (mustWait || !handle(event))
            laterPointers.push_back(event);
    }
    pointerEvents.swap(laterPointers);

    laterKeys.clear();
    for (const KeyEvent& event : keyEvents)
        if (!handle(event))
            laterKeys.push_back(event);
    keyEvents.swap(laterKeys);

    if (isMobile) {
        const Touch* first = fingers.empty() ? nullptr : &fingers.front();
        // If the first finger lifts while a second stays, the button goes up in this frame and
        // down again in the next, when the second has become the front one.
        mouse.change(int(MouseButton::Left), first && first->phase < Touch::Phase::Ended);
        takenButtons[int(MouseButton::Left)] = first && first->isTaken;
    }
}

bool Input::handle(const KeyEvent& event)
{
    return event.code < 0 || event.code >= 256 || keys.change(event.code, event.isDown);
}

bool Input::handle(PointerEvent event)
{
    const bool isScroll = event.kind == PointerEvent::Scroll;
    if (isMobile && !isScroll) {
        if (!event.isTouch && event.id > 0)
            return true;
        if (!event.isTouch)
            event.id = mouseAsFinger;
        event.isTouch = true;
        return handleTouch(event);
    }
    if (event.isTouch) {
        event.isTouch = false;
        event.id = 0;
    }
    return handleMouse(event);
}

bool Input::handleTouch(PointerEvent event)
{
    // An ended finger stays listed until the next update, and a new touch with the same id must
    // not be mistaken for it.
    const auto touch = std::find_if(fingers.begin(), fingers.end(), [&](const Touch& touch) {
        return touch.device == event.id && touch.phase < Touch::Phase::Ended;
    });
    const auto isTaken = [&](int finger) {
        event.id = finger;
        return interface && interface->takePointer(event);
    };

    if (event.kind == PointerEvent::Down) {
        if (touch != fingers.end())
            return true;
        pointer = event.position;
        int finger = 0;
        while (std::any_of(fingers.begin(), fingers.end(), [&](const Touch& other) { return other.finger == finger; }))
            ++finger;
        Touch began{finger, Touch::Phase::Began, event.position, {}, the<Frame>().realSeconds(), false, event.id};
        began.isTaken = isTaken(finger);
        fingers.push_back(began);
        return true;
    }
    if (touch == fingers.end())
        return true;

    const bool isEnd = event.kind != PointerEvent::Move;
    if (isEnd && touch->phase == Touch::Phase::Began)
        return false;
    touch->delta += event.position - touch->position;
    touch->position = pointer = event.position;
    if (isEnd)
        touch->phase = event.kind == PointerEvent::Up ? Touch::Phase::Ended : Touch::Phase::Cancelled;
    else if (touch->phase == Touch::Phase::Stationary)
        touch->phase = Touch::Phase::Moved;
    // The interface hears of moves and ends too, but its answer no longer counts: whose touch it
    // is was settled when it began.
    isTaken(touch->finger);
    return true;
}

bool Input::handleMouse(const PointerEvent& event)
{
    const bool isButton = event.kind != PointerEvent::Move && event.kind != PointerEvent::Scroll;
    if (isButton && (event.id < 0 || event.id >= 256))
        return true;
    const int button = int(event.id);
    const bool isDown = event.kind == PointerEvent::Down;
    // Decided before the interface is asked, or it would get the same event now and again in the
    // next frame.
    if (isButton && mouse.held[button] != isDown && mouse.changed[button])
        return false;

    pointer = event.position;
    // What was pressed there is let go there, also once the world has the mouse.
    const bool isTaken = (!isLocked || (isButton && !isDown)) && interface && interface->takePointer(event);
    if (isButton) {
        mouse.change(button, isDown);
        if (isDown)
            takenButtons[button] = isTaken;
    } else if (!isTaken)
        (event.kind == PointerEvent::Move ? moved : scrolled) += event.delta;
    return true;
}

Vec2 Input::pointerPosition() const
{
    const Vec2i size = the<Window>().size();
    return isLocked ? Vec2{float(size.x) / 2, float(size.y) / 2} : pointer;
}

void Input::lockPointer(bool isWanted)
{
    isLockWanted = isWanted;
    applyLock();
}

void Input::freePointer(const Owner& who)
{
    needPointer.add(who);
    applyLock();
}

void Input::releasePointer(const Owner& who)
{
    needPointer.remove(who);
    applyLock();
}

void Input::applyLock()
{
    const bool isNow = isLockWanted && !needPointer.areAny();
    if (isNow == isLocked)
        return;
    // Has to come before isLocked changes, because pointerPosition() reads it. Unlocking in a
    // window of 800 by 600 leaves the pointer at 400, 300.
    pointer = pointerPosition(); // where a locked one was, a free one is
    isLocked = isNow;
    if (the<Window>().isOpen())
        the<Window>().lockPointer(isNow);
}

} // namespace engine
