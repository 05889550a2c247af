#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Monetisation/IDailyRewardsManager.h"
#include "Utils/Engine.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IConfigProvider;
class ISavegameManager;
class ITimeProvider;
class Player;
class RewardFactory;
class SignalBus;
class XPopup;

/// Unlocks the next reward of the calendar when the player comes home and 24 hours have passed since the last one.
class DailyRewardsManager final : public Owner, public IDailyRewardsManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override {}

    void HidePopup() override;
    void ShowPopup() override;
    void describe(Description& d);

private:
    /// Brings the player's days in line with the authored ones. Those that he has or can have stay.
    bool FillCalendar(Player& player);

    Inject<ITimeProvider> _timeProvider;
    Inject<RewardFactory> _rewardFactory;
    Inject<ISavegameManager> _savegameManager;
    Inject<SignalBus> _signalBus;
    Inject<IConfigProvider> _configProvider;
    Ref<XPopup> popup;
};

} // namespace nightlatch
