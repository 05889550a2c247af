/*
 * Drives the shop through the fixture of ShopTest.h: a test makes its offers, calls startShop,
 * then buys and looks at the player's money and diamonds, the toasts and the saves. Time and
 * advertisements are moved by hand, through clock->now, ads->isAvailable and ads->onSuccess, so
 * limits, resets and rewards can be followed step by step. The last test starts a RewardAdManager
 * instead of the shop, with a timer manager whose timers it completes by setting their state.
 */
#include "tests/src/Game/Monetisation/ShopTest.h"

#include "Game/Monetisation/Offers/RewardAdManager.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST_F(Shopping, APurchaseIsWholeWhenItIsSaved)
{
    const auto offer = makeOffer(10);
    const auto price = make<Resource>();
    price->amount = 30;
    offer->price.SetModel(price);
    offer->maxBuyCount = 1;
    startShop();
    std::vector<std::pair<int, int>> saved; // diamonds, and how often it was bought
    // Runs at the moment of the save and notes what the save would find. If it were asked for
    // before both the diamonds and the count were written, the pair would not be (10, 1).
    bus.Subscribe<SaveGameSignal>(owner, [&](const SaveGameSignal&) {
        const auto records = DB::Dynamic().GetModels<ShopOffer>();
        saved.emplace_back(player->diamonds.get(), records.empty() ? 0 : records[0]->BoughtCount.get());
    });
    buy(offer);
    EXPECT_THAT(toasts.texts, ElementsAre(text("Toasts.shop_not_enough_resources")));
    EXPECT_THAT(saved, IsEmpty());

    player->money.set(50);
    buy(offer);
    EXPECT_EQ(player->money.get(), 20);
    EXPECT_THAT(saved, ElementsAre(std::pair(10, 1)));

    offer->BaseOffer()->Source.set(ShopOfferSource::PersonalOffer);
    EXPECT_EQ(shop->GetPersonalizedOffer(), nullptr) << "it is sold out";
    buy(offer);
    EXPECT_THAT(toasts.texts.back(), text("Toasts.shop_already_bought"));
    offer->maxBuyCount = -1; // these keep no record, and are saved all the same
    // With the table empty the handler takes its 0 instead of reading records[0]. From here on
    // only the number of saves counts.
    DB::Dynamic().ClearTable<ShopOffer>();
    EXPECT_EQ(shop->GetPersonalizedOffer(), offer);
    player->money.set(50);
    buy(offer);
    EXPECT_EQ(saved.size(), 2u);
    // Filled up above the price of 30 again, so that the missing tool is the one reason left to
    // refuse.
    player->money.set(50);
    offer->requiredItem.SetModel(makeKind(ItemType::Tool));
    buy(offer);
    EXPECT_EQ(player->money.get(), 50) << "he does not have what it is for";
    buy(nullptr);
}

TEST_F(Shopping, FreeOffersGoOnForAdvertisementsAndComeAgain)
{
    const auto offer = makeOffer(1);
    offer->isFree = offer->isRepeatOffer = true;
    // Two free purchases and one for an advertisement make three in each period: the diamonds go
    // to 1 and 2, and to 3 once the advertisement was watched.
    offer->maxBuyCount = 2;
    offer->adCount = 1;
    offer->resetTime = TimeSpan::hours(1);
    startShop();
    buy(offer);
    buy(offer);
    EXPECT_EQ(player->diamonds.get(), 2);
    buy(offer);
    EXPECT_THAT(toasts.texts, ElementsAre(text("Toasts.ad_not_ready")));
    ads->isAvailable.set(true);
    buy(offer);
    EXPECT_EQ(player->diamonds.get(), 2) << "it has to be watched first";
    // Empties onSuccess as it runs it, so a callback found there later can only come from a new
    // request.
    std::exchange(ads->onSuccess, nullptr)();
    EXPECT_EQ(player->diamonds.get(), 3);
    buy(offer);
    EXPECT_THAT(toasts.texts.back(), text("Toasts.shop_already_bought"));

    clock->now += TimeSpan::hours(2); // he has the shop open all the while
    buy(offer);
    EXPECT_EQ(player->diamonds.get(), 4);
    // After the reset the free purchases bring 4 and 5 diamonds, and the third buy asks for an
    // advertisement.
    buy(offer);
    buy(offer);
    EXPECT_TRUE(ads->onSuccess) << "the advertisements come again, too";

    clock->now += TimeSpan::hours(2);
    buy(offer);
    EXPECT_EQ(player->diamonds.get(), 6) << "so does the offer, though he has watched none";
}

