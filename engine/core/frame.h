#pragma once

#include "engine/core/event.h"
#include "engine/core/task.h"

namespace engine {

/// What happens in a frame, in this order. Physics steps happen as often as their fixed length fits into the time that
/// has passed, maybe never.
enum class Phase : std::uint8_t { PhysicsStep, Input, Update, Routines, LateUpdate, Cameras, Layout, Draw, End };

/// Which time a timer or a wait follows: the game's, which can stand still, or the real one.
enum class Pace : std::uint8_t { Game, Real };

/// The frame loop and its time.
class Frame
{
public:
    Frame();
    ~Frame();

    /// Runs one frame, `realSeconds` after the last one. An exception out of a callback is logged and the frame goes
    /// on.
    void advance(float realSeconds);

    // Of the frame at hand; during a physics step, game time passes in fixed steps.
    float seconds() const { return phase == Phase::PhysicsStep ? fixedStep : gameSeconds; }
    float realSeconds() const { return unscaled; }
    double time() const { return gameTime; }
    /// How far game time is past the last physics step: less than fixedStep.
    float secondsSinceStep() const { return unsteppedSeconds; }
    double realTime() const { return totalRealTime; }
    std::int64_t count() const { return frames; }

    /// 0 stops the game, 1 lets it run.
    float timeScale = 1;
    float fixedStep = 0.02f;
    /// Frames a second that the program aims at; -1 leaves it to the platform.
    int targetRate = -1;

    /// Calls back in each frame, in the order of connecting, until the owner ends.
    void on(Phase phase, const Owner& owner, std::function<void()> callback);

    /// Calls back once, during Routines.
    void after(float seconds, const Owner& owner, std::function<void()> callback, Pace pace = Pace::Game);
    /// Calls back again and again; the first time after `seconds`. A long frame does not make up for missed calls.
    void every(float seconds, const Owner& owner, std::function<void()> callback, Pace pace = Pace::Game);

private:
    friend struct FrameWait;
    struct Routines;
    void run(Phase phase);

    Phase phase = Phase::End;
    float gameSeconds = 0, unscaled = 0, unsteppedSeconds = 0;
    double gameTime = 0, totalRealTime = 0;
    std::int64_t frames = 0;
    Event<> phases[9];
    std::unique_ptr<Routines> routines;
};

/// What the functions below give to co_await.
struct FrameWait
{
    enum Kind : std::uint8_t { Frames, GameTime, RealTime, Condition, EndOfFrame } kind;
    double amount = 0;
    std::function<bool()> condition;

    bool await_ready() const { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> coroutine)
    {
        suspend(detail::Waiting(coroutine));
    }
    void await_resume() const {}

private:
    void suspend(detail::Waiting waiting);
};

// All go on during Routines, but for endOfFrame().
inline FrameWait nextFrame()
{
    return {FrameWait::Frames, 1, {}};
}
inline FrameWait frames(int count)
{
    return {FrameWait::Frames, double(count), {}};
}
inline FrameWait seconds(float amount, Pace pace = Pace::Game)
{
    return {pace == Pace::Game ? FrameWait::GameTime : FrameWait::RealTime, amount, {}};
}
/// Tests once a frame, the first time in the next one.
template <class F>
FrameWait until(F&& condition)
{
    static_assert(std::is_lvalue_reference_v<F> || std::is_trivially_copyable_v<F>,
                  "give a condition that holds more than pointers and numbers a name first: see task.h");
    return {FrameWait::Condition, 1, std::forward<F>(condition)};
}
inline FrameWait endOfFrame()
{
    return {FrameWait::EndOfFrame, 0, {}};
}

} // namespace engine
