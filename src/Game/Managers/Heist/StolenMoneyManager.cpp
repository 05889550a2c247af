/*
 * Sums up the prices of found cash and pays the total to the player when ApplyStolen is called.
 */
#include "Game/Managers/Heist/StolenMoneyManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Data/Items/Item.h"
#include "Data/Signals/ItemSignals.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"

namespace nightlatch {

void StolenMoneyManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.runtime("Amount", {_amount});
    d.operation<&StolenMoneyManager::Add, &StolenMoneyManager::Clear, &StolenMoneyManager::ApplyStolen>();
}

void StolenMoneyManager::Add(Item& item)
{
    if (item.type.get() != ItemType::Money)
        throw std::logic_error("Provided item isn't money. Is that supposed to happen?");
    // Notes of 50 and 20 make 70. No flag is checked here, so each call adds the price again, even
    // for the same item.
    _amount.set(_amount.get() + item.price.get());
}

void StolenMoneyManager::ApplyStolen()
{
    const int amount = _amount.get();
    _playerResourcesManager->AddPlayerMoney(amount, AnalyticsEnums::ResourceOriginDefault, "StolenMoney");
    _signalBus->Fire(StolenMoneySignal(amount));
    // Fill gets this manager, so Amount must not be reset until it has returned.
    _summaryManager->Fill(*this);
    _amount.set(0);
}

} // namespace nightlatch
