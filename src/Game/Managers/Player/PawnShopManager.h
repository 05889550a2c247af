/*
 * Hands out the remaining cash and the time to the next refresh as read-only references to two
 * private properties, so others can read both but set neither.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Player/IPawnShopManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IConfigProvider;
class IMissionNewManager;
class ISavegameManager;
class ITimeProvider;

class PawnShopManager final : public Owner, public IPawnShopManager, public ILifetime
{
public:
    Task<> Initialize() override;
    // Ends the subscriptions only; the cash and the time keep their last values.
    void Dispose() override { _disposable.clear(); }

    const ReadOnlyProperty<int>& CashLeft() const override { return _cashLeft; }
    const ReadOnlyProperty<TimeSpan>& TimeToRefresh() const override { return _timeToRefresh; }
    void TakeCashFromBucket(int amount) override;
    bool IsForSale(const Item& item) const override;
    bool HasItemsForSell() const override;

    void describe(Description& d);

private:
    void CheckDailyReset(DateTime now);

    Property<int> _cashLeft; // the player's own
    Property<TimeSpan> _timeToRefresh;
    Subscriptions _disposable{*this};

    Inject<IConfigProvider> _configProvider;
    // The only dependency here that may be missing, so test it before use.
    InjectOptional<IMissionNewManager> _missionManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<ITimeProvider> _timeProvider;
};

} // namespace nightlatch
