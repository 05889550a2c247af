/*
 * Keeps a timer's state and end time. Nothing here reads a clock: the methods that need the time
 * are given it. Restart and Advance move the end, Update tells listeners through onTick, and
 * CatchUp only returns its count.
 */
#include "Database/Timer.h"

#include "Database/ITimeProvider.h"
#include "engine/core/log.h"

#include <limits>

namespace nightlatch {

void Timer::describe(Description& d)
{
    Model::describe(d);
    d.saved(NAMED(key, type, state, endTime, pauseTime, model, duration));
}

void Timer::SetEndTime(DateTime time)
{
    constexpr std::int64_t perMillisecond = TimeSpan::perSecond / 1000;
    endTime.set(time - TimeSpan{time.ticks / perMillisecond % 1000 * perMillisecond}); // on a whole second
}

void Timer::Start(DateTime now)
{
    Restart(now);
    state.set(TimerState::Running);
}

void Timer::Restart(DateTime now, TimeSpan offset)
{
    SetEndTime(now + duration.get() - offset);
}

void Timer::Advance(TimeSpan amount)
{
    SetEndTime(endTime.get() - amount);
}

void Timer::Pause(DateTime now)
{
    pauseTime.set(now);
    state.set(TimerState::Paused);
}

void Timer::Resume(DateTime now)
{
    if (state.get() != TimerState::Paused)
        return;
    // The amount is negative, which moves the end to later: paused at 10 and resumed at 25 gives
    // -15, so the end is 15 later.
    Advance(pauseTime.get() - now);
    pauseTime.set(now);
    state.set(TimerState::Running);
}

int Timer::CalculateOverflowTicks(DateTime now) const
{
    if (now < endTime.get())
        return 0;
    // This also keeps a duration of zero out of the division below.
    if (type.get() == TimerType::Single || duration.get() <= TimeSpan())
        return 1;
    // With the end at 100, a duration of 10 and now at 125 this is 25 / 10 + 1 = 3.
    const std::int64_t ticks = (now - endTime.get()).ticks / duration.get().ticks + 1;
    return int(std::min<std::int64_t>(ticks, std::numeric_limits<int>::max()));
}

int Timer::CatchUp(DateTime now)
{
    const int ticks = CalculateOverflowTicks(now);
    // In the same example the offset is 25 - 30 = -5 and the new end 125 + 10 + 5 = 140, so up to
    // two durations are left.
    if (ticks > 0)
        Restart(now, now - endTime.get() - TimeSpan{ticks * duration.get().ticks});
    return ticks;
}

void Timer::Update(DateTime now)
{
    if (state.get() != TimerState::Running)
        return;
    if (type.get() == TimerType::Single)
        NoLaterThan(now + duration.get(), endTime);
    if (now < endTime.get())
        return;
    int ticks = CalculateOverflowTicks(now);
    if (type.get() == TimerType::Single)
        state.set(TimerState::Completed);
    else if (duration.get() <= TimeSpan()) {
        logError("The timer " + key + " has no duration");
        SetEndTime(now + TimeSpan::seconds(1));
    } else if (ticks > 1)
        CatchUp(now);
    else
        Restart(now);
    // Comes last, so that listeners see the new state and end, and may start the timer again
    // without that being overwritten.
    onTick.raise(ticks);
}

} // namespace nightlatch
