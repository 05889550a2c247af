/*
 * Declares the ban as other code sees it: whether it holds, how long it still lasts, and ways to
 * shorten or lift it. No flag is kept here; the state follows from the player's timer.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Player/IBanManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IConfigProvider;
class ISavegameManager;
class ISummaryManager;
class ITimeProvider;
class ITimerManager;

/// The ban begins when the player comes to the hideout from jail, each time anew.
class BanManager final : public Owner, public IBanManager, public ILifetime
{
public:
    Task<> Initialize() override;
    // Nothing to undo by hand: the timer connections are made with this object as owner.
    void Dispose() override {}

    // At exactly zero time left the ban is over.
    bool IsBan() const override { return GetTimeLeft() > TimeSpan(); }
    TimeSpan GetTimeLeft() const override;
    float GetTimeLeftRatio() const override;
    void Advance(TimeSpan by) override;
    void Lift() override { TimerEnd(); }

    void describe(Description& d);

private:
    TimeSpan BanTime() const;
    void TimerEnd();

    Inject<IConfigProvider> _configProvider;
    Inject<ISavegameManager> _savegameManager;
    Inject<ISummaryManager> _summaryManager;
    Inject<ITimeProvider> _timeProvider;
    Inject<ITimerManager> _timerManager;
};

} // namespace nightlatch
