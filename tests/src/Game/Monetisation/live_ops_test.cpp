/*
 * Checks what comes and goes with the calendar: daily missions, timed events, daily rewards and
 * market requests. Each test puts templates into the content, starts a manager and then moves the
 * clock and calls Initialize() again, as a new start of the game would. Progress is kept in
 * runtime models and on the player, so the same models must survive a restart, be renewed when
 * their time is over and withstand a clock that was wrong for a while.
 */
#include "tests/src/Game/Monetisation/ShopTest.h"

#include "Backend/Analytics/IAnalytics.h"
#include "Data/Factories/GenericFactory.h"
#include "Data/Factories/LiveOpsCounterFactory.h"
#include "Data/Factories/RuzuvOdaOfferFactory.h"
#include "Data/Items/ItemGroup.h"
#include "Data/LiveOps/LiveOps.h"
#include "Data/Signals/MissionSignals.h"
#include "Game/Monetisation/LiveOps/Counting.h"
#include "Game/Monetisation/LiveOps/DailyRewardsManager.h"
#include "Game/Monetisation/LiveOps/GenericManager.h"
#include "Game/Monetisation/LiveOps/LiveOpsManager.h"
#include "Game/Monetisation/Offers/RuzuvOdaOffersManager.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

TEST_F(Shopping, ACounterTakesOnlyWhatItAsksFor)
{
    const auto radio = makeKind(ItemType::PickableTiny), vase = makeKind(ItemType::PickableTiny);
    const auto group = make<ItemGroup>();
    // The radio alone is in the group. The vase has the same item type, so matching by type
    // instead of by kind would be noticed.
    group->Items = makeList<ModelReference<Item>>({ModelReference<Item>(radio)});
    // Null means that the counter asks for no group at all.
    const ModelPtr<ItemGroup> any;
    // A sale at the given shop. The item may be left out, and then no group can match.
    const auto sold = [](int shop, const ModelPtr<Item>& item = {}) {
        return CounterSignal(CounterType::Selling, 1, GenericContext(shop, -1, item));
    };
    const CounterSignal bare(CounterType::Selling);
    const struct
    {
        // Param -1 accepts any shop, even a signal without context, but any other value needs a
        // context that carries it. With orBetter the param is the worst mark that still counts:
        // for 3, a mark of 2 passes, 4 is too bad and -1 is no mark.
        CounterSignal signal;
        int param;
        ModelPtr<ItemGroup> group;
        bool orBetter, counts;
    } cases[] = {
        {bare, -1, any, false, true},
        {bare, 1, any, false, false},
        {bare, -1, group, false, false},
        {sold(1), -1, any, false, true},
        {sold(1, makeItem(radio)), 1, any, false, true},
        {sold(0, makeItem(radio)), 1, any, false, false}, // at another shop
        {sold(0, makeItem(radio)), -1, group, false, true},
        {sold(0, makeItem(vase)), -1, group, false, false},
        {sold(2), 3, any, true, true}, // 1 is the best mark
        {sold(4), 3, any, true, false},
        {sold(-1), 3, any, true, false},
    };
    // The index of the row is printed on failure, as the rows have no names.
    for (const auto& each : cases)
        EXPECT_EQ(MatchesCounter(each.signal, each.param, each.group, each.orBetter), each.counts) << &each - cases;
}

namespace {

struct Reports final : Owner, IAnalytics
{
    std::vector<std::string> completed;
    void Report(EventTypes, const std::vector<Parameter>&) override {}
    void Custom(const std::string&, const std::vector<Parameter>& parameters) override
    {
        // Keeps just the first parameter, the name of what was completed. It must be a string, or
        // std::get throws.
        completed.push_back(std::get<std::string>(parameters.at(0).Value));
    }
    void describe(Description&) {}
};

} // namespace

