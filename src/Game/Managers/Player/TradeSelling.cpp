/*
 * Sells the player's things, either to the pawn shop or through RuzuvOda. Both ways of selling
 * first get the item out of his keeping with Take, then pay him through the rewards manager, and
 * end in FinishSale, which tells the rest of the game, reports, saves and plays a sound. Nothing
 * is paid or marked as sold unless Take succeeds. A pawn shop sale may also draw on the shop's own
 * cash.
 */
#include "Game/Managers/Player/Trade.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/RuzuvOdaOffer.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/World/NoiseEnums.h"
#include "Database/DB.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IPlayerSafeManager.h"
#include "Game/Interfaces/Player/IPawnShopManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "GraphUtils/Macro/Macros.h"

namespace nightlatch {

// -------------------------------------------------------------------------------------------------- out of his keeping

bool Trade::Take(Item& item)
{
    // The inventory comes first. Only when it doesn't give the item up are the trunk and the safe
    // tried, and then only for something the player owns.
    if (_inventoryManager->Remove(item))
        return true;
    const ModelPtr<Item> keep = &item; // his may be the last reference
    if (!_savegameManager->Player()->Owns(item))
        return false;
    // A stack of 3 goes down to 2 and stays where it is. A single item gives 0, so it must be
    // taken out first, and a failure there leaves the count as it was.
    const int left = item.count.get() - 1;
    if (left <= 0 && !TakeOut(item))
        return false;
    // A count that was already 0 would give -1, so it is held at 0.
    item.count.set(std::max(0, left));
    return true;
}

bool Trade::TakeOut(Item& item)
{
    // The trunk is tried before the safe. Without a car, or when the trunk doesn't hold the item,
    // the safe manager's answer decides.
    const ModelPtr<Car> car = _savegameManager->Player()->Car();
    if (!car || !car->trunkItems.remove(ModelReference<Item>(item)))
        return _playerSafeManager->Remove(item);
    if (!item.isTemporal)
        DB::Dynamic().MakeTemporal(item);
    return true;
}

// ------------------------------------------------------------------------------------------------------------ he sells

ModelPtr<Item> Trade::ItemToSell(const ShopItemTemplate& goods) const
{
    const ModelPtr<Item> offered = goods.Item();
    const ModelPtr<Item> item = offered ? _savegameManager->Player()->GetItemToSell(*offered) : nullptr;
    const bool isPawnShop = goods.ShopSource.get() == ShopItemSource::PawnShop;
    // Only the pawn shop may turn down an item he has. For other sources IsForSale isn't asked.
    return item && isPawnShop && !_pawnShopManager->IsForSale(*item) ? nullptr : item;
}

bool Trade::Sell(const ShopItemTemplate& goods, const ModelPtr<Item>& item)
{
    const int paid = ShopsMacro::GetItemSellPrice(goods); // as it was shown to him
    if (!item || !Take(*item))
        return RefuseToSell(goods.Item());
    const bool isPawnShop = goods.ShopSource.get() == ShopItemSource::PawnShop;
    if (!isPawnShop)
        item->wasSoldOnRuzuvOda.set(true);
    else if (const ModelPtr<Resource> price = goods.Price(); price && price->type == ResourceType::SoftCurrency)
        TakeCash(price->amount);
    _rewardsManager->RewardResource(ResourceType::SoftCurrency, paid, GetAnalyticsShopName(goods), item->name.get());
    std::vector<Parameter> report{{ParametersName::StringValue1, goods.name.get()}};
    // Read after TakeCash, so the report holds what is left once this sale is done.
    if (isPawnShop)
        report.push_back({ParametersName::IntValue1, _pawnShopManager->CashLeft().get()});
    FinishSale(item, isPawnShop ? ShopType::PawnShop : ShopType::RuzuvOda, paid, report);
    return true;
}

bool Trade::Sell(RuzuvOdaOffer& request)
{
    const ModelPtr<RuzuvOdaOfferTemplate> authored = request.Template();
    const ModelPtr<Item> wanted = authored ? authored->TargetItem() : nullptr;
    const ModelPtr<Resource> price = authored ? authored->SellPrice() : nullptr;
    // An offer that is already sold stops here, before anything is taken, so it can't pay twice.
    if (!wanted || !price || request.status.get() == OfferStatus::Sold)
        return false;
    const ModelPtr<Item> item = _savegameManager->Player()->GetItemToSell(*wanted);
    if (!item || !Take(*item))
        return RefuseToSell(wanted);
    request.status.set(OfferStatus::Sold);
    _rewardsManager->RewardResource(*price, "RuzuvOda", item->name.get() + "_" + textOf(request.Type));
    FinishSale(item, ShopType::RuzuvOda, price->amount, {{ParametersName::StringValue1, request.name.get()}});
    return true;
}

bool Trade::RefuseToSell(const ModelPtr<Item>& wanted)
{
    // If he has the item although it couldn't be sold, the toast speaks of a mission item,
    // otherwise of one that wasn't found.
    const bool isForJob = wanted && _savegameManager->Player()->HasItem(*wanted);
    return Refuse(isForJob ? "Toasts.dont_drop_mission_item" : "Toasts.unable_to_find_item_in_inventory");
}

void Trade::FinishSale(const ModelPtr<Item>& item, ShopType shop, int paid, const std::vector<Parameter>& report)
{
    const bool isPawnShop = shop == ShopType::PawnShop;
    _signalBus->Fire(SoldItemSignal(item, shop, paid));
    Report(textOf(shop), report);
    _signalBus->Fire(CounterSignal(CounterType::Selling, 1, GenericContext(isPawnShop, -1, item)));
    // By now the item is gone, the reward given and the offer marked, so the save holds the whole
    // sale.
    Save();
    _audioManager->PlayOneShot(
        AudioChannel::SFX,
        (isPawnShop ? _worldConfiguration->ItemSellPawnshopSFX : _worldConfiguration->ItemSellRuzuvodaSFX).Model());
}

void Trade::TakeCash(int amount)
{
    const int before = _pawnShopManager->CashLeft().get();
    _pawnShopManager->TakeCashFromBucket(amount);
    // Only the step from some cash to none counts: 50 less 50 fires the signal, while a bucket
    // that was at 0 before stays silent.
    if (before <= 0 || _pawnShopManager->CashLeft().get() > 0)
        return;
    _signalBus->Fire(PawnShopEmptySignal());
    Report(AnalyticsEnums::PawnShop, {{ParametersName::StringValue1, "PawnShopEmpty"}, {ParametersName::IntValue1, 0}});
}

} // namespace nightlatch