TEST_F(Shopping, ACategoryShowsOneSpecialOfferFirstAndNoneTwice)
{
    const auto category = make<ShopOfferCategory>("Lockpicks");
    category->MaxItemsInCategory = 3;
    // The names stand for a kind and not for one offer: either special one may come first and the
    // plain ones in any order, and the expected list still fits.
    const auto add = [&](OfferCategory kind, const char* name) {
        const auto offer = makeOffer(1, name);
        offer->BaseOffer()->CategoryType.set(kind);
        offer->BaseOffer()->category.SetModel(category);
        return offer;
    };
    add(OfferCategory::SpecialOffer, "special");
    add(OfferCategory::SpecialForYou, "special");
    add(OfferCategory::Standard, "plain");
    add(OfferCategory::Premium, "plain");
    const auto over = add(OfferCategory::Standard, "over");
    // Ended a day ago, so it must stay out although its kind is one that gets listed.
    over->startDate = clock->now - TimeSpan::days(2);
    over->endDate = clock->now - TimeSpan::days(1);
    startShop();
    // A choice that differs from one build to the next gets ten chances to break the rule.
    for (int i = 0; i < 10; ++i) {
        std::vector<std::string> names;
        for (const auto& offer : shop->BuildOffersListFromCategory(*category))
            names.push_back(offer->name.get());
        EXPECT_THAT(names, ElementsAre("special", "plain", "plain"));
    }
    EXPECT_FALSE(shop->ShowOffers("Nothing", false));
}

// ------------------------------------------------------------------------------------------ rewards for advertisements

namespace {

// Starts each timer and puts it into the database, but never lets one run out. Get finds nothing,
// and the lifetimes stay in the vector, so the Refs handed out hold as long as this object does.
struct FakeTimers final : Owner, ITimerManager
{
    std::vector<std::unique_ptr<TimerLifetime>> timers;
    using ITimerManager::Create;
    Ref<TimerLifetime> Create(const std::string& key, const ModelPtr<Model>&, TimeSpan duration, TimerType,
                              bool) override
    {
        const auto timer = Model::Create<Timer>();
        timer->key = key;
        timer->duration.set(duration);
        timer->Start(the<Clock>().now());
        DB::Dynamic().AddModel(timer);
        return timers.emplace_back(std::make_unique<TimerLifetime>(timer)).get();
    }
    ModelPtr<Timer> Get(const std::string&, const ModelPtr<Model>&) const override { return nullptr; }
    void Destroy(Timer& timer) override { DB::Dynamic().Delete(timer); }
    Restored Restore(Timer&) override { return {}; }
    void describe(Description&) {}
};

} // namespace

TEST_F(Shopping, WhatAnAdvertisementWasWatchedForIsGivenOnce)
{
    const auto offer = makeOffer(7);
    const auto list = Model::Create<DataList<TemplateReference<RewardTemplate>>>();
    list->name.set("Reward Ad List 1");
    list->list = {offer->reward};
    DB::DataLists().AddModel(list);
    // Needs this->, because the local offer hides the fixture's method of the same name.
    this->offer<FakeTimers>();
    Saved().HasFinishedTutorial5Part.set(true);
    auto& manager = start<RewardAdManager>();
    EXPECT_FALSE(manager.IsAdAvailable().get());
    ads->isAvailable.set(true);
    ASSERT_TRUE(manager.IsAdAvailable().get());
    manager.Watch();

    player->rewardAdTimer.Model()->state.set(TimerState::Completed); // the offer ends while he watches
    wait(2);
    EXPECT_FALSE(manager.IsAdAvailable().get());
    // The offer is over, but the advertisement was begun while it stood, so the 7 diamonds are
    // still due.
    ads->onSuccess();
    EXPECT_EQ(player->diamonds.get(), 7);

    // Completing the timer once more brings the offer back; without that the second Watch would
    // have nothing to show.
    player->rewardAdTimer.Model()->state.set(TimerState::Completed);
    wait(2);
    manager.Watch();
    const auto saved = hear<SaveGameSignal>();
    std::exchange(ads->onSuccess, nullptr)();
    EXPECT_THAT(*saved, SizeIs(1));
    EXPECT_EQ(player->diamonds.get(), 14);
    EXPECT_FALSE(manager.IsAdAvailable().get()) << "the next one comes later";
    manager.Watch();
    EXPECT_FALSE(ads->onSuccess);
    // Several timers were made on the way and one is left: each must be destroyed when the next
    // takes its place, or they would pile up in the database.
    EXPECT_EQ(DB::Dynamic().GetModels<Timer>().size(), 1u);
}