TEST_F(Shopping, TheMissionsOfADayCountAndAreDrawnAnewOnTheNext)
{
    offer<GenericFactory>();
    scope.inject(&offer<GenericFactory>());
    const auto locks = make<Generic>("Locks");
    locks->Type.set(CounterType::Lockpicking);
    for (int i = 0; i < 5; ++i) {
        const auto mission = make<GenericTemplate>("Pick locks");
        // All five share one base model named "Locks". Two are worth 20 points and three are worth
        // 10.
        mission->baseModel.SetModel(locks);
        mission->CountRequirement = 2;
        mission->RewardPoints = i < 2 ? 20 : 10;
    }
    // One of the two high ones and two of the three low ones are drawn, which makes the three
    // missions expected below.
    config.values = {{ConfigKeys::DailyMissionsHighPointsCount, 1}, {ConfigKeys::DailyMissionsLowPointsCount, 2}};
    const auto& reports = offer<Reports>();
    auto& manager = start<GenericManager>();
    const auto first = DB::Dynamic().GetModels<Generic>();
    ASSERT_THAT(first, SizeIs(3));

    const auto completed = hear<CounterCompleteSignal>();
    const auto badges = hear<ShowUINotification>();
    // One of two locks, and the hacking is of another type, so nothing is complete yet. The five
    // that follow finish all three missions at once.
    bus.Fire(CounterSignal(CounterType::Lockpicking));
    bus.Fire(CounterSignal(CounterType::Hacking));
    EXPECT_THAT(*completed, SizeIs(0));
    bus.Fire(CounterSignal(CounterType::Lockpicking, 5));
    EXPECT_THAT(*completed, SizeIs(3));
    EXPECT_THAT(*badges, SizeIs(3));
    // The two kinds are reported differently: a daily mission by the name of its base model, an
    // event's counter by that of its template, not "Event: locks".
    const auto goal = make<LiveOpsCounterTemplate>("Night locks");
    goal->baseModel.SetModel(make<LiveOpsCounter>("Event: locks"));
    bus.Fire(CounterCompleteSignal(LiveOpsCounterFactory().Runtime(*goal)));
    EXPECT_THAT(reports.completed, ElementsAre("Locks", "Locks", "Locks", "Night locks"));
    // Six locks were picked in all, but the count stops at the two required.
    EXPECT_EQ(first[0]->Count.get(), 2);

    const auto hidden = hear<HideUINotification>();
    for (const ModelPtr<Generic>& mission : first) {
        // Checked before each claim, so the badge has to stay after the first and the second and
        // go only with the third.
        EXPECT_THAT(*hidden, SizeIs(0)) << "others wait to be claimed";
        mission->State.set(CounterState::Claimed);
        bus.Fire(DailyMissionClaimSignal(mission));
    }
    EXPECT_THAT(*hidden, SizeIs(1));

    // What the three are worth together, 20 + 10 + 10. The new day has to set it back to 0.
    player->DailyMissionPoints.set(40);
    // Three days back and three forward end at the time it started from. Neither start may replace
    // the missions.
    for (const int days : {-3, 3}) { // the device's clock is behind for one start
        clock->now += TimeSpan::days(days);
        manager.Initialize().get();
        EXPECT_EQ(DB::Dynamic().GetModels<Generic>(), first);
    }
    // If this date were believed, the missions would stay for a month. They are kept for the rest
    // of this day but replaced after the next one.
    first[0]->ExpireTime.set(clock->now + TimeSpan::days(30)); // the device's clock was ahead
    manager.Initialize().get();
    EXPECT_EQ(DB::Dynamic().GetModels<Generic>(), first);
    clock->now += TimeSpan::days(1);
    manager.Initialize().get();
    EXPECT_EQ(player->DailyMissionPoints.get(), 0);
    for (const ModelPtr<Generic>& mission : DB::Dynamic().GetModels<Generic>())
        EXPECT_EQ(mission->State.get(), CounterState::InProgress);
}

