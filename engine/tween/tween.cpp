/*
 * Runs changes over time. A Sequence collects steps in a shared State, play() gives it an owner
 * and options and hands it to the list of running tweens, and each frame moves every one of them
 * on. Tween handles share that State, so a handle can pause or end what the list runs. Callbacks
 * may start or end tweens while the list is being walked, which shapes much of the code.
 */
#include "engine/tween/tween.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"

namespace engine {

struct Tween::State
{
    struct Step
    {
        float start, length;
        Ease ease;
        Life target;
        std::unique_ptr<TweenMotion::Track> track; // or else
        std::function<void()> call;
        float share = -1; // as last applied; -1 before it has begun
    };

    std::vector<Step> steps;
    float lastStart = 0, duration = 0;
    TweenOptions options;
    Life owner;

    float waited = 0, elapsed = 0; // of the delay, and of the cycle
    float at = 0;                  // where in the steps
    int cycle = 0;
    bool hasStarted = false, isPaused = false, isOver = false;

    void add(float start, float length, TweenMotion motion, Ease ease)
    {
        steps.push_back({start, length, ease, std::move(motion.target), std::move(motion.track), {}});
        lastStart = start;
        // The duration is the latest end of all steps: after 2 seconds and a joined 3, the next
        // appended step starts at 3.
        duration = std::max(duration, start + length);
    }

    template <class... Args>
    void tell(const std::function<void(Args...)>& callback, std::type_identity_t<Args>... args)
    {
        // With the owner gone nobody is called. An exception is logged here, so that it doesn't
        // stop the tween.
        if (callback && owner)
            try {
                callback(args...);
            } catch (...) {
                logException("tween");
            }
    }

    void applyStep(Step& step, float time)
    {
        // A step without length jumps from 0 to 1 at its start.
        const float share = time < step.start ? 0
                            : step.length > 0 ? clamp((time - step.start) / step.length, 0.f, 1.f)
                                              : 1;
        // An unchanged share ends here, which is what leaves finished steps alone.
        if (share == step.share || (step.track && !step.target))
            return;
        if (!step.track) {
            step.share = share;
            // Calls are made only on the way forward; `at` still holds the former place, as
            // moveTo() sets it last.
            if (share == 1 && time >= at)
                tell(step.call);
            return;
        }
        // Happens once for each step, before its first apply; later cycles keep what was begun.
        if (step.share < 0)
            step.track->begin();
        step.share = share;
        step.track->apply(eased(step.ease == Ease::Default ? options.ease : step.ease, share));
    }

    // A step that has come to its end is left alone from then on, so that others may change the same value.
    void moveTo(float time)
    {
        // Forwards the steps go in their order, backwards in reverse, so that of several steps on
        // one value the earliest has the last word. Steps that never began are not touched on the
        // way back. A callback may end the tween, hence the check at every step.
        if (time >= at)
            for (std::size_t i = 0; i < steps.size() && !isOver; ++i) {
                if (time >= steps[i].start)
                    applyStep(steps[i], time);
            }
        else
            for (std::size_t i = steps.size(); i-- > 0 && !isOver;)
                if (steps[i].share >= 0)
                    applyStep(steps[i], time);
        at = time;
    }

    bool isBackwards() const { return options.isBackAndForth && cycle % 2 == 1; }

    void advance(float seconds)
    {
        // Comes before the check for a pause, so a paused tween ends too when any of its targets
        // is gone. That tells `ended` but not `completed`.
        for (const Step& step : steps)
            if (step.track && !step.target)
                return finish(false);
        if (!owner)
            isOver = true;
        if (isOver)
            return;
        if (isPaused)
            return;
        if (waited < options.delay) {
            waited += seconds;
            if (waited < options.delay)
                return;
            // What is left over from the delay goes to the motion: with a delay of 0.5, 0.4 waited
            // and a frame of 0.2, 0.1 remains.
            seconds = waited - options.delay;
        }
        if (!hasStarted) {
            hasStarted = true;
            tell(options.started);
        }
        elapsed += seconds;
        // An endless tween without duration would never leave the loop below, so it counts as
        // finite and ends after one round.
        const bool isEndless = options.loops < 0 && duration > 0;
        // A long frame may pass several cycles. With a duration of 1, 3 loops and 2.5 elapsed, two
        // cycles are played to their ends and the third stands at 0.5.
        while (elapsed >= duration && !isOver) {
            moveTo(isBackwards() ? 0 : duration);
            if (isOver)
                return;
            if (!isEndless && cycle + 1 >= options.loops) {
                tell(options.stepped, 1.f);
                return finish(true);
            }
            elapsed -= duration;
            ++cycle;
            // Back and forth needs no jump, as the next cycle sets out from where this one ended.
            if (!options.isBackAndForth)
                moveTo(0);
        }
        if (isOver)
            return;
        moveTo(isBackwards() ? duration - elapsed : elapsed);
        // Tells the share of the cycle, not the place in the steps: on the way back it still rises
        // from 0 to 1.
        tell(options.stepped, duration > 0 ? elapsed / duration : 1.f);
    }

