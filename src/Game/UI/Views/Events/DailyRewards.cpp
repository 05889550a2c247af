/*
 * Shows the calendar of daily rewards and hands out the one that is tapped. When the popup starts,
 * it rents a card for each reward of the player and gives it its number. A tap on a card closes
 * the popup through the manager, gives the reward and asks for a save.
 */
#include "Game/UI/Views/Events/DailyRewards.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "Database/Found.h"
#include "Game/Interfaces/Monetisation/IDailyRewardsManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/UI/Views/Cards/ItemDisplayView.h"

namespace nightlatch {

namespace Rewards {

void DailyRewardView::describe(Description& d)
{
    View::describe(d);
    // Missions has a DailyRewardView too, hence the name with its namespace.
    d.called<Rewards::DailyRewardView>("Rewards::DailyRewardView");
    d.authored(NAMED(itemDisplayView, availableItemDisplayView));
    d.runtime(NAMED(state, number, isLast, numberText));
    d.operation<&DailyRewardView::OnReceiveButtonClicked>();
}

void DailyRewardView::ModelBound(const ModelPtr<Reward>& reward)
{
    if (!reward)
        return;
    state.set(reward->state.get());
    // A card may lack either display; those it has get the same template.
    for (const Ref<ItemDisplayView>& card : {itemDisplayView, availableItemDisplayView})
        if (card)
            card->Bind(reward->Template());
}

void DailyRewardView::SetNumber(int day)
{
    number.set(day);
    numberText.set(std::string(LocalizedThing("UI.day")) + " " + std::to_string(day));
}

void DailyRewardView::OnReceiveButtonClicked()
{
    _dailyRewardsManager->HidePopup();
    _rewardsManager->GiveReward(Model(), "Game", "LR_DAY_" + std::to_string(number.get()), true);
    // Fired after the reward is given, so that the save is asked for with the reward already
    // handed over.
    signalBus->Fire(SaveGameSignal());
}

void DailyRewardsViewPool::describe(Description& d)
{
    ViewPool::describe(d);
    d.called<Rewards::DailyRewardsViewPool>("Rewards::DailyRewardsViewPool");
}

} // namespace Rewards

void DailyRewardsPopup::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(_rewardsViewPool));
}

void DailyRewardsPopup::onStarted()
{
    XPopupBehaviour::onStarted();
    FillRewards();
}

void DailyRewardsPopup::FillRewards()
{
    const auto days = Found(_savegameManager->Player()->dailyRewards);
    _rewardsViewPool->Hide();
    // Days count from 1: of seven rewards, index 6 becomes day 7 and is marked as the last.
    for (std::size_t i = 0; i < days.size(); ++i)
        _rewardsViewPool->Rent(*this, days[i], [day = int(i) + 1, last = i + 1 == days.size()](auto& card) {
            card.SetNumber(day);
            if (last)
                card.SetLast();
        });
}

} // namespace nightlatch
