/*
 * Builds one tween from the authored fields and steers it through a single handle, `running`.
 * play() makes a new tween only when none is running, so pause and play carry on with the same
 * one, and changed fields count only once another is made.
 */
#include "engine/ui/tween_animation.h"

#include "engine/ui/motions.h"

namespace engine {

void TweenAnimation::describe(Description& d)
{
    Component::describe(d);
    d.authored("kind, by, to, duration, delay, ease, loops, isBackAndForth, isRealTime, playsAtOnce",
               {kind, by, to, seconds, delay, ease, loops, isBackAndForth, isRealTime, playsAtOnce});
    d.operation<&TweenAnimation::play>();
    d.operation<&TweenAnimation::pause>();
    d.operation<&TweenAnimation::stop>();
    d.operation<&TweenAnimation::restart>();
    d.operation<&TweenAnimation::rebuild>();
}

void TweenAnimation::onEnabled()
{
    if (playsAtOnce)
        play();
}

TweenMotion TweenAnimation::motion()
{
    Object& moved = object();
    switch (kind) {
    case Kind::Move:
        return toLocalPosition(moved, moved.localPosition() + by);
    case Kind::Rotate: { // not the shortest way: it may go around many times
        // The angles are scaled before they become a rotation: with 720 degrees, a share of 0.25
        // is half a turn and 0.5 a whole one. A blend between two rotations would lose the full
        // turns.
        const auto turn = [&moved, start = moved.localRotation(), angles = by](float share) {
            moved.setLocalRotation(start * Quat::euler(angles * share));
        };
        return change(moved, 0.f, 1.f, turn);
    }
    case Kind::Scale:
        return toLocalScale(moved, moved.localScale() * to);
    default:
        break;
    }
    Graphic* const graphic = find<Graphic>();
    CanvasGroup* const group = find<CanvasGroup>();
    // A canvas group comes before a graphic, and is added if there is neither.
    return group || !graphic ? toAlpha(group ? *group : moved.add<CanvasGroup>(), to) : toAlpha(*graphic, to);
}

void TweenAnimation::play()
{
    if (!running.isRunning())
        running = tween(*this, motion(), seconds,
                        {.ease = ease,
                         .delay = delay,
                         .pace = isRealTime ? Pace::Real : Pace::Game,
                         .loops = loops,
                         .isBackAndForth = isBackAndForth});
    running.resume();
}

void TweenAnimation::pause()
{
    running.pause();
}

void TweenAnimation::stop()
{
    // Rewinding needs the tween, so it comes before the kill.
    running.rewind();
    running.kill();
}

void TweenAnimation::restart()
{
    running.rewind();
    play();
}

void TweenAnimation::rebuild()
{
    running.kill();
}

float TweenAnimation::duration() const
{
    // The delay counts once: 0.5 + 2 * 3 loops is 6.5 seconds.
    return delay + seconds * float(std::max(loops, 1));
}

} // namespace engine
