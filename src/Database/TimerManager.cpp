/*
 * Runs the timers of the game: each Timer model in use is wrapped in a TimerLifetime, which passes
 * its events on. Create and Restore both go through AppendTimer, which keeps the lifetime here and
 * adds it to the scope of the current state, so they need such a state. The time provider's tick
 * then drives Tick, which updates the running ones.
 */
#include "Database/TimerManager.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateLifetimeScope.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/StateLifetime.h"
#include "Database/DB.h"

#include <stdexcept>

namespace nightlatch {

// ------------------------------------------------------------------------------------------------- TimerLifetime

Task<> TimerLifetime::Initialize()
{
    isInitialized = true;
    Timer->onTick.connect(subscriptions, [this](int ticks) {
        // Whoever hears the tick may destroy this object, so life is asked before any member is
        // touched again.
        const Life life = this->life();
        OnTick.raise(ticks);
        if (life && Timer->type.get() == TimerType::Single)
            OnComplete.raise();
    });
    Timer->onCancel.connect(subscriptions, [this] { OnCancel.raise(); });
    return doneTask();
}

void TimerLifetime::Dispose()
{
    isDisposed = true;
    subscriptions.clear();
}

// -------------------------------------------------------------------------------------------------- TimerManager

void TimerManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{1});
}

Task<> TimerManager::Initialize()
{
    _timeProvider->onTick().connect(subscriptions, [this](DateTime now) { Tick(now); });
    return doneTask();
}

void TimerManager::Tick(DateTime now)
{
    // Disposed lifetimes are erased here and not in Destroy, which listeners may call while Tick
    // is still telling timers.
    std::erase_if(_timers, [](const auto& timer) { return timer->IsDisposed(); });
    // Whoever hears of one may make and destroy others.
    std::vector<Ref<TimerLifetime>> timers;
    for (const auto& timer : _timers)
        timers.push_back(timer.get());
    for (const Ref<TimerLifetime>& timer : timers)
        if (timer && timer->IsRunning())
            timer->Timer->Update(now);
}

Ref<TimerLifetime> TimerManager::AppendTimer(Timer& timer)
{
    const GameStateManager* const manager = GameStateManager::Instance();
    auto* const scope = manager ? dynamic_cast<GameStateLifetimeScope*>(&manager->CurrentScope()) : nullptr;
    // Thrown before anything is added, so that a failure leaves no lifetime behind.
    if (!scope)
        throw std::logic_error("Unable to register TimerLifetime. Maybe we are missing current state?");
    TimerLifetime& lifetime = *_timers.emplace_back(std::make_unique<TimerLifetime>(&timer));
    scope->Lifetime().Add(lifetime);
    return &lifetime;
}

Ref<TimerLifetime> TimerManager::Create(const std::string& key, const ModelPtr<Model>& source, TimeSpan duration,
                                        TimerType type, bool delayedStart)
{
    const ModelPtr<Timer> timer = Model::Create<Timer>();
    timer->key = key;
    timer->model.SetModel(source);
    timer->duration.set(duration);
    timer->type.set(type);
    // Comes before the timer enters the database: if there is no current state this throws, and no
    // timer without a lifetime is left there.
    const Ref<TimerLifetime> lifetime = AppendTimer(*timer);
    // A delayed timer gets its end time only when somebody starts it.
    if (!delayedStart)
        timer->Start(_timeProvider->Now());
    DB::Dynamic().AddModel(timer);
    return lifetime;
}

ModelPtr<Timer> TimerManager::Get(const std::string& key, const ModelPtr<Model>& source) const
{
    const std::string owner = source ? source->Id() : "";
    // Key and owner must both match. Create does not look for an earlier timer with the same pair;
    // of several, the first is given.
    for (const ModelPtr<Timer>& timer : DB::Dynamic().GetModels<Timer>())
        if (timer->key == key && timer->model.Id() == owner)
            return timer;
    return nullptr;
}

void TimerManager::Destroy(Timer& timer)
{
    // Holds the timer to the end of the method, in case a listener or the deletion lets go of the
    // last other pointer.
    const ModelPtr<Timer> keep = &timer;
    timer.state.set(TimerState::Stopped);
    // Must come before Dispose, which clears the subscription that passes this on to the
    // lifetime's OnCancel.
    timer.onCancel.raise();
    for (const auto& lifetime : _timers)
        if (lifetime->Timer.get() == &timer)
            lifetime->Dispose();
    DB::Dynamic().Delete(timer);
}

ITimerManager::Restored TimerManager::Restore(Timer& timer)
{
    const DateTime now = _timeProvider->Now();
    const TimeSpan duration = timer.duration.get();
    if (timer.type.get() == TimerType::Interval) {
        // Has to come before CatchUp, which counts and moves on from this end time.
        NoLaterThan(now + duration + duration, timer.endTime); // catching up leaves up to two
        const Ref<TimerLifetime> lifetime = AppendTimer(timer);
        // What came due in the meantime is returned and not raised: an end at 100, a duration of
        // 10 and now at 125 give 3.
        return {lifetime, timer.CatchUp(now)};
    }
    NoLaterThan(now + duration, timer.endTime);
    if (now < timer.endTime.get())
        return {AppendTimer(timer), 0};
    // A single timer that is already due gets no lifetime, and no event is raised for it; the
    // caller learns of it from the 1.
    timer.state.set(TimerState::Completed);
    return {nullptr, 1};
}

} // namespace nightlatch
