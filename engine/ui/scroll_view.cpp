/*
 * Moves a content rectangle behind a frame by dragging, by the wheel or by a tween to an element.
 * The handlers work out a step, excess() tells how far that would leave the allowed range, and
 * moveBy() applies what remains. onLateUpdate() measures the speed during a drag, lets the content
 * glide or spring back afterwards, and reports a changed position. Speed and running tween are
 * shared by these ways of moving, so stop() ends both before a new one takes over.
 */
#include "engine/ui/scroll_view.h"

#include "engine/core/runtime.h"
#include "engine/ui/pointers.h"

namespace engine {

namespace {

constexpr float glide = 0.135f;    // of the speed that is left after a second
constexpr float leastGlide = 60;   // units a second, for a touch that is only meant to stop it
constexpr float springTime = 0.1f; // seconds to come back most of the way

// The further it is pulled out, the less it follows.
float rubber(float excess, float length)
{
    // Approaches `length` but does not reach it: pulled out by 100 at a length of 200, it shows
    // 200 * (1 - 1 / 1.275), about 43. The sign is that of the excess.
    return length <= 0 ? 0 : (1 - 1 / (std::abs(excess) * 0.55f / length + 1)) * length * (excess < 0 ? -1.f : 1.f);
}

} // namespace

void ScrollView::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(content, viewport, isHorizontal, isVertical, movement, wheelStep));
}

// Without a viewport the object's own rectangle is the frame, and it has to be there.
RectTransform& ScrollView::frame() const
{
    return viewport ? *viewport : *find<RectTransform>();
}

void ScrollView::onEnabled()
{
    speed = {};
    isDragged = false;
}

// How far the content can travel: 1000 in a frame of 400 gives 600, and content that fits gives 0.
Vec2 ScrollView::range() const
{
    const Vec2 inner = content->size(), outer = frame().size();
    return {std::max(0.f, inner.x - outer.x), std::max(0.f, inner.y - outer.y)};
}

// Both rectangles, in the units of the content's parent.
Vec2 ScrollView::excess(Vec2 moved) const
{
    const Rect inner = content->rect(), outer = frame().rect();
    const Vec3 place = content->object().localPosition();
    Vec2 origin; // of the frame, as the content's parent sees it
    // Below the frame itself the origin is zero, as rectangles are measured from the pivot of
    // their parent.
    if (content->object().parent() != &frame().object()) {
        const Vec3 world = frame().object().position();
        const Vec3 local = transformPoint(inverse(content->object().parent()->matrix()), world);
        origin = {local.x, local.y};
    }
    // In a frame from 0 to 100, content 300 long gives 20 when it begins at 20, -50 when it ends
    // at 50, and 0 at -100. A step less its excess therefore ends edge on edge. Content that fits
    // rests on the left or at the top.
    const auto along = [&](float low, float length, float room, float roomLength, bool isFromTop) {
        const float high = low + length, roomHigh = room + roomLength;
        if (length <= roomLength) // it rests at its beginning
            return isFromTop ? high - roomHigh : low - room;
        return low > room ? low - room : high < roomHigh ? high - roomHigh : 0;
    };
    return {along(place.x + moved.x + inner.x, inner.width, origin.x + outer.x, outer.width, false),
            along(place.y + moved.y + inner.y, inner.height, origin.y + outer.y, outer.height, true)};
}

void ScrollView::moveBy(Vec2 step)
{
    step = {isHorizontal ? step.x : 0, isVertical ? step.y : 0};
    content->setAnchoredPosition(content->anchoredPosition() + step);
}

Vec2 ScrollView::position() const
{
    if (!content)
        return {};
    // With the content's lower left end in view nothing is below or left of it.
    const Vec2 length = range();
    const Rect inner = content->rect(), outer = frame().rect();
    const Vec3 corner =
        transformPoint(inverse(frame().object().matrix()) * content->object().matrix(), {inner.x, inner.y, 0});
    const Vec2 hidden{outer.x - corner.x, outer.y - corner.y};
    // With 150 of 600 hidden below, y is 0.25. Pulled out, it goes below 0 or above 1. Where
    // nothing can scroll, it is the place of rest: left is 0, top is 1.
    return {length.x > 0 ? hidden.x / length.x : 0, length.y > 0 ? hidden.y / length.y : 1};
}

void ScrollView::setPosition(Vec2 position)
{
    if (!content)
        return;
    const Vec2 now = this->position();
    // A higher position moves the content down or left: from 0.25 to 0.75 of 600 is a step of
    // -300.
    moveBy((now - position) * range());
}

void ScrollView::stop()
{
    speed = {};
    running.kill();
}

Tween ScrollView::scrollTo(const RectTransform& element, float seconds, std::function<void()> completed)
{
    stop();
    const Vec3 center = transformPoint(inverse(frame().object().matrix()), element.worldCenter());
    const Vec2 step = frame().rect().center() - Vec2{center.x, center.y};
    const Vec2 wanted = content->anchoredPosition() + Vec2{isHorizontal ? step.x : 0, isVertical ? step.y : 0};
    // An element near an end cannot reach the middle of the frame; what would leave the range is
    // taken off the target.
    const Vec2 beyond = movement == Movement::Unrestricted ? Vec2{} : excess(wanted - content->anchoredPosition());
    RectTransform& moved = *content;
    running = tween(*this,
                    change(
                        moved, [&moved] { return moved.anchoredPosition(); },
                        [&moved](Vec2 place) { moved.setAnchoredPosition(place); },
                        wanted - Vec2{isHorizontal ? beyond.x : 0, isVertical ? beyond.y : 0}),
                    seconds, {.pace = Pace::Real, .completed = std::move(completed)});
    return running;
}

