/*
 * Checks that a deal is either refused with one message and no trace, or done completely and saved
 * once. Trading gives the player 100 of each currency, notes the signals in the order they come,
 * and takes a snapshot of his possessions at the moment of the save. The tests wrap a deal in a
 * lambda and hand it to refuses or makes, which compare messages, signals and possessions around
 * it. Since the snapshot must equal the final state, a change that comes after the save is found
 * out.
 */
#include "EconomyTest.h"

#include "Backend/Analytics/IAnalytics.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/LiveOps/Generic.h"
#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/Player/Car.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/RuzuvOdaOffer.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/MissionSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/Skill.h"
#include "engine/files/files.h"

#include <filesystem>

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Reports final : Owner, IAnalytics
{
    std::vector<std::int64_t> amounts; // of resources
    void Report(EventTypes type, const std::vector<Parameter>& parameters) override
    {
        // The value has to be a 64-bit integer; std::get throws for another type, so a price
        // reported as a fraction fails the test.
        for (const Parameter& parameter : parameters)
            if (type == EventTypes::Resource && parameter.Name == "amount")
                amounts.push_back(std::get<std::int64_t>(parameter.Value));
    }
    void Custom(const std::string&, const std::vector<Parameter>&) override {}
    void describe(Description&) {}
};

/// A burglar who has 100 of everything that he can pay with.
class Trading : public Economy
{
protected:
    Trading()
    {
        the<Folders>().shipped = folder;
        // Prices come from macros read from files, so two simple ones are written: each result is
        // just the amount that the test has set. A sale then brings the price of the goods and a
        // lesson costs its base tokens.
        for (const auto& [macro, rule] :
             {std::pair("ShopsMacro/GetItemSellPrice", "Input.price.amount"),
              std::pair("SkillsMacro/RequiredSkillTokens", "Input.baseRequiredSkillTokens")})
            replaceFile(folder + "/macros/" + macro + ".json", "[\"Result = " + std::string(rule) + "\"]");
        scope.inject(resources); // now that somebody listens
        player->car.SetModel(car);
        // The list holds copies of the properties, but a copy writes to the same value, so the
        // player himself gets the 100.
        for (const auto& purse : {player->money, player->diamonds, player->skillPoints, player->pawnShopCashLeft})
            purse.set(100);
        player->pawnShopLastReset.set(DateTime::of(2026, 5, 1, 19));
        // The null pointer carries nothing but its type, from which the lambda learns which signal
        // to subscribe to.
        const auto note = [this]<class Signal>(const char* name, Signal*) {
            bus.Subscribe<Signal>(owner, [this, name](const Signal&) { happened.push_back(name); });
        };
        note("sold", (SoldItemSignal*)nullptr);
        note("till is empty", (PawnShopEmptySignal*)nullptr);
        note("counted", (CounterSignal*)nullptr);
        note("learned", (LearnedSkillSignal*)nullptr);
        note("claimed", (DailyMissionClaimSignal*)nullptr);
        bus.Subscribe<SaveGameSignal>(owner, [this](const SaveGameSignal&) {
            happened.push_back("saved");
            // Taken during the signal and not after the deal, because only what he has at this
            // instant would be in the save.
            saved = possessions();
        });
    }
    // The folder carries the process id, so removing it can't take the macros away from tests in
    // another process.
    ~Trading() override { std::filesystem::remove_all(folder); }

    /// Money, diamonds, skill points, points of the day, and how many things.
    std::vector<int> possessions() const
    {
        int things = 0;
        // Units are counted and not entries, so a stack of three picks is 3.
        for (const ModelPtr<Item>& item : player->AllItems())
            things += item->count.get();
        return {player->money.get(), player->diamonds.get(), player->skillPoints.get(),
                player->DailyMissionPoints.get(), things};
    }
    /// He is told why, and nothing else happens.
    void refuses(const char* reason, const std::function<bool()>& deal)
    {
        const auto before = possessions();
        // Earlier steps leave signals and toasts behind; they are dropped here so that what is
        // compared belongs to this deal alone.
        happened.clear();
        toasts.texts.clear();
        EXPECT_FALSE(deal()) << reason;
        EXPECT_THAT(toasts.texts, ElementsAre(std::string(LocalizedThing(reason))));
        EXPECT_EQ(possessions(), before) << reason;
        EXPECT_THAT(happened, IsEmpty()) << reason;
    }
    /// All that he has then is in the one save.
    void makes(const std::function<bool()>& deal, const std::vector<std::string>& signals, const std::vector<int>& has)
    {
        happened.clear();
        EXPECT_TRUE(deal());
        // The order is part of the check: a signal that comes after "saved" fails, and so does a
        // second save. An old snapshot can't slip through either, as "saved" has to be in the
        // expected list.
        EXPECT_EQ(happened, signals);
        EXPECT_EQ(saved, has);
        EXPECT_EQ(possessions(), has);
    }