TEST_F(Shopping, AnEventPaysForTheGoalsOfTheDayAndStartsAnewWhenItComesAgain)
{
    offer<LiveOpsCounterFactory>();
    const auto begin = clock->now;
    const auto counter = make<LiveOpsCounter>();
    counter->Type.set(CounterType::Stealing);
    const auto goal = make<LiveOpsCounterTemplate>(); // of each day, which counts for itself
    // Both days below refer to this one template, and yet each gets a counter of its own.
    goal->baseModel.SetModel(counter);
    goal->CountRequirement = 1;
    goal->RewardPoints = 20;
    const auto makeDay = [&](int number) {
        const auto day = make<LiveOpsDay>();
        // The days follow each other without a gap: day 0 ends at the moment day 1 begins.
        day->StartDate = begin + TimeSpan::days(number);
        day->EndDate = day->StartDate + TimeSpan::days(1);
        day->Goals =
            makeList<TemplateReference<LiveOpsCounterTemplate>>({TemplateReference<LiveOpsCounterTemplate>(goal)});
        return ModelReference<LiveOpsDay>(day);
    };
    const auto event = make<LiveOps>();
    event->StartDate = begin;
    event->EndDate = begin + TimeSpan::days(2);
    event->Days = makeList<ModelReference<LiveOpsDay>>({makeDay(0), makeDay(1)});
    event->OfferCategory.SetModel(make<ShopOfferCategory>());
    const auto sold = makeOffer(1), soldElsewhere = makeOffer(1);
    // Only this offer belongs to the event. The other shows that the cleaning at the end doesn't
    // reach further.
    sold->BaseOffer()->category = event->OfferCategory;

    auto& manager = start<LiveOpsManager>();
    ASSERT_THAT(manager.CurrentOps(), SizeIs(1));
    const auto goals = DB::Dynamic().GetModels<LiveOpsCounter>();
    ASSERT_THAT(goals, SizeIs(2));
    bus.Fire(CounterSignal(CounterType::Stealing));
    for (const auto& goal : goals)
        bus.Fire(LiveOpsCounterClaimed(goal));
    EXPECT_EQ(manager.CurrentOps()[0]->CurrentPoints.get(), 20) << "tomorrow's goal pays tomorrow";
    // Claimed for the second time, which pays nothing more.
    bus.Fire(LiveOpsCounterClaimed(goals[0]));
    EXPECT_EQ(manager.CurrentOps()[0]->CurrentPoints.get(), 20);
    ShopOfferFactory offers;
    offers.Unique(*sold);
    const auto boughtElsewhere = offers.Unique(*soldElsewhere);

    // The event runs for two days, so it is over or not yet begun at each of these times. Back at
    // the start, its points, the claimed goal and both offers must still be there.
    for (const int days : {-400, 3, 400}) { // the device's clock was wrong for a while
        clock->now = begin + TimeSpan::days(days);
        EXPECT_THAT(start<LiveOpsManager>().CurrentOps(), SizeIs(0));
        clock->now = begin;
        EXPECT_EQ(start<LiveOpsManager>().CurrentOps().at(0)->CurrentPoints.get(), 20);
        EXPECT_EQ(goals[0]->State.get(), CounterState::Claimed);
        EXPECT_THAT(DB::Dynamic().GetModels<ShopOffer>(), SizeIs(2));
    }

    // The next run begins at the very moment the first one ends, on day 2, and lasts until day 4.
    // Points and goals start from nothing.
    event->StartDate = clock->now = event->EndDate;
    event->EndDate += TimeSpan::days(2);
    EXPECT_EQ(start<LiveOpsManager>().CurrentOps().at(0)->CurrentPoints.get(), 0);
    for (const auto& goal : DB::Dynamic().GetModels<LiveOpsCounter>())
        EXPECT_EQ(goal->State.get(), CounterState::InProgress);
    // The event's own offer is gone and can be bought again, while the one from elsewhere stays.
    EXPECT_THAT(DB::Dynamic().GetModels<ShopOffer>(), ElementsAre(boughtElsewhere));

    // This day's base can no longer be found, and the cleaning below has to cope with that.
    DB::Dynamic().GetModels<LiveOpsDay>()[0]->Model::baseModel = ModelReference<Model>("gone"); // out of the content
    clock->now = event->EndDate;
    // Five events that have one to five days left to run. Just these many remain after the start,
    // and no counters of the one that has ended.
    for (int i = 0; i < 5; ++i)
        DB::Dynamic().Instantiate(*make<LiveOps>())->RunsUntil = clock->now + TimeSpan::days(i + 1);
    start<LiveOpsManager>();
    EXPECT_THAT(DB::Dynamic().GetModels<LiveOps>(), SizeIs(5));
    EXPECT_THAT(DB::Dynamic().GetModels<LiveOpsCounter>(), SizeIs(0)) << "a save doesn't grow with each event";
}

TEST_F(Shopping, ADayAtHomeUnlocksTheNextReward)
{
    // Started without any list at first: that is logged, and the manager can still be used once
    // the list is there.
    auto& manager = start<DailyRewardsManager>();
    EXPECT_THAT(log, testing::Contains(HasSubstr("daily rewards list could not be found!")));

    const auto list = Model::Create<DataList<TemplateReference<RewardTemplate>>>();
    // The list is made with the name the manager looks for, and only then added.
    list->name.set("DailyRewards");
    for (int i = 0; i < 2; ++i)
        list->list.push_back(makeOffer(1)->reward);
    DB::DataLists().AddModel(list);
    const auto states = [&] {
        std::vector<RewardState> states;
        for (const auto& reward : player->dailyRewards)
            states.push_back(reward->state.get());
        return states;
    };
    using enum RewardState;
    // Collected, but not part of the calendar. If the manager took rewards by template alone, the
    // first day would show up as collected.
    const auto given = RewardFactory().Temporal(*list->list[0].Model()); // the same, for something else
    given->state.set(Collected);
    manager.Initialize().get();
    EXPECT_THAT(states(), ElementsAre(Available, Locked));
    player->dailyRewards[0]->state.set(Collected);
    // An hour short of a day, so the second reward stays locked.
    clock->now += TimeSpan::hours(23);
    manager.Initialize().get();
    EXPECT_THAT(states(), ElementsAre(Collected, Locked));
    clock->now += TimeSpan::hours(1);
    // The 24 hours are now full, but the date of the last reward lies in the future. It isn't
    // honoured for 30 days: a single day later the next reward is free.
    player->dailyRewardReceived.set(clock->now + TimeSpan::days(30)); // the device's clock was ahead
    manager.Initialize().get();
    EXPECT_THAT(states(), ElementsAre(Collected, Locked));
    clock->now += TimeSpan::days(1);
    manager.Initialize().get();
    EXPECT_THAT(states(), ElementsAre(Collected, Available));
    // A reward that was already handed to the player keeps its state and stays a runtime model,
    // though its content is gone.
    player->dailyRewards[1]->Model::baseModel = ModelReference<Model>("gone"); // out of the content
    manager.Initialize().get();
    EXPECT_THAT(states(), ElementsAre(Collected, Available));
    EXPECT_TRUE(player->dailyRewards[1]->IsRuntime());
    DB::Dynamic().Delete(*player->dailyRewards[0]);
    // The first entry now points at nothing. It is replaced in its place by a fresh, locked one,
    // and the second keeps its state.
    player->dailyRewards.assign({ModelReference<Reward>("not saved"), player->dailyRewards[1]});
    manager.Initialize().get();
    EXPECT_THAT(states(), ElementsAre(Locked, Available));
    player->dailyRewards[0]->state.set(Collected);
    player->dailyRewards[1]->state.set(Collected);
    manager.Initialize().get();
    // With everything collected the calendar starts over. The clock hasn't moved since, so even
    // its first reward has to wait.
    EXPECT_THAT(states(), ElementsAre(Locked, Locked)) << "a new calendar";
}

