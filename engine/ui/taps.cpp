#include "engine/ui/taps.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/ui/canvas.h"
#include "engine/ui/interface.h"

namespace engine {

namespace {

// In units of the canvas, of which a phone has about ten a millimetre.
constexpr float besideDistance = 8;
constexpr float swipeDistance = 40;  // from here on a finger did not mean to tap, whatever it is on
constexpr float doubleDistance = 44; // between two taps that are one double tap
constexpr double doubleSeconds = 0.3;
// An impatient second tap comes later than that. What has come under it meanwhile has to be seen first.
constexpr double seenSeconds = 0.5, watchedSeconds = 2;
// Whoever taps on sooner than after the first has not looked, and waits longer by the second.
constexpr double restSeconds = 0.5, hastySeconds = 1;
// What comes unasked. A thumb may have come down so long before, and looks around for so long after that.
constexpr double unaskedSeconds = 1, waitingSeconds = 0.5, lookingSeconds = 1;

/// What lies on a canvas by itself, such as a window.
Object* windowOf(Object* object)
{
    while (object && object->parent() && !object->parent()->find<Canvas>())
        object = object->parent();
    return object;
}

/// Thing after thing is sold there.
bool isRepeated(const Object* control)
{
    const TapOnPurpose* const onPurpose = control ? control->find<TapOnPurpose>() : nullptr;
    return onPurpose && onPurpose->isRepeated;
}

/// The same button of two windows of one kind has the same path.
std::string pathOf(const Object* object)
{
    std::string path;
    for (; object; object = object->parent())
        path += object->name + '/';
    return path;
}

} // namespace

// -------------------------------------------------------------------------------------------------------- on purpose

void TapOnPurpose::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(seconds, comesUnasked, isRepeated));
}

void TapOnPurpose::onEnabled()
{
    shownAt = the<Frame>().realTime();
}

double TapOnPurpose::takesFrom() const
{
    // With each thing that is sold its list is filled anew.
    return isRepeated ? 0 : shownAt + (comesUnasked ? unaskedSeconds : seconds);
}

std::optional<double> TapOnPurpose::readyAt(const Object* control)
{
    std::optional<double> ready;
    for (; control; control = control->parent())
        if (const TapOnPurpose* const own = control->find<TapOnPurpose>(); own && own->isEnabled())
            ready = std::max(ready.value_or(0), own->takesFrom());
    return ready;
}

std::optional<double> TapOnPurpose::answeredFrom(const Object* control)
{
    for (; control; control = control->parent())
        if (const TapOnPurpose* const own = control->find<TapOnPurpose>(); own && own->isEnabled() && own->comesUnasked)
            return own->takesFrom();
    return {};
}

bool TapOnPurpose::isReady(const Object& control, double lastTap, double seenAt)
{
    const double now = the<Frame>().realTime();
    const double ready = std::max(readyAt(&control).value_or(0), seenAt);
    return now >= ready + (now - lastTap < restSeconds ? hastySeconds : 0);
}

// --------------------------------------------------------------------------------------------------- what a finger means

Object* meantBy(const Pointer& pointer)
{
    Object* const hit = the<Interface>().hit(pointer.position);
    if (!pointer.isTouch || nearest<PointerClickHandler>(hit) || nearest<PointerDownHandler>(hit))
        return hit;
    const float far = besideDistance * Interface::pixelsPerUnit();
    for (const Vec2 way : {Vec2{-far, 0}, Vec2{far, 0}, Vec2{0, -far}, Vec2{0, far}})
        if (Object* const beside = the<Interface>().hit(pointer.position + way); nearest<PointerClickHandler>(beside))
            return beside;
    return hit;
}

Object* tappedOn(Object* hit)
{
    Object* const clicked = nearest<PointerClickHandler>(hit);
    return clicked ? clicked : nearest<PointerDownHandler>(hit);
}

float Taps::slackOn(const Object* control)
{
    const auto answered = TapOnPurpose::answeredFrom(control);
    return answered && the<Frame>().realTime() < *answered + lookingSeconds ? slipDistance : swipeDistance;
}

// --------------------------------------------------------------------------------------------------------------- taps

Taps::Tap* Taps::at(Vec2 position)
{
    for (Tap& tap : taps)
        if (length(position - tap.pointer.position) < doubleDistance * Interface::pixelsPerUnit())
            return &tap;
    return nullptr;
}

void Taps::finish()
{
    for (Tap& tap : taps)
        tap.isFinished = true;
}

void Taps::finish(const Object& gone)
{
    finish();
    lastGone = &gone;
    goneAt = the<Frame>().realTime();
}

void Taps::remember(const Pointer& pointer, Object* control, bool isEarly)
{
    Tap* tap = at(pointer.position);
    const bool isFirst = !tap;
    if (isFirst)
        tap = &taps.emplace_back(Tap{pointer});
    tap->time = the<Frame>().realTime();
    tap->isFinished = false;
    if (isFirst || !isEarly)
        tap->under = control;
    if (isEarly)
        return;
    tap->pointer = pointer;
    tap->tapped = control;
    tap->path = pathOf(control);
    tap->window = windowOf(control);
    tap->isRepeated = isRepeated(control);
}

void Taps::watch()
{
    const double now = the<Frame>().realTime();
    std::erase_if(taps, [&](const Tap& tap) { return now - tap.time > watchedSeconds; });
    for (Tap& tap : taps)
        if (Object* const under = nearest<PointerClickHandler>(meantBy(tap.pointer)); tap.under != under) {
            tap.under = under;
            tap.since = now;
        }
}

bool Taps::isSecondHalf(const Pointer& pointer, const Object* hit)
{
    const double now = the<Frame>().realTime();
    const Tap* const tap = at(pointer.position);
    return (tap && tap->isFinished && now - tap->time < doubleSeconds) ||
           (now - goneAt < doubleSeconds && hasMovedUp(hit));
}

bool Taps::hasMovedUp(const Object* hit) const
{
    for (; lastGone && hit; hit = hit->parent())
        if (hit->parent() == lastGone->parent())
            return hit->siblingIndex() > lastGone->siblingIndex();
    return false;
}

bool Taps::isSame(const Tap& tap, Object& control)
{
    if (tap.tapped == &control)
        return true;
    return (tap.isRepeated && isRepeated(&control)) ||
           (!(tap.window == windowOf(&control)) && tap.path == pathOf(&control));
}

bool Taps::isMeant(const Pointer& pointer, double downAt, Object& control)
{
    if (const auto answered = TapOnPurpose::answeredFrom(&control); answered && downAt < *answered - waitingSeconds)
        return false;
    watch(); // a window that slides in may have brought it in this frame
    const Tap* const tap = at(pointer.pressedAt);
    if (!tap || isSame(*tap, control))
        return TapOnPurpose::isReady(control);
    const bool hasCome = tap->under == &control || isRepeated(&control); // what is sold doesn't tell since when
    return TapOnPurpose::isReady(control, tap->time, hasCome ? tap->since + seenSeconds : 0);
}

} // namespace engine