    ModelPtr<Resource> makePrice(int amount, ResourceType type = ResourceType::SoftCurrency)
    {
        const auto price = make<Resource>();
        price->amount = amount;
        price->type = type;
        return price;
    }
    ModelPtr<ShopItemTemplate> makeGoods(const ModelPtr<Item>& item, int price, ShopItemSource shop)
    {
        const auto goods = make<ShopItemTemplate>("goods");
        goods->baseModel.SetModel(item);
        goods->price.SetModel(makePrice(price));
        goods->ShopSource.set(shop);
        return goods;
    }
    // Lessons share the one skill and differ in level and cost, so learning one raises the level
    // that the others are measured by.
    ModelPtr<SkillTemplate> makeLesson(int level, int cost)
    {
        const auto lesson = make<SkillTemplate>("lesson");
        lesson->baseModel.SetModel(picking);
        lesson->startLevel = level;
        lesson->baseRequiredSkillTokens = cost;
        return lesson;
    }

    // Members are initialised in this order: the reports are on offer and the backpack is started
    // before startTrade runs.
    const std::string folder = testing::TempDir() + "trade_test." + std::to_string(getpid());
    Reports& reports = offer<Reports>();
    InventoryManager& backpack = start<InventoryManager>();
    ITrade& trade = startTrade();
    ModelPtr<Car> car = make<Car>("car");
    ModelPtr<Skill> picking = make<Skill>("picking");
    std::vector<std::string> happened;
    std::vector<int> saved;
};

TEST_F(Trading, OneUnitLeavesWhereverItIsKept)
{
    const auto makeStack = [this](int count) {
        const ModelPtr<Item> item = makeItem(makeKind(ItemType::PickableLarge));
        item->count.set(count);
        return item;
    };
    const ModelPtr<Item> inTrunk = makeStack(2), inSafe = makeStack(1), elsewhere = makeStack(1);
    car->trunkItems.add(ModelReference<Item>(*inTrunk));
    player->safeItems.add(ModelReference<Item>(*inSafe));

    // From the stack of two a single unit goes and the entry stays with 1. The second call empties
    // it and removes the entry, so the third finds nothing, although the test still holds the
    // item.
    EXPECT_TRUE(trade.Take(*inTrunk));
    EXPECT_EQ(inTrunk->count.get(), 1);
    EXPECT_EQ(car->trunkItems.size(), 1u);
    EXPECT_TRUE(trade.Take(*inTrunk));
    EXPECT_TRUE(car->trunkItems.isEmpty());
    EXPECT_FALSE(trade.Take(*inTrunk)) << "it is sold only once";

    EXPECT_TRUE(trade.Take(*inSafe));
    EXPECT_TRUE(player->safeItems.isEmpty());
    // Holding a pointer to a thing is not enough: it has to be in one of the places where he keeps
    // things.
    EXPECT_FALSE(trade.Take(*elsewhere)) << "what he doesn't have is not paid for";
}

