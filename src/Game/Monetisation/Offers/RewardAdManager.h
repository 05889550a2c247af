#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Monetisation/IRewardAdManager.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IAdsService;
class IConfigProvider;
class IRewardsManager;
class ISavegameManager;
class ITimerManager;
class Player;
class RewardFactory;
class SignalBus;

/// Offers a reward for a while, then none for a while, and so on. The timers are the player's, so they go on while the
/// game is closed.
class RewardAdManager final : public Owner, public IRewardAdManager, public ILifetime
{
public:
    // Settings of the device that say whether the player has had the reward for visiting the pages.
    static constexpr char CommunityChatKey[] = "CommunityChatReward", SocialPageKey[] = "SocialPageReward";

    Task<> Initialize() override;
    void Dispose() override { _disposables.clear(); }

    const ReadOnlyProperty<bool>& IsAdAvailable() const override { return _isAdAvailable; }
    const ReadOnlyProperty<ModelPtr<RewardTemplate>>& Reward() const override { return _reward; }
    const ReadOnlyProperty<TimeSpan>& TimeLeft() const override { return _timeLeft; }
    bool IsOnOffer() const { return _isAdAvailable.get(); }
    void Watch() override;
    void describe(Description& d);

private:
    void Update();
    void ChangePhase(Player& player);
    ModelPtr<RewardTemplate> DrawReward() const;
    void Give(const ModelPtr<RewardTemplate>& reward);

    Inject<ISavegameManager> savegameManager;
    Inject<IAdsService> adsService;
    Inject<IConfigProvider> configProvider;
    Inject<ITimerManager> timerManager;
    Inject<IRewardsManager> rewardsManager;
    Inject<RewardFactory> rewardFactory;
    Inject<SignalBus> signalBus;

    Property<bool> _isAdAvailable;
    Property<ModelPtr<RewardTemplate>> _reward;
    Property<TimeSpan> _timeLeft;
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
