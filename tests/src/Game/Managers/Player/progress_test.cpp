/*
 * Checks what a player gains, spends and loses over time: energy, shop cash, rewards, loot,
 * ratings, fame, jail and power. The tests start the real managers on top of the Economy fixture,
 * act through signals or direct calls, and read the results from the player, the city or the
 * summary. Moving clock.now and starting a manager anew plays a game that was closed in between,
 * whereas clock.pass lets time go by for managers that are running. Timers are models in the
 * dynamic database, so they outlive both the managers and the lifetimes that drive them.
 */
#include "EconomyTest.h"

#include "Data/LiveOps/CounterSignals.h"
#include "Data/Shops/Reward.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/World/City.h"
#include "Data/World/Openable.h"
#include "Database/ITimerManager.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Managers/Heist/DestroyedItemsManager.h"
#include "Game/Managers/Heist/StolenItemsManager.h"
#include "Game/Managers/Heist/StolenMoneyManager.h"
#include "Game/Managers/Heist/SummaryManager.h"
#include "Game/Managers/Player/BanManager.h"
#include "Game/Managers/Player/EnergyManager.h"
#include "Game/Managers/Player/FameManager.h"
#include "Game/Managers/Player/PawnShopManager.h"
#include "Game/Managers/Player/RewardsManager.h"
#include "Game/Managers/Player/RovikPowerManager.h"
#include "tests/src/Database/TestClock.h"

using namespace nightlatch;

namespace {

// One counter serves each tool type, so a test sets how many drinks there are without caring which
// kind is asked for.
struct TestTools final : Owner, IOpenableManager
{
    Property<int> drinks;
    ReadOnlyProperty<int> GetUsableCounter(ToolType) override { return drinks; }
    bool HasUsable(ToolType) override { return drinks.get() > 0; }
    bool DestroyUsablde(ToolType, int count) override
    {
        // With too few drinks nothing is taken at all: 1 drink and a count of 2 gives false, and
        // the 1 stays.
        if (drinks.get() < count)
            return false;
        drinks.set(drinks.get() - count);
        return true;
    }
    void OpenLock(Openable&, CounterType) override {}
    ModelPtr<Openable> GetOpenable(Vec3i, Openable&) override { return nullptr; }
    void describe(Description&) {}
};

// Runs timers by the test clock. The lifetimes are kept apart from the Timer models, so clearing
// them drops what was running and leaves the timers to be restored, as after a restart.
struct TestTimers final : Owner, ITimerManager
{
    using ITimerManager::Create;
    using ITimerManager::Destroy;
    std::vector<std::unique_ptr<TimerLifetime>> lifetimes;
    // Set in the constructor of Progress; creating or restoring a timer before that would read
    // through null.
    TestClock* clock = nullptr;

    Ref<TimerLifetime> run(Timer& timer)
    {
        // The vector owns the lifetime through a unique_ptr, so the returned reference stays good
        // when the vector grows and ends when a test clears it.
        auto& lifetime = *lifetimes.emplace_back(std::make_unique<TimerLifetime>(&timer));
        lifetime.Initialize().detach();
        return &lifetime;
    }
    Ref<TimerLifetime> Create(const std::string& key, const ModelPtr<Model>&, TimeSpan duration, TimerType,
                              bool) override
    {
        const auto timer = Model::Create<Timer>();
        timer->key = key;
        timer->duration.set(duration);
        // Started from the test clock, so that the end time can be compared with clock->now in
        // Restore and in update.
        timer->Start(clock->now);
        DB::Dynamic().AddModel(timer);
        return run(*timer);
    }
    ModelPtr<Timer> Get(const std::string&, const ModelPtr<Model>&) const override { return nullptr; }
    void Destroy(Timer& timer) override { DB::Dynamic().Delete(timer); }
    Restored Restore(Timer& timer) override
    {
        // A timer whose end is still ahead runs on with its old end time. One that ends exactly
        // now counts as over and gets no lifetime, only the 1 that says so.
        return clock->now < timer.endTime.get() ? Restored{run(timer), 0} : Restored{nullptr, 1};
    }
    // Moving clock.now alone ends no timer that is running; a test has to call this afterwards.
    void update()
    {
        for (const auto& timer : DB::Dynamic().GetModels<Timer>())
            timer->Update(clock->now);
    }
    void describe(Description&) {}
};

struct Progress : Economy
{
    // The order of these members matters: they are initialised from top to bottom, so the clock,
    // the tools and the timers are on offer before SummaryManager starts.
    TestClock& clock = offer<TestClock>();
    TestTools& tools = offer<TestTools>();
    TestTimers& timers = offer<TestTimers>();
    SummaryManager& summary = start<SummaryManager>();
    Progress()
    {
        timers.clock = &clock;
        openScreen();
    }