TEST_F(Trading, ASaleIsCountedBeforeItIsSaved)
{
    const auto vase = makeKind(ItemType::PickableTiny);
    const auto online = makeGoods(vase, 30, ShopItemSource::RuzuvOda);
    const auto request = DB::Dynamic().Instantiate(*make<RuzuvOdaOffer>());
    const auto wanted = make<RuzuvOdaOfferTemplate>();
    wanted->Item.SetModel(vase);
    wanted->Price.SetModel(makePrice(70));
    request->Model::baseModel.SetModel(wanted);
    // The item is looked up anew on each call. Before he has a vase ItemToSell finds none, and
    // Sell has to answer that with a message.
    const auto sellOnline = [&] { return trade.Sell(*online, trade.ItemToSell(*online)); };
    const auto answer = [&] { return trade.Sell(*request); };
    refuses("Toasts.unable_to_find_item_in_inventory", sellOnline);
    refuses("Toasts.unable_to_find_item_in_inventory", answer);

    for (int i = 0; i < 3; ++i)
        backpack.Add(*makeItem(vase, 120));
    // He gets the 30 of the goods and not the 120 that the vase itself is worth: 100 + 30 = 130.
    // The request then pays its own 70, which makes 200.
    makes(sellOnline, {"sold", "counted", "saved"}, {130, 100, 100, 0, 2});
    makes(answer, {"sold", "counted", "saved"}, {200, 100, 100, 0, 1});
    // One vase is still in the backpack, so it is the request being fulfilled that stops this
    // sale.
    EXPECT_FALSE(answer()) << "one vase was wanted";
    EXPECT_EQ(audio->played, 2);
    EXPECT_THAT(reports.amounts, ElementsAre(30, 70)) << "in whole money";

    const auto atTheCounter = makeGoods(player->AllItems().at(0), 120, ShopItemSource::PawnShop);
    const auto pawn = [&] { return trade.Sell(*atTheCounter, trade.ItemToSell(*atTheCounter)); };
    // The till holds 100 and the price is 120. He is paid in full, 200 + 120 = 320, while the till
    // stops at 0 and says so before the sale is announced.
    makes(pawn, {"till is empty", "sold", "counted", "saved"}, {320, 100, 100, 0, 0});
    EXPECT_EQ(player->pawnShopCashLeft.get(), 0);
    refuses("Toasts.unable_to_find_item_in_inventory", pawn);
}

TEST_F(Trading, AShopAsksForMoreThanMoney)
{
    const auto picks = makeKind(ItemType::Tool, 0, ToolType::Lockpick), gloves = makeKind(ItemType::Tool);
    const auto goods = makeGoods(picks, 60, ShopItemSource::Tools4Roviks);
    const auto buy = [&] { return trade.Buy(*goods); };
    const auto lesson = makeLesson(1, 0);
    goods->itemCount.set(3);
    goods->requiredSkill.SetModel(lesson);
    goods->requiredItem.SetModel(gloves);
    goods->requiredPlayerLevel.set(2);
    // At first skill, item and level are all missing, and the messages show the order in which
    // they are asked for. Each step below supplies one and uncovers the next.
    refuses("Toasts.no_skill_to_buy", buy);
    trade.Learn(*lesson);
    refuses("Toasts.no_item_to_buy", buy);
    backpack.Add(*makeItem(gloves));
    refuses("Toasts.no_level_to_buy", buy);
    player->level.set(2);
    // Clears what the steps before may have reported, so only the purchase is left: 60 paid and 3
    // picks received.
    reports.amounts.clear();
    // One pair of gloves and three picks make 4 things; the gloves are required but not used up.
    makes(buy, {"saved"}, {40, 100, 100, 0, 4});
    EXPECT_THAT(reports.amounts, ElementsAre(60, 3)) << "the price, and the picks";
    refuses("Toasts.no_money", buy);
    // He has 40 and the goods cost 60, yet he hears that he owns them already: a single purchase
    // is checked before the money.
    goods->isSinglePurchase.set(true);
    refuses("Toasts.item_already_bought", buy);

    goods->isSinglePurchase.set(false);
    // With a store key the price in coins no longer matters. The deal goes to the offers and
    // returns false without a change, since the goods are not his yet.
    goods->IAPKey = "picks";
    EXPECT_FALSE(buy()) << "the store asks him first";
    EXPECT_EQ(offers->asked, "picks");
    EXPECT_EQ(player->money.get(), 40);
    EXPECT_EQ(audio->played, 1) << "what he bought is heard";
}

TEST_F(Trading, PacksArePaidWhenTheyFit)
{
    const auto picks = makeGoods(makeKind(ItemType::Tool), 20, {}),
               vase = makeGoods(makeKind(ItemType::PickableTiny), 20, {});
    picks->itemCount.set(2);
    // The price is for a pack: six cost 120, more than his 100. Three cost 60 and bring 3 times 2
    // things.
    refuses("Toasts.no_money", [&] { return trade.BuyPacks(*picks, 6); });
    makes([&] { return trade.BuyPacks(*picks, 3); }, {"saved"}, {40, 100, 100, 0, 6});
    backpack.Add(*makeItem(makeKind(ItemType::PickableTiny, 10)));
    player->backpackCapacity.set(9);
    // He has 40 left and the vase costs 20, so it is the room that is missing. The space is
    // checked before anything is paid, and refuses makes sure that the 40 stay.
    refuses("Interaction.backpack_is_full", [&] { return trade.BuyPacks(*vase, 1); });
}

