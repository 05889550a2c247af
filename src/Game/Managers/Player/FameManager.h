#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Player/IBanManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IConfigProvider;
class ISummaryManager;
class ITimerManager;

/// Back at the hideout, the player's fame in the city grows by the highest alert there, and falls after some hours.
/// Until then further burglaries add nothing.
class FameManager final : public Owner, public IFameManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}
    void NewID(City& city) override;
    void describe(Description& d);

private:
    void Grow(City& city);
    void TimerEnd(City& city);
    void DropTimer(City& city);

    Inject<IConfigProvider> _configProvider;
    Inject<ISummaryManager> _summaryManager;
    Inject<ITimerManager> _timerManager;
};

} // namespace nightlatch
