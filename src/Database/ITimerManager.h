#pragma once

#include "Architecture/States/ILifetime.h"
#include "Database/Timer.h"

namespace nightlatch {

/// A timer that runs in the present game state, and those who want to know. It ends with the state; its timer stays and
/// can be restored in a later one.
class TimerLifetime final : public Owner, public ILifetime
{
public:
    explicit TimerLifetime(ModelPtr<nightlatch::Timer> timer = nullptr) : Timer(std::move(timer)) {}

    const ModelPtr<nightlatch::Timer> Timer;
    /// With the number of times that it came due since the last call.
    Event<int> OnTick;
    /// After OnTick, for one that comes due only once.
    Event<> OnComplete;
    Event<> OnCancel;

    bool IsRunning() const { return isInitialized && !isDisposed; }
    bool IsDisposed() const { return isDisposed; }

    Task<> Initialize() override;
    void Dispose() override;
    void describe(Description&) {}

private:
    bool isInitialized = false, isDisposed = false;
    Subscriptions subscriptions{*this};
};

/// Makes timers, finds them, and lets those go on that were made in an earlier state or start of the program. Timers
/// run in a scene's state: while there is none, Create() and Restore() throw std::logic_error.
///
///     timers->Create("ban", TimeSpan::hours(1), TimerType::Single)->OnComplete.connect(*this, [this] { LiftBan(); });
class ITimerManager
{
public:
    virtual ~ITimerManager() = default;

    /// `source` is the model that it belongs to, or none. It starts at once unless `delayedStart`.
    virtual Ref<TimerLifetime> Create(const std::string& key, const ModelPtr<Model>& source, TimeSpan duration,
                                      TimerType type, bool delayedStart = false) = 0;
    Ref<TimerLifetime> Create(const std::string& key, TimeSpan duration, TimerType type, bool delayedStart = false)
    {
        return Create(key, nullptr, duration, type, delayedStart);
    }

    /// None if there is none. Without a model: one that belongs to none.
    virtual ModelPtr<Timer> Get(const std::string& key, const ModelPtr<Model>& source = nullptr) const = 0;

    /// Tells with OnCancel, and the timer is gone.
    virtual void Destroy(Timer& timer) = 0;
    void Destroy(const std::string& key)
    {
        if (const ModelPtr<Timer> timer = Get(key))
            Destroy(*timer);
    }

    struct Restored
    {
        /// None for a timer that comes due only once, if it did.
        Ref<TimerLifetime> Lifetime;
        /// How often it came due while nobody updated it.
        int MissedTicks;
    };
    virtual Restored Restore(Timer& timer) = 0;
};

} // namespace nightlatch
