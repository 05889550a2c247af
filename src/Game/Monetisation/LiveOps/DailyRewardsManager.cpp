/*
 * Brings the player's reward calendar in line with the configured list and opens the next day when
 * it is due. Initialize first calls FillCalendar, then searches the updated player.dailyRewards
 * for a day to collect or to open, and last fires the save signal and queues the popup.
 */
#include "Game/Monetisation/LiveOps/DailyRewardsManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Reward.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Variables/Saved.h"
#include "Database/Found.h"
#include "Database/ITimeProvider.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/log.h"

namespace nightlatch {

void DailyRewardsManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Hideout));
}

Task<> DailyRewardsManager::Initialize()
{
    Player& player = *_savegameManager->Player();
    if (!FillCalendar(player))
        return doneTask();

    const auto rewards = Found(player.dailyRewards);
    const auto firstThatIs = [&](RewardState state) {
        return std::ranges::find(rewards, state, [](const ModelPtr<Reward>& reward) { return reward->state.get(); });
    };
    const bool isTaught = Saved().HasFinishedTutorial5Part.get();
    bool readyToCollect = isTaught && firstThatIs(RewardState::Available) != rewards.end();
    const DateTime now = _timeProvider->Now(), last = NoLaterThan(now, player.dailyRewardReceived);
    // The 24 hours run from the opening, not the collecting: after Monday 10:00 the next day can
    // open from Tuesday 10:00. After three days away still only one opens, because the time starts
    // again at now.
    if (!readyToCollect && now - last >= TimeSpan::hours(24))
        if (const auto next = firstThatIs(RewardState::Locked); next != rewards.end()) {
            (*next)->state.set(RewardState::Available);
            player.dailyRewardReceived.set(now);
            // Before the tutorial part is finished a day can open, but neither save signal nor
            // popup follows.
            readyToCollect = isTaught;
        }
    if (readyToCollect) {
        _signalBus->Fire(SaveGameSignal());
        ShowPopup();
    }
    return doneTask();
}

bool DailyRewardsManager::FillCalendar(Player& player)
{
    const auto name = _configProvider->Get<std::string>(ConfigKeys::DailyRewardsListName);
    const auto list = DB::DataLists().GetByName<TemplateReference<RewardTemplate>>(name);
    if (!list) {
        logError("daily rewards list could not be found! " + name); // the player comes home all the same
        return false;
    }
    auto days = Found(list->list);
    // A configured 7 keeps 7 of 30 days; a negative count becomes 0 before the cast could turn it
    // into a huge number.
    days.resize(
        std::min(days.size(), std::size_t(std::max(0, _configProvider->Get<int>(ConfigKeys::DailyRewardsCount)))));

    std::vector<ModelPtr<Reward>> rewards; // none for one that a save has lost: it comes again, in its place
    for (const ModelReference<Reward>& reward : player.dailyRewards)
        rewards.push_back(reward.Model());
    // Also true for an empty calendar, so a new player starts here as well.
    if (std::ranges::all_of(
            rewards, [](const auto& reward) { return !reward || reward->state.get() == RewardState::Collected; })) {
        for (const ModelPtr<Reward>& reward : Found(player.dailyRewards))
            DB::Dynamic().Delete(*reward);
        rewards.clear();
    }
    // Entry i is matched with day i. A lost or still locked entry takes the configured reward,
    // while an opened or collected one stays unless IsRuntime() is false.
    for (std::size_t i = 0; i < days.size(); ++i) {
        const ModelPtr<Reward> reward = _rewardFactory->Unique(*days[i]);
        if (i >= rewards.size())
            rewards.push_back(reward);
        else if (!rewards[i] || (rewards[i] != reward && rewards[i]->state.get() == RewardState::Locked))
            rewards[i] = reward;
        else if (!rewards[i]->IsRuntime()) { // the content has lost it
            // The state moves over, so a collected day is not offered again.
            reward->state.set(rewards[i]->state.get());
            rewards[i] = reward;
        }
    }
    // With 7 days and 10 saved rewards the loop ends at 7, and rewards 8 to 10 stay unless they
    // are lost.
    std::erase(rewards, nullptr); // of a calendar that was longer
    player.dailyRewards.assign({rewards.begin(), rewards.end()});
    return true;
}

void DailyRewardsManager::ShowPopup()
{
    // The popup goes into a queue, so its pointer is taken in the callback, once it has been
    // created.
    XPopup::Create(*this, XPopupNames::DailyRewardsPopup)
        .OnCreated([this](XPopup& created) { popup = &created; })
        .AddToQueue();
}

void DailyRewardsManager::HidePopup()
{
    if (popup)
        popup->Hide();
    popup = nullptr;
}

} // namespace nightlatch
