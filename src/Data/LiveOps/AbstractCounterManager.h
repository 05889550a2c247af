#pragma once

#include "Architecture/Signal/SignalBus.h"
#include "Data/LiveOps/AbstractCounter.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Database/DB.h"
#include "engine/core/inject.h"
#include "engine/core/log.h"

namespace nightlatch {

/// Brings signals to the player's counters of class T. The manager that derives from it decides which of them count, by
/// what the signal tells beyond its type.
template <class T>
class AbstractCounterManager : public Owner
{
public:
    void describe(Description& d)
    {
        d.on<&AbstractCounterManager::OnCounterSignal>();
        d.operation<&AbstractCounterManager::CanIncrement>();
    }

    void OnCounterSignal(const CounterSignal& signal)
    {
        for (const ModelPtr<T>& counter : DB::Dynamic().GetModels<T>())
            if (counter->State.get() == CounterState::InProgress && counter->IntType() == signal.IntType &&
                CanIncrement(*counter, signal))
                IncrementCounter(*counter, signal.Count);
    }

protected:
    virtual bool CanIncrement(T& counter, const CounterSignal& signal) = 0;

    /// Whoever watches the counter may fail: that is logged, and counting goes on.
    virtual void IncrementCounter(T& counter, std::int64_t count)
    {
        if (counter.State.get() != CounterState::InProgress)
            return;
        try {
            counter.Increment(count);
        } catch (const std::exception& error) {
            logError("Unable to count " + counter.Identifier + ": " + error.what(), counter.Id());
        }
        if (counter.State.get() == CounterState::Completed)
            signalBus->Fire(CounterCompleteSignal(&counter));
    }

    Inject<SignalBus> signalBus;
};

} // namespace nightlatch
