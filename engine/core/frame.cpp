/*
 * Drives a frame: moves the clocks on, raises physics steps for the game time gathered, then the
 * phases from Input to End. Timers and waiting tasks share one kind of entry, which falls due by
 * frame count, game time or real time. New entries gather in a side list until the next run, in
 * Routines or End, takes them over.
 */
#include "engine/core/frame.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float longestFrame = 0.25f; // after a longer one, the world goes on as if it had been this long

// An exception is logged here, so that the callbacks after this one still get their turn.
void guarded(const std::function<void()>& callback)
{
    try {
        callback();
    } catch (...) {
        logException();
    }
}

} // namespace

/// Timers and waiting tasks, in the order they came.
struct Frame::Routines
{
    struct Routine
    {
        FrameWait wait; // for a timer, its condition is the callback
        double due;     // a frame or a time
        detail::Waiting task;
        Life owner;        // of a timer
        double period = 0; // of a timer that comes again
        std::function<void()> callback;
    };

    void run(const Frame& frame, bool isEnd)
    {
        std::move(added.begin(), added.end(), std::back_inserter(list));
        added.clear();
        for (Routine& routine : list) {
            const bool isTask = !routine.callback;
            if (isTask ? routine.task.isOver() : !routine.owner) {
                finish(routine);
                continue;
            }
            if (!isDue(routine, frame, isEnd))
                continue;
            if (isTask) {
                // Taken out first, because finish() drops the task that the entry holds.
                detail::Waiting task = std::move(routine.task);
                finish(routine);
                task.resume();
            } else if (routine.period > 0) {
                const double now = timeOf(routine.wait.kind, frame);
                routine.due += routine.period;
                // Due at 5 with a period of 1: at 5.2 the next turn is 6, but at 8 it is 9, so
                // missed turns are not made up.
                if (routine.due <= now)
                    routine.due = now + routine.period;
                guarded(routine.callback);
            } else {
                guarded(routine.callback);
                // Only after the call, since this destroys the callback.
                finish(routine);
            }
        }
        std::erase_if(list, [](const Routine& routine) { return routine.due < 0; });
    }

    static double timeOf(FrameWait::Kind kind, const Frame& frame)
    {
        switch (kind) {
        case FrameWait::GameTime:
            return frame.gameTime;
        case FrameWait::RealTime:
            return frame.totalRealTime;
        default:
            return double(frame.frames);
        }
    }

    std::vector<Routine> added; // since the last run began; the list keeps its place while it runs

private:
    static bool isDue(const Routine& routine, const Frame& frame, bool isEnd)
    {
        // Waits for the end of the frame are met only in the End run, all others only in the
        // Routines run.
        if (isEnd != (routine.wait.kind == FrameWait::EndOfFrame))
            return false;
        if (timeOf(routine.wait.kind, frame) < routine.due)
            return false;
        if (routine.wait.kind != FrameWait::Condition)
            return true;
        bool isTrue = false;
        // A condition that throws counts as false and is asked again in the next frame.
        guarded([&] { isTrue = routine.wait.condition(); });
        return isTrue;
    }

    // Lets go of all that it held, though it stays in the list until the run is over.
    static void finish(Routine& routine)
    {
        routine.task.drop();
        routine.callback = nullptr;
        routine.due = -1;
    }

    std::vector<Routine> list;
};

Frame::Frame() : routines(std::make_unique<Routines>())
{
}
Frame::~Frame() = default;

void Frame::advance(float realSeconds)
{
    ++frames;
    unscaled = realSeconds;
    totalRealTime += realSeconds;
    // Real time counts in full; only game time is capped, which also limits the physics steps
    // below.
    gameSeconds = std::min(realSeconds, longestFrame) * timeScale;
    gameTime += gameSeconds;

    // With a step of 0.02, a gathered 0.05 gives two steps and leaves 0.01 for later frames.
    for (unsteppedSeconds += gameSeconds; unsteppedSeconds >= fixedStep; unsteppedSeconds -= fixedStep)
        run(Phase::PhysicsStep);
    for (int i = int(Phase::Input); i <= int(Phase::End); ++i)
        run(Phase(i));
}

void Frame::run(Phase next)
{
    phase = next;
    phases[int(phase)].raise();
    if (phase == Phase::Routines || phase == Phase::End)
        routines->run(*this, phase == Phase::End);
}

void Frame::on(Phase when, const Owner& owner, std::function<void()> callback)
{
    phases[int(when)].connect(owner, [callback = std::move(callback)] { guarded(callback); });
}

void Frame::after(float seconds, const Owner& owner, std::function<void()> callback, Pace pace)
{
    FrameWait wait = engine::seconds(seconds, pace);
    const double due = Routines::timeOf(wait.kind, *this) + std::max(seconds, 0.f);
    routines->added.push_back({std::move(wait), due, {}, owner.life(), 0, std::move(callback)});
}

void Frame::every(float seconds, const Owner& owner, std::function<void()> callback, Pace pace)
{
    after(seconds, owner, std::move(callback), pace);
    // after() has just put the entry at the back. The floor keeps the period above 0, which would
    // mean a timer that runs once.
    routines->added.back().period = std::max(seconds, 1e-6f);
}

void FrameWait::suspend(detail::Waiting waiting)
{
    Frame& frame = the<Frame>();
    const double due = Frame::Routines::timeOf(kind, frame) + std::max(amount, 0.);
    // The empty callback is what marks this entry as a task; run() then asks the task itself
    // whether it is over, not an owner.
    frame.routines->added.push_back({std::move(*this), due, std::move(waiting), {}, 0, {}});
}

} // namespace engine
