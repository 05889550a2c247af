#pragma once

#include "Architecture/States/ILifetime.h"
#include "Data/LiveOps/AbstractCounterManager.h"
#include "Data/LiveOps/LiveOpsCounter.h"
#include "Game/Interfaces/Monetisation/ILiveOpsManager.h"

namespace nightlatch {

class ITimeProvider;
class LiveOpsCounterFactory;
struct LiveOpsCounterClaimed;

/// The player's side of the events: makes the goals of those that run, and counts for them.
class LiveOpsManager final : public AbstractCounterManager<LiveOpsCounter>, public ILiveOpsManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    const std::vector<ModelPtr<LiveOps>>& CurrentOps() const override { return _activeLiveOps; }

    /// Pays the points, as long as the goal's day lasts.
    void OnCounterClaimed(const LiveOpsCounterClaimed& signal);
    void describe(Description& d);

protected:
    bool CanIncrement(LiveOpsCounter& counter, const CounterSignal& signal) override;

private:
    static void ForgetPurchases(const LiveOps& liveOps);
    ModelPtr<LiveOps> Begin(LiveOps& liveOps);

    Inject<ITimeProvider> _timeProvider;
    Inject<LiveOpsCounterFactory> _counterFactory;
    std::vector<ModelPtr<LiveOps>> _activeLiveOps;
    std::vector<ModelPtr<LiveOpsCounter>> _goals; // of all their days
};

} // namespace nightlatch