    // Adds a skill of its own to the player. The category gets a new Property rather than a new
    // value, and the level decides how much energy fits: at level 2 the tests below expect 10.
    void learn(SkillCategory category, int level)
    {
        const auto skill = DB::Dynamic().Instantiate(*make<Skill>());
        skill->category = Property<SkillCategory>(category);
        skill->level.set(level);
        player->skills.add(ModelReference<Skill>(skill));
    }
};

// -------------------------------------------------------------------------------------------------------- energy

TEST_F(Progress, EnergyComesBackWithTimeToTheHalfAndMoreWhileTheGameIsClosed)
{
    learn(SkillCategory::Agility, 2);
    player->energyCounters[SkillCategory::Agility].set(3);
    auto& energy = start<EnergyManager>();
    const auto left = energy.GetEnergyLeft(SkillCategory::Agility);
    // Nine minutes would be enough to go well beyond 5, but while the game runs the counter stops
    // at half of the 10.
    for (int minute = 0; minute < 9; ++minute)
        clock.pass(TimeSpan::minutes(1));
    EXPECT_EQ(left.get(), 5);

    left.get();
    player->energyCounters[SkillCategory::Agility].set(3);
    // The clock moves unheard, and the new manager works out what was missed: 150 seconds at a
    // unit a minute are 2 units, 3 to 5, and the 30 seconds left over count towards the next one,
    // due in another 30.
    clock.now += TimeSpan::seconds(150);
    auto& next = start<EnergyManager>();
    EXPECT_EQ(left.get(), 5);
    EXPECT_EQ(next.GetTimeToRefresh(SkillCategory::Agility), TimeSpan::seconds(30));
    // An hour would bring 60 units. The time away is not held to the half, but it does stop at the
    // full 10.
    clock.now += TimeSpan::hours(1);
    start<EnergyManager>();
    EXPECT_EQ(left.get(), 10);

    // A clock that is turned back does not stop it for good.
    player->energyCounters[SkillCategory::Agility].set(0);
    clock.pass(-TimeSpan::days(400));
    clock.pass(TimeSpan::seconds(61));
    EXPECT_GE(left.get(), 1);
}

TEST_F(Progress, DrinksFillUpAndNoneIsWasted)
{
    learn(SkillCategory::Agility, 2);
    auto& energy = start<EnergyManager>();
    const auto& left = player->energyCounters[SkillCategory::Agility];
    // From 2 to 10 there are 8 units missing and a drink gives 5, as the step from 2 to 7 shows,
    // so the need is rounded up to 2 drinks.
    left.set(2);
    EXPECT_EQ(energy.GetDrinksNeededToMax(SkillCategory::Agility), 2);
    tools.drinks.set(1);
    energy.Drink(ToolType::AgilityEnergyDrink, SkillCategory::Agility);
    EXPECT_EQ(left.get(), 7);
    left.set(2);
    // One drink where two are needed: DrinkToMax does all or nothing, so the energy stays at 2.
    tools.drinks.set(1);
    energy.DrinkToMax(ToolType::AgilityEnergyDrink, SkillCategory::Agility, false);
    EXPECT_EQ(left.get(), 2);
    // Two of the three are drunk and 2 + 5 + 5 is cut to 10. The next Drink finds him full and
    // must leave the last one alone, which is why 1 remains.
    tools.drinks.set(3);
    energy.DrinkToMax(ToolType::AgilityEnergyDrink, SkillCategory::Agility, false);
    EXPECT_EQ(left.get(), 10);
    energy.Drink(ToolType::AgilityEnergyDrink, SkillCategory::Agility);
    EXPECT_EQ(tools.drinks.get(), 1);
    // A category without a drink is a mistake of the caller and is thrown, not answered with 0.
    EXPECT_THROW(energy.GetEnergyFromDrink(SkillCategory::Burglary), std::logic_error);
}

TEST_F(Progress, ClimbingAndFailedSafesTakeEnergy)
{
    // The player is at level 1 and the window asks for level 2, so the climbs are made with a
    // skill below what is wanted.
    learn(SkillCategory::Agility, 1);
    auto& energy = start<EnergyManager>();
    const auto skill = make<SkillTemplate>();
    skill->baseModel.SetModel(make<Skill>());
    skill->baseModel->category.set(SkillCategory::Agility);
    skill->startLevel = 2;
    const auto window = make<Openable>();
    window->openingSkill.SetModel(skill);
    // Four units last for exactly two climbs. After the first he could still go on and is told
    // nothing; the second empties the counter and brings the one toast.
    player->energyCounters[SkillCategory::Agility].set(4);
    const auto climb = [&] {
        bus.Fire(InteractionSignal({}, InteractionType::Enterable, window,
                                   EnterableInteractionContext(EnterableInteractionType::Climb)));
    };
    climb();
    EXPECT_TRUE(toasts.texts.empty() && energy.HasEnoughEnergy(*skill));
    climb();
    EXPECT_EQ(player->energyCounters[SkillCategory::Agility].get(), 0);
    EXPECT_FALSE(energy.HasEnoughEnergy(*skill));
    EXPECT_EQ(toasts.texts.size(), 1u);

    // A failed safe is paid from its own counter. With a single unit there, the failure uses it up
    // and adds a second toast to the one from climbing.
    player->energyCounters[SkillCategory::SafeCracking].set(1);
    bus.Fire(OpenableMinigameSignal(Minigame::SafeCracking, OpenableMinigameState::FailedPartial));
    EXPECT_EQ(toasts.texts.size(), 2u);
}

// ---------------------------------------------------------------------------------------------------------- money

TEST_F(Progress, ThePawnShopHasCashAgainAfterADay)
{
    auto& shop = start<PawnShopManager>();
    player->pawnShopCashLeft.set(1);
    // Passing no time at all is enough to make the manager look at the clock, and the shop that
    // was down to 1 is filled up.
    clock.pass({});
    const int limit = config.Get<int>(ConfigKeys::PawnShopCashDailyLimit);
    EXPECT_EQ(shop.CashLeft().get(), limit);
    // Taking 5 more than there is leaves 0 and not -5. The limit is read from the configuration,
    // so the test holds when that number changes.
    shop.TakeCashFromBucket(limit + 5);
    EXPECT_EQ(player->pawnShopCashLeft.get(), 0);
    // Half a minute before the day is over the till is still empty; the cash returns in one go
    // when the full 24 hours are reached, not bit by bit.
    clock.pass(TimeSpan::hours(24) - TimeSpan::seconds(30));
    EXPECT_EQ(shop.TimeToRefresh().get(), TimeSpan::seconds(30));
    EXPECT_EQ(shop.CashLeft().get(), 0);
    clock.pass(TimeSpan::seconds(30));
    EXPECT_EQ(shop.CashLeft().get(), limit);

    EXPECT_FALSE(shop.HasItemsForSell());
    // Nothing is in a backpack here, so a thing in the safe alone has to count as something to
    // sell.
    player->safeItems.add(ModelReference<Item>(makeItem(makeKind(ItemType::PickableLarge))));
    EXPECT_TRUE(shop.HasItemsForSell());
}

TEST_F(Progress, EachRewardIsGivenOnce)
{
    auto& backpack = start<InventoryManager>();
    start<PlayerSafeManager>();
    auto& rewards = start<RewardsManager>();
    // Builds the chain that a real reward has: an instance whose base is a template with the
    // amount, whose base in turn is the kind with the type. It starts as Available, the state in
    // which it can be given.
    const auto makeReward = [&](RewardType type) {
        const auto kind = make<Reward>();
        kind->Type.set(type);
        const auto what = make<RewardTemplate>();
        what->baseModel.SetModel(kind);
        what->amount.set(3);
        const auto reward = DB::Dynamic().Instantiate(*kind);
        reward->Model::baseModel.SetModel(what);
        reward->state.set(RewardState::Available);
        return reward;
    };
    const auto money = makeReward(RewardType::Resource), tool = makeReward(RewardType::Item);
    const auto kind = make<ItemTemplate>();
    kind->baseModel.SetModel(makeKind(ItemType::Tool));
    tool->Template()->item.SetModel(kind);

    const auto broken = makeReward(RewardType::Item); // of nothing
    // The broken one stands before the money on purpose: a reward without an item must not keep
    // the next from being paid. The signal then hands in the same two again, and the 3 coins and 3
    // tools must not become 6.
    rewards.GiveRewards({broken, money}, {tool}, "", "", true);
    bus.Fire(GiveRewardsSignal({money}, {tool}, "", "", true));
    EXPECT_EQ(player->money.get(), 3);
    ASSERT_EQ(backpack.Items().size(), 1u);
    EXPECT_EQ(backpack.Items()[0]->count.get(), 3);

    // A weight of 11 can't fit into a capacity of 10, so this one has to go to the safe.
    const auto heavy = makeReward(RewardType::Item);
    const auto bust = make<ItemTemplate>();
    bust->baseModel.SetModel(makeKind(ItemType::PickableTiny, 11));
    heavy->Template()->item.SetModel(bust);
    rewards.GiveRewards({money}, {heavy}, "", "", true);
    ASSERT_EQ(player->safeItems.size(), 1u) << "an extra one comes alone, and into the locker when the bag is full";
    EXPECT_THROW(rewards.RewardResource(ResourceType::None, 1, "", ""), std::logic_error);
}

// ------------------------------------------------------------------------------------------------------ the heist

TEST_F(Progress, LootCountsOnceAndIsLostInJail)
{
    const auto requirement = make<NumberRequirement>();
    requirement->Source.set(1);
    requirement->Amount.set(1000);
    const auto ring = makeKind(ItemType::PickableTiny);
    // He owns this ring before the managers start. Its 500 experience would show at once in the
    // total of 22 if it were taken for loot.
    const auto own = makeItem(ring, 5, 500);
    player->inventoryItems.add(ModelReference<Item>(own));
    auto& cash = start<StolenMoneyManager>();
    auto& backpack = start<InventoryManager>();
    start<PlayerSafeManager>();
    auto& stolen = start<StolenItemsManager>();
    auto& destroyed = start<DestroyedItemsManager>();

    const auto loot = makeItem(ring, 120, 10);
    for (const auto& item : {own, loot}) { // dropped and taken again
        backpack.Add(*item);
        backpack.Remove(*item, 1);
        // Remove has taken the one unit away, so the count is restored before the same thing is
        // picked up again. Only the loot may be listed as stolen, and just once.
        item->count.set(1);
        backpack.Add(*item);
    }
    ASSERT_EQ(stolen.Items().size(), 1u);
    // Stolen cash waits in StolenMoneyManager; the player's money stays at 0 until ApplyStolen
    // below.
    backpack.Add(*makeItem(makeKind(ItemType::Money), 30));
    EXPECT_EQ(player->money.get(), 0);
    const auto vase = makeItem(makeKind(ItemType::PickableLarge), 0, 7);
    // Destroyed twice, yet its 7 experience may count only once.
    for (int i = 0; i < 2; ++i)
        use(vase, ItemInteractionType::Destroy);
    const auto plant = makeItem(makeKind(ItemType::PickableLarge), 40, 3),
               lamp = makeItem(makeKind(ItemType::PickableLarge));
    const auto trunk = [this](const ModelPtr<Item>& item, CarTrunkInteractionType type) {
        bus.Fire(InteractionSignal({}, InteractionType::CarTrunk, item, CarTrunkInteractionContext(type, item)));
    };
    // What lies in the trunk at the end counts. The plant stays there; the lamp is taken out again
    // and must drop out of the loot.
    trunk(plant, CarTrunkInteractionType::ItemPut);
    trunk(lamp, CarTrunkInteractionType::ItemPut);
    trunk(lamp, CarTrunkInteractionType::ItemTake);
    // From here to the end of the test this name hides the clock of the fixture.
    const auto clock = makeItem(makeKind(ItemType::PickableLarge), 50, 2);
    items->GetOrCreateController(owner, *clock, [](IItemController&) {});
    // The controller is handed over through a callback, so the test waits a moment before the item
    // is picked up.
    wait(0.1f);
    use(clock, ItemInteractionType::PickUp); // what he holds when he pays his bail

    std::int64_t broughtHome = 0;
    // Has to listen before ApplyStolen, which is when the values are reported.
    bus.Subscribe<CounterSignal>(owner, [&](const CounterSignal& counted) {
        if (counted.IntType == int(CounterType::StealingValueHeist))
            broughtHome += counted.Count;
    });
    stolen.ApplyStolen();
    // The ring, the plant and the held item: 120 + 40 + 50 = 210. His own ring at 5 is not in it.
    EXPECT_EQ(broughtHome, 210);
    cash.ApplyStolen();
    destroyed.ApplyDestroyed();
    // 10 for the ring, 3 for the plant, 2 for the held item and 7 for the vase make 22.
    EXPECT_EQ(player->experience.get(), 22);
    EXPECT_TRUE(player->Owns(*clock));
    EXPECT_EQ(player->money.get(), 30);
    EXPECT_EQ(summary.Entries().size(), 5u);
    // The 210 and the 30 in cash; the broken vase has an entry too, but its price is 0.
    EXPECT_EQ(summary.SumValue(), 240);
    EXPECT_TRUE(stolen.Items().isEmpty());

    const auto more = makeItem(ring);
    more->count.set(3);
    backpack.Add(*more);
    // Clear is what jail does to loot not yet brought home: all three units go, while the ring
    // that ApplyStolen already made his stays beside his own.
    stolen.Clear();
    EXPECT_EQ(backpack.Items().items(), (std::vector{own, loot}));
}

TEST_F(Progress, TheRankFollowsFromStealthAndValue)
{
    struct Loot final : IStolenMoneyManager
    {
        Property<int> amount;
        const ReadOnlyProperty<int>& Amount() const override { return amount; }
        void Add(Item&) override {}
        void Clear() override {}
        void ApplyStolen() override {}
    } loot;
    // The pairs sit on the limits: an alert of 24 still gives stealth 5 and 25 gives 4, one call
    // to the police leaves 2 and a second leaves 1. Rank 1 is the best, and value alone can't buy
    // it: 900 at stealth 1 is only rank 4, and 99 at stealth 5 is rank 5.
    const struct
    {
        int alert, calls, value, stealth, rank;
    } cases[] = {
        {24, 0, 500, 5, 1}, {24, 0, 250, 5, 2}, {25, 0, 900, 4, 2}, {75, 0, 300, 3, 3},
        {75, 0, 500, 3, 2}, {0, 1, 900, 2, 3},  {0, 2, 900, 1, 4},  {0, 0, 99, 5, 5},
    };
    for (const auto& [alert, calls, value, stealth, rank] : cases) {
        // Without this the calls of earlier cases would add up, and the last case, which expects
        // full stealth, would fail.
        summary.Clear();
        summary.RegisterHighestAlert(alert);
        for (int i = 0; i < calls; ++i)
            summary.RegisterPoliceCalled();
        loot.amount.set(value);
        summary.Fill(loot);
        EXPECT_EQ(summary.GetStealthRating(), stealth);
        EXPECT_EQ(summary.GetRovikRating(), rank) << value << " at stealth " << stealth;
    }
}

// ---------------------------------------------------------------------------------------------------- fame and ban

TEST_F(Progress, FameGrowsOnceUntilItFalls)
{
    const auto city = make<City>();
    summary.StartRecording(*city);
    const auto known = summary.City();
    summary.RegisterHighestAlert(50); // the police have come and gone
    start<FameManager>();
    EXPECT_EQ(known->fameRank().get(), FameRank::Suspicious);
    // The timer model is still there, and by it the next manager knows that this night was counted
    // already. Fame stays at 50 instead of rising again.
    timers.lifetimes.clear(); // the game was closed meanwhile
    start<FameManager>();
    EXPECT_EQ(known->fame.get(), 50);
    clock.now += TimeSpan::minutes(config.Get<int>(ConfigKeys::FameTimer));
    // The end of the timer takes 30 off, 50 to 20, and the city lets go of it. That makes room for
    // the next start to count the alert again, on top of the 20 that is left.
    timers.update();
    EXPECT_EQ(known->fame.get(), 20);
    EXPECT_FALSE(known->fameTimer);
    start<FameManager>(); // a second such night
    EXPECT_EQ(known->fameRank().get(), FameRank::Wanted);

    summary.RegisterHighestAlert(0);
    summary.Clear();
    // The alert is cleared first, so that starting the manager adds no new fame before NewID wipes
    // the old. It is given the authored city and has to find the player's record of it.
    start<FameManager>().NewID(*city);
    EXPECT_EQ(known->fame.get(), 0);
}

TEST_F(Progress, JailMeansABanThatEndsByItself)
{
    auto& before = start<BanManager>();
    EXPECT_FALSE(before.IsBan());
    summary.SetJailed();
    auto& ban = start<BanManager>();
    EXPECT_TRUE(ban.IsBan());
    EXPECT_FLOAT_EQ(ban.GetTimeLeftRatio(), 1);
    // 15 minutes off bring the ratio from 1 to a half, so the whole ban is 30 minutes.
    ban.Advance(TimeSpan::minutes(15));
    EXPECT_FLOAT_EQ(ban.GetTimeLeftRatio(), 0.5f);

    // The jailing has to be forgotten first, or the new manager would begin another ban. With 15
    // minutes cut and 16 gone by, 31 of 30 are over, and the manager finds that out on its own
    // start, without timers.update.
    summary.Clear();
    clock.now += TimeSpan::minutes(16);
    EXPECT_FALSE(start<BanManager>().IsBan());
    EXPECT_FALSE(player->banTimer);

    summary.SetJailed();
    start<BanManager>();
    summary.Clear();
    // This time the ban is restored while it still runs, so its end comes from the timer and must
    // reach the second manager, which then clears it from the player.
    timers.lifetimes.clear(); // he comes back when it is not over yet
    start<BanManager>();
    clock.now += TimeSpan::minutes(31);
    timers.update();
    EXPECT_FALSE(player->banTimer);
}

TEST_F(Progress, PowerGrowsWithWhatIsReached)
{
    start<RovikPowerManager>();
    const auto skill = make<SkillTemplate>();
    skill->startLevel = 4;
    bus.Fire(LearnedSkillSignal(skill));
    // The same template is changed between the signals, which works because the first has been
    // dealt with when Fire returns. The test checks just the sum of the two lessons and the level:
    // 110.
    skill->startLevel = 5;
    bus.Fire(LearnedSkillSignal(skill));
    bus.Fire(LevelUpSignal(2));
    EXPECT_EQ(player->rovikPower.get(), 110);
}

} // namespace
