/*
 * Offers a deal as one call that either refuses with a toast or carries it through and returns
 * true. NeedOf, IsBought and KnowsWhatItTakes only ask and show nothing. The private helpers hold
 * what the deals share, such as Refuse for the toast, and Save and FinishPurchase for the end. The
 * fields are all injected services, so what a deal changes lives in them or in the player, not in
 * this class.
 */
#pragma once

#include "Data/Shops/ShopEnums.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IAdsService;
class IAnalytics;
class IAudioManager;
class IInventoryManager;
class IPawnShopManager;
class IPlayerResourcesManager;
class IPlayerSafeManager;
class IRewardsManager;
class ISavegameManager;
class IShopOfferManager;
class IToastsManager;
class LocalizedThing;
class ShopItemFactory;
class SignalBus;
class SkillFactory;
class WorldConfiguration;
struct Parameter;

/// In this order: goods, price, signals and reports, the save, the sound. TradeSelling.cpp has what he gives away.
class Trade final : public Owner, public ITrade
{
public:
    bool Take(Item& item) override;
    bool TakeOut(Item& item) override;

    ModelPtr<Item> ItemToSell(const ShopItemTemplate& goods) const override;
    bool Sell(const ShopItemTemplate& goods, const ModelPtr<Item>& item) override;
    bool Sell(RuzuvOdaOffer& request) override;

    // Tells only the first unmet need, and the price is no part of it.
    ShopItemNeed NeedOf(const ShopItemTemplate& goods) const override;
    bool IsBought(const ShopItemTemplate& goods) const override;
    // False also for goods paid with real money, which come through their offer instead.
    bool Buy(ShopItemTemplate& goods) override;
    // Not a silent question: it shows a toast when the answer is no.
    bool CanPay(const ShopItemTemplate& goods, int packs) override;
    bool BuyPacks(ShopItemTemplate& goods, int packs) override;
    bool Pay(ResourceType type, int price, const std::string& origin, const std::string& source,
             const std::function<void()>& deed) override;
    // The deed is dropped if the owner is gone when the ad ends.
    void WatchAd(const Owner& owner, std::function<void()> deed) override;

    bool KnowsWhatItTakes(const SkillTemplate& skill) const override;
    bool Learn(SkillTemplate& skill, bool isFree) override;

    bool Claim(Generic& mission) override;
    bool Claim(LiveOpsCounter& goal) override;

    void describe(Description& d);

private:
    /// For the reports and for the origin of money.
    static std::string GetAnalyticsShopName(const ShopItemTemplate& goods);
    bool Refuse(const LocalizedThing& reason);
    void Report(const std::string& event, const std::vector<Parameter>& parameters);
    void Save();

    bool RefuseToSell(const ModelPtr<Item>& wanted);
    void TakeCash(int amount);
    void FinishSale(const ModelPtr<Item>& item, ShopType shop, int paid, const std::vector<Parameter>& report);

    // Empty when he may buy. It only finds the reason; Buy shows it.
    LocalizedThing RefusalOf(const ShopItemTemplate& goods) const;
    void FinishPurchase();
    // Shows the toast itself when the backpack is full, so the caller just returns false.
    bool HandOver(ShopItemTemplate& goods, int count, const std::string& shop);

    Inject<IAdsService> _adsService;
    // May be missing, so it is tested before each report; a deal goes through without it.
    InjectOptional<IAnalytics> _analytics;
    Inject<IAudioManager> _audioManager;
    Inject<IInventoryManager> _inventoryManager;
    Inject<IPawnShopManager> _pawnShopManager;
    Inject<IPlayerResourcesManager> _playerResources;
    Inject<IPlayerSafeManager> _playerSafeManager;
    Inject<IRewardsManager> _rewardsManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<IShopOfferManager> _shopOfferManager;
    Inject<IToastsManager> _toastsManager;
    Inject<ShopItemFactory> _itemFactory;
    Inject<SignalBus> _signalBus;
    Inject<SkillFactory> _skillFactory;
    Inject<WorldConfiguration> _worldConfiguration;
};

} // namespace nightlatch
