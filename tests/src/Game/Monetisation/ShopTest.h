/*
 * Gives the shop tests a player, fake ads, a clock they can set and the managers for inventory,
 * safe and rewards. The shop itself is not started by the constructor: a test makes its offers,
 * calls startShop() and then buys by signal. Tests that need no shop can use the rest alone.
 */
#pragma once

#include "tests/src/Database/TestClock.h"
#include "tests/src/Game/Managers/Player/EconomyTest.h"

#include "Data/Factories/RewardFactory.h"
#include "Data/Factories/ShopOfferFactory.h"
#include "Data/Shops/Resource.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/ShopSignals.h"
#include "Data/Variables/Saved.h"
#include "Database/ITimerManager.h"
#include "Game/Managers/Items/InventoryManager.h"
#include "Game/Managers/Player/RewardsManager.h"
#include "Game/Monetisation/Offers/IAPManager.h"
#include "Game/Monetisation/Offers/ShopOfferManager.h"
#include "XGUI/Signals/UISignals.h"

/// A burglar with offers to choose from.
namespace nightlatch {

class Shopping : public Economy
{
protected:
    Shopping()
    {
        openScreen();
        // The fixture and the save share this one runtime player, so a change made through either
        // is seen by both.
        player = save.player = DB::Dynamic().Instantiate(*make<Player>());
        ads = &offer<FakeAds>();
        clock = &offer<TestClock>();
        offer<RewardFactory>();
        offer<ShopOfferFactory>();
        start<InventoryManager>();
        start<PlayerSafeManager>();
        start<RewardsManager>();
    }

    /// Sells so many diamonds.
    ModelPtr<ShopOfferTemplate> makeOffer(int diamonds, const char* name = "offer")
    {
        // An offer holds a reward template, which in turn points at a base reward. The base says
        // that it is a resource, the template which one and how many.
        const auto reward = make<RewardTemplate>();
        const auto kind = make<Reward>();
        kind->Type.set(RewardType::Resource);
        reward->baseModel.SetModel(kind);
        reward->resource.set(ResourceType::HardCurrency);
        reward->amount.set(diamonds);
        const auto offer = make<ShopOfferTemplate>(name);
        offer->baseModel.SetModel(make<ShopOffer>());
        offer->reward.SetModel(reward);
        return offer;
    }
    /// Both need each other.
    void startShop()
    {
        // Both are on offer before either is injected, since each looks for the other. They are
        // initialized only after that, the shop first, and get() waits for each to finish.
        purchases = &offer<IAPManager>();
        shop = &offer<ShopOfferManager>();
        scope.inject(purchases);
        scope.inject(shop);
        bus.SubscribeHandlers(*shop, scope);
        shop->Initialize().get();
        purchases->Initialize().get();
    }
    static std::string text(const char* key) { return LocalizedThing(key); }
    // Reaches the shop only after startShop() has subscribed its handlers.
    void buy(const ModelPtr<ShopOfferTemplate>& offer) { bus.Fire(BuyShopOffer(offer)); }

    TestClock* clock;
    // Null until startShop() is called.
    ShopOfferManager* shop = nullptr;
    IAPManager* purchases = nullptr;
};

} // namespace nightlatch
