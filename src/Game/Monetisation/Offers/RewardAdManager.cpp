/*
 * Alternates between two phases, a reward on offer for watching an ad and a cooldown without one.
 * The phase lives in the player's data as a reward and a timer, so it outlasts the session; Update
 * moves it on when the timer has completed and publishes the reward, its availability and the time
 * left. Watching the ad gives the reward and ends the offer early.
 */
#include "Game/Monetisation/Offers/RewardAdManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Ads/IAdsService.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Variables/Saved.h"
#include "Database/Found.h"
#include "Database/ITimerManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/files/settings.h"

namespace nightlatch {

void RewardAdManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.computed<&RewardAdManager::IsOnOffer>();
    d.operation<&RewardAdManager::Watch>();
}

Task<> RewardAdManager::Initialize()
{
    if (!the<Settings>().find(CommunityChatKey))
        signalBus->Fire(ShowUINotification(XIdentifierNames::Settings_CommunityChat.text));
    if (!the<Settings>().find(SocialPageKey))
        signalBus->Fire(ShowUINotification(XIdentifierNames::Settings_SocialPage.text));

    // The saved timer is restored before Update is hooked up, since Update judges the phase by the
    // timer's state.
    if (const ModelPtr<Timer> timer = savegameManager->Player()->rewardAdTimer.Model())
        timerManager->Restore(*timer);
    adsService->IsRewardedAdAvailable().observe(_disposables, [this](bool) { Update(); });
    the<Frame>().every(
        1, _disposables, [this] { Update(); }, Pace::Real);
    return doneTask();
}

void RewardAdManager::Update()
{
    // Hides the offer without touching the saved phase. A timer that completes meanwhile is dealt
    // with once an ad is available again.
    if (!adsService->IsRewardedAdAvailable().get() || !Saved().HasFinishedTutorial5Part.get()) {
        _isAdAvailable.set(false);
        _reward.set(nullptr);
        return;
    }
    Player& player = *savegameManager->Player();
    const ModelPtr<Timer> last = player.rewardAdTimer.Model();
    if (!last || last->state.get() == TimerState::Completed)
        ChangePhase(player);
    _reward.set(player.rewardAdReward.Model());
    _isAdAvailable.set(_reward.get() != nullptr);
    // The timer is read again because ChangePhase may have replaced the one in last.
    if (const ModelPtr<Timer> timer = player.rewardAdTimer.Model(); timer && _isAdAvailable.get())
        _timeLeft.set(timer->endTime.get() - the<Clock>().now());
}

void RewardAdManager::ChangePhase(Player& player)
{
    if (const ModelPtr<Timer> last = player.rewardAdTimer.Model())
        timerManager->Destroy(*last);
    // Has to be read before the reward is replaced, as it also chooses the timer below.
    const bool wasOnOffer = player.rewardAdReward.Model() != nullptr;
    player.rewardAdReward.SetModel(wasOnOffer ? nullptr : DrawReward());
    // The units differ: a value of 30 means 30 seconds of cooldown but 30 minutes of offer. If the
    // draw gave no reward the offer's timer runs all the same, and the next change draws again
    // instead of starting a cooldown.
    const auto next =
        wasOnOffer
            ? timerManager->Create("reward_ad_cooldown",
                                   TimeSpan::seconds(configProvider->Get<int>(ConfigKeys::RewardAdCooldown)),
                                   TimerType::Single)
            : timerManager->Create("reward_ad", TimeSpan::minutes(configProvider->Get<int>(ConfigKeys::RewardAdTime)),
                                   TimerType::Single);
    player.rewardAdTimer.SetModel(next->Timer);
}

ModelPtr<RewardTemplate> RewardAdManager::DrawReward() const
{
    const auto name = configProvider->Get<std::string>(ConfigKeys::RewardAdList);
    const auto list = DB::DataLists().GetByName<TemplateReference<RewardTemplate>>(name);
    // A missing list and an empty one both end in null, with a message of their own, and pick is
    // never called on an empty list.
    auto rewards = list ? Found(list->list) : std::vector<ModelPtr<RewardTemplate>>();
    if (!list)
        logError("Cannot find reward ad list: " + name);
    else if (rewards.empty())
        logError("Invalid or empty reward ad list: " + name);
    return rewards.empty() ? nullptr : the<Random>().pick(rewards);
}

// What he watches it for is his, even if the offer ends meanwhile.
void RewardAdManager::Watch()
{
    if (_isAdAvailable.get())
        adsService->ShowRewardedAd(
            *this, [this, reward = _reward.get()] { Give(reward); }, "");
}

void RewardAdManager::Give(const ModelPtr<RewardTemplate>& what)
{
    const ModelPtr<nightlatch::Reward> reward = rewardFactory->Temporal(*what);
    reward->state.set(RewardState::Available);
    rewardsManager->GiveReward(reward, "", "");
    Player& player = *savegameManager->Player();
    // If the offer ran out during the ad, a cooldown or another reward may have taken its place,
    // and that phase goes on undisturbed.
    if (player.rewardAdReward.Model() == what)
        ChangePhase(player);
    // Publishes the new phase at once instead of at the next tick. The save is asked for last,
    // when both the reward and the phase have changed.
    Update();
    signalBus->Fire(SaveGameSignal());
}

} // namespace nightlatch
