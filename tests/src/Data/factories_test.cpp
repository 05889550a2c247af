/*
 * Checks what the factories make out of templates: items, players, traps, offers, missions, skills
 * and shop goods. The fixture first puts a clock that tests can set and the item factory into a
 * scope, then injects the factories that draw on it. The tests build a base model, wrap it in a
 * template, set the template's ranges or durations and compare the model that comes out. Times are
 * exact because the test moves the clock itself.
 */
#include "TestData.h"

#include "Data/Factories/GenericFactory.h"
#include "Data/Factories/ItemFactory.h"
#include "Data/Factories/PlayerFactory.h"
#include "Data/Factories/RuzuvOdaOfferFactory.h"
#include "Data/Factories/ShopItemFactory.h"
#include "Data/Factories/SkillFactory.h"
#include "Data/Factories/TrapFactory.h"
#include "Data/Player/Car.h"
#include "engine/scope/scope.h"
#include "tests/src/Database/TestClock.h"

using namespace nightlatch;

namespace {

struct Factories : Data
{
    Factories()
    {
        scope.add(&clock);
        scope.add(&items);
        // Injected after the clock and the item factory have been added, so both can be found in
        // the scope by then.
        for (const Described factory : {Described(&player), Described(&offers), Described(&missions)})
            scope.inject(factory);
    }

    // Several templates may share one base model; the mission test relies on that to tell
    // templates apart while they count the same thing.
    template <class T, class Base>
    ModelPtr<T> makeTemplate(const ModelPtr<Base>& base)
    {
        const ModelPtr<T> made = make<T>();
        made->baseModel.SetModel(base);
        return made;
    }

    TestClock clock;
    ItemFactory items;
    PlayerFactory player;
    RuzuvOdaOfferFactory offers;
    GenericFactory missions;
    // Declared last and therefore destroyed first, while the clock and the factories it was given
    // still exist.
    Scope scope{"test"};
};

} // namespace

TEST_F(Factories, DrawWhatEachItemIsWorth)
{
    const auto vase = make<Item>();
    vase->defaultWeight = 9;
    const auto source = makeTemplate<ItemTemplate>(vase);
    // The two ranges treat their upper end differently: 10 to 11 yields both prices, 5 to 7 yields
    // 5 and 6 but not 7.
    source->priceRange.set({10, 11});
    source->experienceRange.set({5, 7});
    std::set<int> prices, experiences;
    // With two possible values on either side, 200 draws leave practically no chance that one of
    // them never turns up.
    for (int i = 0; i < 200; ++i) {
        const auto item = items.Create(*source);
        EXPECT_EQ(item->weight.get(), 9);
        prices.insert(item->price.get());
        experiences.insert(item->experience.get());
    }
    EXPECT_THAT(prices, testing::ElementsAre(10, 11));
    EXPECT_THAT(experiences, testing::ElementsAre(5, 6)) << "without the highest";
}

TEST_F(Factories, GiveANewPlayerHisCarAndItems)
{
    const auto lockpick = makeTemplate<ItemTemplate>(make<Item>()), cup = makeTemplate<ItemTemplate>(make<Item>());
    const auto source = makeTemplate<PlayerTemplate>(make<Player>());
    using Reference = TemplateReference<ItemTemplate>;
    // The same template stands here twice on purpose: it has to give two separate items of one
    // kind, not one item listed twice.
    source->initialItems = makeList<Reference>({Reference(lockpick), Reference(lockpick), Reference(cup)});
    const auto wagon = make<Car>();
    source->initialCar.SetModel(wagon);
    source->initialPlayerCapacity.set(30);

    const auto made = player.Runtime(*source);
    EXPECT_EQ(made->backpackCapacity.get(), 30);
    ASSERT_EQ(made->inventoryItems.size(), 3u);
    EXPECT_NE(made->inventoryItems[0].Model(), made->inventoryItems[1].Model());
    EXPECT_TRUE(made->inventoryItems[1]->IsSameBaseModel(*lockpick->baseModel));
    EXPECT_TRUE(made->Car()->IsSameBaseModel(*wagon));
    // The player gets a car of his own made from the authored one, so what happens to it does not
    // touch the content.
    EXPECT_NE(made->Car(), wagon);
    // A second call finds the existing player. Were the items handed out again, there would be
    // six.
    EXPECT_EQ(player.Runtime(*source), made);
    EXPECT_EQ(made->inventoryItems.size(), 3u) << "he is not made anew";
}