bool ScrollView::catches(const Pointer& pointer)
{
    // Asked before stop(), which clears both.
    const bool isGliding = length(speed) > leastGlide || running.isRunning();
    if (pointer.isPrimary() && !isDragged)
        stop();
    return pointer.isPrimary() && isGliding;
}

/// What was selected leaves its place, and its tooltip would stay there.
void ScrollView::deselect() const
{
    Object* const selected = the<Pointers>().selected();
    if (selected && content && selected->isBelow(content->object()))
        the<Pointers>().select(nullptr);
}

void ScrollView::onDragBegin(const Pointer& pointer)
{
    if (!content || !pointer.isPrimary())
        return;
    stop();
    deselect();
    isDragged = true;
    fingerAt = frame().toLocal(pointer.position - pointer.delta); // in a slow frame that is most of the way
    contentAt = lastContentAt = content->anchoredPosition();
}

void ScrollView::onDrag(const Pointer& pointer)
{
    if (!isDragged || !content)
        return;
    // Counted from the start of the drag, not from the last frame, so what the limits hold back
    // does not add up. With the content from 0 to 10 and the finger from 100 to 130, the step is
    // 20.
    const Vec2 step = contentAt + frame().toLocal(pointer.position) - fingerAt - content->anchoredPosition();
    const Vec2 beyond = excess(step), room = frame().size();
    if (movement == Movement::Clamped)
        moveBy(step - beyond);
    else if (movement == Movement::Elastic)
        moveBy(step - beyond + Vec2{rubber(beyond.x, room.x), rubber(beyond.y, room.y)});
    else
        moveBy(step);
}

void ScrollView::onDragEnd(const Pointer&)
{
    // If onLateUpdate() has already measured this movement, both places are equal and it is not
    // counted twice.
    if (isDragged && content && !(content->anchoredPosition() == lastContentAt))
        measure(); // a flick may be over within a frame
    isDragged = false;
}

void ScrollView::onScroll(const Pointer& pointer)
{
    if (!content)
        return;
    stop();
    deselect();
    // Where there is only one way to go, the wheel goes that way.
    Vec2 step = Vec2{pointer.scroll.x, -pointer.scroll.y} * wheelStep;
    if (isHorizontal && !isVertical && step.x == 0)
        step.x = pointer.scroll.y * wheelStep;
    // The wheel stops at the edge even where a drag could pull further.
    moveBy(movement == Movement::Unrestricted ? step : step - excess(step));
}

/// How fast the finger takes it along.
void ScrollView::measure()
{
    const Vec2 now = content->anchoredPosition();
    const float seconds = the<Frame>().realSeconds();
    // A share of the new speed grows with the frame: 10 units in 0.02 seconds are 500 a second,
    // and from rest a fifth of that, 100, is taken. From 0.1 seconds on, it is all of it.
    speed = lerp(speed, (now - lastContentAt) / std::max(seconds, 1e-3f), std::min(1.f, seconds * 10));
    lastContentAt = now;
}

void ScrollView::onLateUpdate()
{
    const float seconds = the<Frame>().realSeconds();
    if (!content || seconds <= 0)
        return;
    // Also while the finger rests: the speed then sinks, and letting go does not throw the
    // content.
    if (isDragged)
        measure();
    else if (!running.isRunning()) {
        const Vec2 beyond = movement == Movement::Unrestricted ? Vec2{} : excess();
        const auto glideAlong = [&](float& along, float outside) {
            if (outside != 0) {
                along = 0;
                // Goes 63 percent of the way back in springTime, whatever the frame rate. The last
                // tenth of a unit goes at once, or it would creep on without arriving.
                return std::abs(outside) < 0.1f ? -outside : -outside * (1 - std::exp(-seconds / springTime));
            }
            // A power of the time, so that two short frames slow it as much as one long one: half
            // a second leaves 37 percent.
            along *= std::pow(glide, seconds);
            if (std::abs(along) < 1)
                along = 0;
            return along * seconds;
        };
        const Vec2 step{glideAlong(speed.x, isHorizontal ? beyond.x : 0),
                        glideAlong(speed.y, isVertical ? beyond.y : 0)};
        // Elastic content may glide past the edge, and springs back from the next frame on.
        if (!(step == Vec2{}))
            moveBy(movement == Movement::Clamped ? step - excess(step) : step);
    }
    lastContentAt = content->anchoredPosition();
    // Comparing places also notices moves and changes of size made elsewhere. The new one is
    // stored before listeners hear of it, so a move they make is reported in a later update.
    if (const Vec2 place = position(); !(place == lastPosition)) {
        lastPosition = place;
        changed.raise(place);
    }
}

} // namespace engine