    void finish(bool isComplete)
    {
        if (isOver)
            return;
        // Set before the callbacks, so that one which kills or completes this tween again does
        // nothing.
        isOver = true;
        if (isComplete)
            tell(options.completed);
        tell(options.ended);
    }

    void complete()
    {
        if (isOver)
            return;
        // Without a last cycle there is no end to go to; the values stay where they are.
        if (options.loops < 0)
            return finish(false);
        waited = options.delay;
        isPaused = false;
        // Jumps to the last cycle, whose direction decides the final values: back and forth with 2
        // loops ends at the beginning. advance(0) then does the rest, callbacks included.
        cycle = std::max(cycle, options.loops - 1);
        elapsed = duration;
        advance(0);
    }

    void rewind()
    {
        if (isOver)
            return;
        // Needs the old place, to undo the steps in reverse. Afterwards the delay runs again and
        // `started` is told again; a pause stays.
        moveTo(0);
        waited = elapsed = 0;
        cycle = 0;
        hasStarted = false;
    }

    bool changes(const Life& target, int id) const
    {
        // An id of 0 fits every tween, and steps that only call don't count.
        return (id == 0 || id == options.id) && std::any_of(steps.begin(), steps.end(), [&](const Step& step) {
                   return step.track && step.target == target;
               });
    }
};

/// All that run, in the order in which they were made.
class Tweens : public Owner
{
public:
    Tweens()
    {
        the<Frame>().on(Phase::Routines, *this, [this] { advance(); });
    }

    void add(Tween tween)
    {
        // With neither duration nor delay everything happens within play(), without waiting for a
        // frame.
        if (tween.state->duration <= 0 && tween.state->options.delay <= 0)
            tween.state->advance(0);
        if (tween.isRunning())
            running.push_back(std::move(tween));
    }

    void endOf(const Owner& target, int id, void (Tween::*end)())
    {
        // Callbacks may add tweens and so move the list: the count is taken beforehand and the
        // tween is copied. Ended ones stay in place until advance() clears them, so no index
        // shifts.
        for (std::size_t i = 0, count = running.size(); i < count; ++i) {
            Tween tween = running[i];
            if (tween.isRunning() && tween.state->changes(target.life(), id))
                (tween.*end)();
        }
    }

private:
    void advance()
    {
        const Frame& frame = the<Frame>();
        for (std::size_t i = 0, count = running.size(); i < count; ++i) {
            const std::shared_ptr<Tween::State> state = running[i].state; // others may be added meanwhile
            try {
                state->advance(state->options.pace == Pace::Game ? frame.seconds() : frame.realSeconds());
            } catch (...) {
                logException("tween");
                // Ends without `completed` or `ended`, and the other tweens go on.
                state->isOver = true;
            }
        }
        std::erase_if(running, [](const Tween& tween) { return !tween.isRunning(); });
    }

    std::vector<Tween> running;
};

bool Tween::isRunning() const
{
    return state && !state->isOver;
}
float Tween::duration() const
{
    return state ? state->duration : 0;
}
void Tween::kill()
{
    // The copy keeps the State alive if a callback drops the last handle to it.
    if (const auto keep = state)
        keep->finish(false);
}
void Tween::complete()
{
    if (const auto keep = state)
        keep->complete();
}
void Tween::pause()
{
    if (state)
        state->isPaused = true;
}
void Tween::resume()
{
    if (state)
        state->isPaused = false;
}
void Tween::rewind()
{
    if (const auto keep = state)
        keep->rewind();
}

Tween tween(const Owner& owner, TweenMotion motion, float seconds, TweenOptions options)
{
    return Sequence().append(std::move(motion), seconds).play(owner, std::move(options));
}

Sequence::Sequence()
{
    tween.state = std::make_shared<Tween::State>();
}

Sequence& Sequence::append(TweenMotion motion, float seconds, Ease ease)
{
    tween.state->add(tween.state->duration, seconds, std::move(motion), ease);
    return *this;
}

Sequence& Sequence::join(TweenMotion motion, float seconds, Ease ease)
{
    tween.state->add(tween.state->lastStart, seconds, std::move(motion), ease);
    return *this;
}

Sequence& Sequence::pause(float seconds)
{
    // Moves the next append() back but leaves lastStart, so join() still starts with the motion
    // before the pause.
    tween.state->duration += seconds;
    return *this;
}

Sequence& Sequence::call(std::function<void()> callback)
{
    // Goes past add(), so that a join() after it still starts with the last motion.
    tween.state->steps.push_back({tween.state->duration, 0, Ease::Linear, {}, {}, std::move(callback)});
    return *this;
}

Tween Sequence::play(const Owner& owner, TweenOptions options)
{
    // Owner and options have to be there first, since add() may play the whole tween at once.
    tween.state->owner = owner.life();
    tween.state->options = std::move(options);
    the<Tweens>().add(tween);
    return tween;
}

void killTweens(const Owner& target, int id)
{
    // Values stay where they are, whereas completeTweens() brings finite tweens to their end.
    the<Tweens>().endOf(target, id, &Tween::kill);
}
void completeTweens(const Owner& target, int id)
{
    the<Tweens>().endOf(target, id, &Tween::complete);
}

} // namespace engine