TEST_F(Factories, ArmTraps)
{
    TrapFactory traps;
    const auto camera = make<Trap>();
    camera->type.set(TrapType::SecurityCamera);
    const auto source = makeTemplate<TrapTemplate>(camera);
    // The disarm skill is what gives a trap its lock. The lock starts locked, so the trap is
    // armed, cannot be broken open and asks for this very skill; the plain trap at the end has no
    // such skill and gets no lock.
    source->disarmSkill.SetModel(make<SkillTemplate>());
    const auto armed = traps.Create(*source);
    EXPECT_EQ(armed->Template(), source);
    EXPECT_FALSE(armed->IsDisarmed().get());
    const auto lock = armed->DisarmOpenable.Model();
    EXPECT_TRUE(lock->isLocked.get());
    EXPECT_FALSE(lock->allowBreak.get());
    EXPECT_EQ(lock->openingSkill.Model(), source->disarmSkill.Model());
    EXPECT_FALSE(traps.Create(*makeTemplate<TrapTemplate>(make<Trap>()))->DisarmOpenable);
}

TEST_F(Factories, SayWhenOffersAndMissionsEnd)
{
    // 23:00 plus two hours crosses midnight, so the offer ends at 01:00 on the next day.
    clock.now = DateTime::of(2026, 5, 1, 23);
    const auto normal = makeTemplate<RuzuvOdaOfferTemplate>(make<RuzuvOdaOffer>());
    normal->OfferDuration = TimeSpan::hours(2);
    const auto offer = offers.Create(*normal);
    EXPECT_EQ(offer->expireTime.get(), DateTime::of(2026, 5, 2, 1));
    clock.now += TimeSpan::hours(1);
    offer->status.set(OfferStatus::Known);
    // The clock now stands at 00:00 on 2 May. The refresh counts the full duration again from
    // there, giving 02:00, and leaves the status as it was.
    offer->plannedExpireTime.set(clock.now); // the device's clock was wrong before
    offers.RefreshExpirationTime(*offer);
    EXPECT_EQ(offer->expireTime.get(), DateTime::of(2026, 5, 2, 2));
    EXPECT_FALSE(IsTimeUp(clock.now, normal->OfferDuration, offer->expireTime, offer->plannedExpireTime));
    EXPECT_EQ(offer->status.get(), OfferStatus::Known);

    const auto base = make<RuzuvOdaOffer>();
    // A special offer ends at the finish date of its template, whatever the clock says.
    base->Type = RuzuvOdaOfferType::Special;
    const auto special = makeTemplate<RuzuvOdaOfferTemplate>(base);
    special->FinishDate = DateTime::of(2027, 1, 4);
    EXPECT_EQ(offers.Create(*special)->expireTime.get(), special->FinishDate);

    // No mission template exists yet, and that is an error rather than an empty result.
    EXPECT_THROW(missions.Random(), std::out_of_range);
    const auto counted = make<Generic>();
    counted->Type.set(CounterType::Opening);
    const auto first = makeTemplate<GenericTemplate>(counted), second = makeTemplate<GenericTemplate>(counted);
    // This template must be passed over: the first two draws have to return the two counting
    // templates, and the third must throw because both are taken.
    makeTemplate<GenericTemplate>(make<Generic>()); // counts nothing
    first->CountRequirement = second->CountRequirement = 5;
    const auto a = missions.RandomUnique(), b = missions.RandomUnique();
    EXPECT_NE(a->Template(), b->Template());
    EXPECT_EQ(a->ExpireTime.get(), clock.now + TimeSpan::days(1));
    EXPECT_EQ(a->CountRequirement.get(), 5);
    EXPECT_EQ(a->State.get(), CounterState::InProgress);
    EXPECT_THROW(missions.RandomUnique(), std::out_of_range);
}

TEST_F(Factories, TakeLevelsAndCountsFromTheTemplate)
{
    SkillFactory skills;
    const auto level = makeTemplate<SkillTemplate>(make<Skill>());
    level->startLevel = 3;
    EXPECT_EQ(skills.Temporal(*level)->level.get(), 3);
    ShopItemFactory goods;
    const auto pack = makeTemplate<ShopItemTemplate>(make<Item>());
    // The count never falls below one: 10 stays 10, while 0 and -2 both give 1.
    for (const auto& [count, got] : {std::pair(10, 10), {0, 1}, {-2, 1}}) {
        pack->itemCount.set(count);
        EXPECT_EQ(goods.Create(*pack)->count.get(), got);
    }
}
