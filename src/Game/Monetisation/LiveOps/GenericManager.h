#pragma once

#include "Architecture/States/ILifetime.h"
#include "Data/LiveOps/AbstractCounterManager.h"
#include "Data/LiveOps/Generic.h"
#include "Game/Interfaces/Monetisation/IGenericManager.h"

namespace nightlatch {

class GenericFactory;
class IAnalytics;
class IConfigProvider;
class INotificationManager;
class ISavegameManager;
class ITimeProvider;
struct DailyMissionClaimSignal;

/// The missions of the day: draws new ones when the old ones have had their day, and counts for them.
class GenericManager final : public AbstractCounterManager<Generic>, public IGenericManager, public ILifetime
{
public:
    /// What to fire when something happened that may count.
    static CounterSignal Create(CounterType type, std::int64_t count, ContextPtr<ICounterContext> context = {})
    {
        return CounterSignal(type, count, std::move(context));
    }
    static CounterSignal Create(CounterType type, const GenericContext& context) { return Create(type, 1, context); }

    Task<> Initialize() override;
    void Dispose() override {}

    void UpdateNotification(const CounterCompleteSignal& signal);
    void HideNotification(const DailyMissionClaimSignal& signal);
    void describe(Description& d);

protected:
    bool CanIncrement(Generic& mission, const CounterSignal& signal) override;

private:
    void CheckIfMissionsShouldReset();
    void GenerateMissions(int points, int count);
    void AnnounceTomorrow();

    InjectOptional<INotificationManager> _notificationManager;
    Inject<ITimeProvider> _timeProvider;
    Inject<GenericFactory> _genericFactory;
    Inject<ISavegameManager> _savegameManager;
    Inject<IConfigProvider> _configProvider;
    InjectOptional<IAnalytics> _analytics;
};

} // namespace nightlatch
