/*
 * Declares the service that creates, finds, restores and destroys timers and holds their lifetimes
 * in one list. Callers get a Ref to a TimerLifetime, while ownership stays with the list.
 */
#pragma once

#include "Database/ITimeProvider.h"
#include "Database/ITimerManager.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

/// Updates the running timers once a second.
class TimerManager final : public Owner, public ITimerManager, public ILifetime
{
public:
    using ITimerManager::Create;
    using ITimerManager::Destroy;
    Ref<TimerLifetime> Create(const std::string& key, const ModelPtr<Model>& source, TimeSpan duration, TimerType type,
                              bool delayedStart) override;
    ModelPtr<Timer> Get(const std::string& key, const ModelPtr<Model>& source) const override;
    void Destroy(Timer& timer) override;
    Restored Restore(Timer& timer) override;

    Task<> Initialize() override;
    // Drops the subscriptions only; the entries of _timers stay as they are.
    void Dispose() override { subscriptions.clear(); }
    void describe(Description& d);

private:
    Ref<TimerLifetime> AppendTimer(Timer& timer);
    void Tick(DateTime now);

    Inject<ITimeProvider> _timeProvider;
    // Each entry is owned here alone, so erasing it ends the lifetime object.
    std::vector<std::unique_ptr<TimerLifetime>> _timers;
    Subscriptions subscriptions{*this};
};

} // namespace nightlatch
