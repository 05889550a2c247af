/*
 * Keeps the pawn shop's cash limit and tells which items can be sold. Each tick goes to
 * CheckDailyReset, which either updates the countdown or refills the cash from the config; sales
 * lower it through TakeCashFromBucket.
 */
#include "Game/Managers/Player/PawnShopManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"

namespace nightlatch {

void PawnShopManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.runtime("CashLeft", {_cashLeft});
    d.computed<&PawnShopManager::TimeToRefresh, &PawnShopManager::HasItemsForSell>();
    d.operation<&PawnShopManager::TakeCashFromBucket>();
}

Task<> PawnShopManager::Initialize()
{
    _cashLeft = _savegameManager->Player()->pawnShopCashLeft;
    _timeProvider->onTick().connect(_disposable, [this](DateTime now) { CheckDailyReset(now); });
    return doneTask();
}

void PawnShopManager::TakeCashFromBucket(int amount)
{
    // Stops at zero: taking 80 from 50 leaves 0.
    _cashLeft.set(std::max(0, _cashLeft.get() - amount));
}

void PawnShopManager::CheckDailyReset(DateTime now)
{
    constexpr TimeSpan H24 = TimeSpan::hours(24);
    const Property<DateTime>& lastReset = _savegameManager->Player()->pawnShopLastReset;
    const TimeSpan elapsed = now - NoLaterThan(now, lastReset);
    // Counts 24 hours from the last reset, not calendar days: after 20 hours, 4 are left.
    if (elapsed < H24)
        return _timeToRefresh.set(H24 - elapsed);
    // Set, not added: several days away still give one limit's worth.
    _cashLeft.set(_configProvider->Get<int>(ConfigKeys::PawnShopCashDailyLimit));
    lastReset.set(now);
    _timeToRefresh.set({});
}

bool PawnShopManager::IsForSale(const Item& item) const
{
    // The origin and the mission manager may both be absent, so each is tested before use. Loot
    // that belongs to a mission, by its spawn point or as an objective, is held back.
    const ModelPtr<ItemSpawnInfo> origin = item.SpawnpointInfo.Model();
    return item.count.get() > 0 && IsLoot(item.type.get()) && !(origin && origin->missionActivable) &&
           !(_missionManager && _missionManager->GetAssociatedMissionObjective(item));
}

bool PawnShopManager::HasItemsForSell() const
{
    return std::ranges::any_of(_savegameManager->Player()->AllItems(),
                               [this](const ModelPtr<Item>& item) { return IsForSale(*item); });
}

} // namespace nightlatch