TEST_F(Trading, WhatIsPaidForIsDoneBeforeItIsSaved)
{
    const auto buyPoints = [this](int price) {
        // The callback is what he pays for. Its 7 points must be in the snapshot, so it has to run
        // between the payment and the save.
        return trade.Pay(ResourceType::HardCurrency, price, "", "", [this] { player->DailyMissionPoints.set(7); });
    };
    // One diamond short, and the callback must not run. A price of exactly 100 is allowed and
    // leaves 0.
    refuses("Toasts.no_diamonds", [&] { return buyPoints(101); });
    makes([&] { return buyPoints(100); }, {"saved"}, {100, 0, 100, 7, 0});
}

TEST_F(Trading, AnAdvertisementPaysWhoeverStillWaitsForIt)
{
    auto view = std::make_unique<Owner>();
    const auto watch = [&] { trade.WatchAd(*view, [this] { player->diamonds.set(player->diamonds.get() + 5); }); };
    watch();
    // The reward comes only when the fake calls back, and the save follows it with 105 diamonds.
    makes([&] { return ads->onSuccess(), true; }, {"saved"}, {100, 105, 100, 0, 0});
    watch();
    // The view is gone before the advertisement ends. The callback still arrives, but with its
    // owner destroyed it must do nothing, so the diamonds stay at 105.
    view.reset();
    ads->onSuccess();
    EXPECT_EQ(player->diamonds.get(), 105);
}

TEST_F(Trading, ALessonAsksForItsPriceOnly)
{
    const auto first = makeLesson(1, 10), second = makeLesson(2, 60);
    second->requiredSkill.SetModel(first);
    // KnowsWhatItTakes looks at the required lesson, but Learn does not: the second lesson is sold
    // without the first, for 100 - 60 = 40 points, and takes him straight to level 2.
    EXPECT_FALSE(trade.KnowsWhatItTakes(*second)) << "so the tree does not offer it";
    makes([&] { return trade.Learn(*second); }, {"learned", "saved"}, {100, 100, 40, 0, 0});
    EXPECT_EQ(player->GetSkillLevel(picking->category.get()), 2);
    // Level 2 covers the first lesson as well, so the requirement is met without it having been
    // bought.
    EXPECT_TRUE(trade.KnowsWhatItTakes(*second));
    // 41 points are asked and 40 are left, so the level has to stay at 2.
    refuses("UI.info_not_enough_skill_points", [&] { return trade.Learn(*makeLesson(3, 41)); });
    EXPECT_EQ(player->GetSkillLevel(picking->category.get()), 2);
}

TEST_F(Trading, GoalsAreClaimedOnceTheyAreReached)
{
    const auto authored = make<GenericTemplate>();
    authored->RewardPoints = 20;
    const auto mission = DB::Dynamic().Instantiate(*make<Generic>());
    mission->Model::baseModel.SetModel(authored);
    const auto claim = [&] { return trade.Claim(*mission); };
    // The mission is not completed yet; its state decides, not the points that it offers.
    refuses("Toasts.mission_cannot_be_claimed", claim);
    mission->State.set(CounterState::Completed);
    makes(claim, {"claimed", "saved"}, {100, 100, 100, 20, 0});
    // A claim moves the state on from Completed, so the 20 points can't be had twice.
    refuses("Toasts.mission_cannot_be_claimed", claim);

    const auto goal = DB::Dynamic().Instantiate(*make<LiveOpsCounter>());
    const auto claimGoal = [&] { return trade.Claim(*goal); };
    refuses("Toasts.mission_cannot_be_claimed", claimGoal);
    goal->State.set(CounterState::Completed);
    // Completed alone is not enough for this kind of goal: somebody has to answer
    // LiveOpsCounterClaimed. As nobody listens yet, the state stays as it was and the claim is
    // refused.
    refuses("Toasts.goal_of_another_day", claimGoal);
    // Plays the part of the one who keeps the goals: setting the state during the signal is how
    // Claim learns that the goal was accepted.
    bus.Subscribe<LiveOpsCounterClaimed>(
        owner, [](const LiveOpsCounterClaimed& signal) { signal.Model->State.set(CounterState::Claimed); });
    // The points remain at the 20 from the mission, as this goal brings none here, and its own
    // signal is not among those that are noted.
    makes(claimGoal, {"saved"}, {100, 100, 100, 20, 0});
}

} // namespace