TEST_F(Shopping, TheMarketAsksForSoManyThingsAndKnowsWhatThePlayerHas)
{
    auto& requests = offer<RuzuvOdaOfferFactory>();
    scope.inject(&requests);
    const auto radio = makeKind(ItemType::PickableTiny);
    // Twelve requests for the same radio: two tutorial ones that last an hour and ten that last 48
    // hours.
    for (int i = 0; i < 12; ++i) {
        const auto request = make<RuzuvOdaOfferTemplate>(i < 2 ? "Tutorial request" : "Request");
        request->baseModel.SetModel(make<RuzuvOdaOffer>());
        request->Item.SetModel(radio);
        request->OfferDuration = TimeSpan::hours(i < 2 ? 1 : 48);
    }
    const auto special = make<RuzuvOdaOfferTemplate>("In two days");
    special->baseModel.SetModel(make<RuzuvOdaOffer>());
    special->baseModel->Type = RuzuvOdaOfferType::Special;
    // It lasts three days and ends in five, so it can't appear before two days have passed.
    special->OfferDuration = TimeSpan::days(3);
    special->FinishDate = clock->now + TimeSpan::days(5);
    Saved().HasFinishedTutorial5Part.set(true);
    auto& manager = start<RuzuvOdaOffersManager>();
    // Not all twelve templates are used, and the special one isn't there yet.
    ASSERT_THAT(DB::Dynamic().GetModels<RuzuvOdaOffer>(), SizeIs(8));
    const auto first = DB::Dynamic().GetModels<RuzuvOdaOffer>()[0];
    EXPECT_EQ(first->status.get(), OfferStatus::Unknown);
    // One radio in the inventory is enough to turn the request from Unknown to Known.
    player->inventoryItems.add(ModelReference<Item>(*makeItem(radio)));
    player->inventoryItems[0]->count.set(1);
    manager.UpdateKnowledge();
    EXPECT_EQ(first->status.get(), OfferStatus::Known);
    // Sold is final: looking at the inventory again must not turn it back into Known.
    first->status.set(OfferStatus::Sold);
    manager.UpdateKnowledge();
    EXPECT_EQ(first->status.get(), OfferStatus::Sold);

    first->expireTime.set(clock->now + TimeSpan::days(30)); // the device's clock was ahead
    manager.Initialize().get();
    clock->now += TimeSpan::hours(48);
    manager.Initialize().get();
    // Eight requests and the special one, whose start is reached exactly after 48 hours. The first
    // is gone in spite of its date 30 days ahead.
    EXPECT_THAT(DB::Dynamic().GetModels<RuzuvOdaOffer>(), SizeIs(9));
    EXPECT_FALSE(DB::Dynamic().IsModelRegistered(*first));

    const auto answer = [&] {
        manager.Initialize().get();
        return requests.Unique(*special)->status;
    };
    answer().set(OfferStatus::Sold);
    // Thirty days forward lie far beyond the special request's end, and thirty back return to the
    // time before. The sale must be remembered at both.
    for (const int days : {30, -30}) { // the device's clock is ahead for a while
        clock->now += TimeSpan::days(days);
        EXPECT_EQ(answer().get(), OfferStatus::Sold) << "it pays once";
    }
    clock->now = special->FinishDate;
    // The new end is on day 8 and it lasts three days, so the next run starts on day 5, which is
    // now. The earlier sale no longer counts.
    special->FinishDate += TimeSpan::days(3);
    EXPECT_EQ(answer().get(), OfferStatus::Unknown) << "it has come again";
}
