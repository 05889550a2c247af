#pragma once

#include "engine/core/frame.h"
#include "engine/core/values.h"
#include "engine/tween/ease.h"

/// Values that change smoothly over time:
///
///     tween(*this, change(*this, [this] { return zoom; }, [this](float z) { zoom = z; }, 2.f), 0.5f);
///     tween(*this, toAlpha(*group, 0), 0.2f, {.pace = Pace::Real, .completed = [this] { close(); }});
///
///     Sequence()
///         .append(toLocalScale(*star, {1.2f, 1.2f, 1}), 0.1f)
///         .append(toLocalScale(*star, Vec3::one), 0.1f)
///         .pause(1)
///         .play(*this, {.loops = endless});
///
/// They run during Routines. Of several that change the same value the last made has the last word.
/// engine/scene/motions.h has the motions of objects, engine/ui/motions.h those of the interface.
namespace engine {

inline constexpr int endless = -1;

struct TweenOptions
{
    Ease ease = Ease::Default; // in a sequence, of the steps that name none
    float delay = 0;           // before the first cycle
    Pace pace = Pace::Game;
    int loops = 1;               // how many cycles, or `endless`
    bool isBackAndForth = false; // every second cycle runs backwards
    int id = 0;                  // tells several on one target apart: see killTweens()

    std::function<void()> started = {};      // after the delay
    std::function<void(float)> stepped = {}; // in each frame, with the share of the cycle that has passed
    std::function<void()> completed = {};    // at the end, but not when it is killed
    std::function<void()> ended = {};        // last: completed, killed, or the target is gone
};

/// What a tween changes: one value of one object, from what it is when the change begins. It ends with that object.
class TweenMotion
{
public:
    struct Track
    {
        virtual ~Track() = default;
        virtual void begin() = 0;
        virtual void apply(float share) = 0;
    };
    TweenMotion(const Owner& target, std::unique_ptr<Track> track) : target(target.life()), track(std::move(track)) {}

    Life target;
    std::unique_ptr<Track> track;
};

namespace detail {

template <class T>
T between(const T& from, const T& to, float share)
{
    if constexpr (std::is_same_v<T, Quat>)
        return slerp(from, to, share);
    else if constexpr (std::is_integral_v<T>)
        return T(std::llround(double(from) + double(to - from) * double(share)));
    else
        return lerp(from, to, share);
}

} // namespace detail

/// A number, vector, colour or rotation that is read and written by functions. `target` is whose value it is.
template <class Get, class Set>
TweenMotion change(const Owner& target, Get get, Set set, std::decay_t<std::invoke_result_t<Get>> to)
{
    using T = decltype(to);
    struct Track : TweenMotion::Track
    {
        Track(Get get, Set set, T to) : get(std::move(get)), set(std::move(set)), from(to), to(to) {}
        void begin() override { from = get(); }
        void apply(float share) override { set(share == 1 ? to : detail::between(from, to, share)); }
        Get get;
        Set set;
        T from, to;
    };
    return {target, std::make_unique<Track>(std::move(get), std::move(set), to)};
}

/// The same from a value given now.
template <class T, class Set>
TweenMotion change(const Owner& target, T from, T to, Set set)
{
    return change(
        target, [from] { return from; }, std::move(set), to);
}

/// A handle on a running tween; letting go of it does not stop the tween. Once the tween is over, nothing here has
/// effect.
class Tween
{
public:
    bool isRunning() const;
    /// Of one cycle, without the delay.
    float duration() const;

    void kill();
    /// Jumps to the end and runs what is to follow. An endless one ends where it is, and never completes.
    void complete();
    void pause();
    void resume();
    /// Back to the values from before, to run again, the delay included.
    void rewind();

    struct State;

private:
    friend class Sequence;
    friend class Tweens;
    std::shared_ptr<State> state;
};

/// Runs until `owner` or the target ends. Without duration and delay it applies, and completes, inside this call.
Tween tween(const Owner& owner, TweenMotion motion, float seconds, TweenOptions options = {});

/// Several changes that make one tween.
class Sequence
{
public:
    Sequence();

    Sequence& append(TweenMotion motion, float seconds, Ease ease = Ease::Default);
    /// Begins together with the last one appended.
    Sequence& join(TweenMotion motion, float seconds, Ease ease = Ease::Default);
    Sequence& pause(float seconds);
    Sequence& call(std::function<void()> callback);

    /// Only once.
    Tween play(const Owner& owner, TweenOptions options = {});

private:
    Tween tween;
};

/// Ends all tweens that change something of this target, or those that were started with this id.
void killTweens(const Owner& target, int id = 0);
/// The same, but they complete.
void completeTweens(const Owner& target, int id = 0);

} // namespace engine
