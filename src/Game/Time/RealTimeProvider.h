#pragma once

#include "Architecture/States/ILifetime.h"
#include "Database/ITimeProvider.h"
#include "engine/core/types.h"

namespace nightlatch {

/// The clock of the game. Timers follow the device's time; the world's days pass 60 times as fast, and begin anew at
/// each start of the program.
class RealTimeProvider final : public Owner, public ITimeProvider, public ILifetime
{
public:
    static constexpr int SecondsScaler = 60;

    DateTime Now() const override;
    Event<DateTime>& onTick() override { return tick; }
    /// The time in the world.
    DateTime ScaledNow() const;
    /// For graphs: 13.5 is half past one in the afternoon.
    double ScaledHour() const { return ScaledNow().timeOfDay().totalHours(); }

    Task<> Initialize() override;
    void Dispose() override { _disposable.clear(); }
    void describe(Description& d);

private:
    DateTime _startDate = DateTime::of(2022, 9, 23, 6);
    DateTime _referenceTime; // UTC: the world knows no time zones and no summer time
    Event<DateTime> tick;
    Subscriptions _disposable{*this};
};

} // namespace nightlatch
