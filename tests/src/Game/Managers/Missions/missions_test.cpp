/*
 * Plays missions from start to payment, dismissal, failure or retry, and checks objectives,
 * rewards, stolen goods and spawn points on the way. Most steps are signals on the bus, to which
 * the mission manager answers by changing objective rows, mission state and backpack. A night can
 * be undone, so several tests run the same steps once with jail and once with giving up, and
 * expect the same result. The last part places real ItemSpawnpoint components and counts the
 * objects they bring into the scene.
 */
#include "MissionsTest.h"

#include "Data/Player/Car.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/World/Openable.h"
#include "Game/Map/ItemSpawnpoint.h"

using namespace nightlatch;
using testing::ElementsAre;

namespace {

TEST_F(MissionRules, TheVaseIsStolenAndPaid)
{
    const auto paid = hear<GiveRewardsSignal>();
    const auto saved = hear<SaveGameSignal>();
    EXPECT_EQ(stateOf("The ugly vase"), MissionStateNew::Available);
    EXPECT_EQ(stateOf("Overdue"), MissionStateNew::Unavailable);
    const auto mission = begin("The ugly vase");
    // A mission that is running can be neither started again nor collected before its objectives
    // are done.
    EXPECT_THROW(missions->StartMission(*mission), std::logic_error);
    EXPECT_THROW(missions->CollectActiveMission(), std::logic_error);

    // This is a reference to the manager's own list, so the later checks see its current state,
    // and it is empty after the mission has been collected.
    const auto& rows = missions->ObjectiveEntriesMain();
    ASSERT_EQ(rows.size(), 2u);
    EXPECT_TRUE(rows[0]->isCompleted.get()); // he is in the house
    EXPECT_FALSE(rows[1]->isCompleted.get());
    EXPECT_TRUE(missions->ObjectiveEntriesOptional()[0]->isCompleted.get()); // unseen so far

    // The two vases come from places 1 and 2. The first fulfils the objective; the second is
    // stolen when nothing more is wanted and stays with the player after payment.
    const auto vase = itemOf("Mission vase"), another = itemOf("Mission vase", 2);
    steal(vase);
    EXPECT_EQ(mission->state.get(), MissionStateNew::ReadyToCollect);
    EXPECT_TRUE(rows[1]->isCompleted.get());
    EXPECT_EQ(audio->played, 2); // for each objective
    steal(another);

    // Set before collecting, because Overdue opens only if the level is high enough at that time
    // as well as the vase mission being done.
    player->level.set(2);
    missions->CollectActiveMission();
    ASSERT_EQ(paid->size(), 1u);
    EXPECT_EQ(paid->at(0).rewards.size(), 3u);
    EXPECT_EQ(paid->at(0).extraRewards.size(), 1u);
    EXPECT_EQ(paid->at(0).source, "The ugly vase");
    EXPECT_THAT(backpack->Items().items(), ElementsAre(another)); // the client has the first one
    EXPECT_TRUE(rows.isEmpty());
    EXPECT_EQ(stateOf("The ugly vase"), MissionStateNew::Completed);
    EXPECT_EQ(stateOf("Overdue"), MissionStateNew::Available);
    EXPECT_EQ(stateOf("The better copy"), MissionStateNew::Unavailable);
    EXPECT_EQ(saved->size(), 2u); // when it began, and when it was paid
}

TEST_F(MissionRules, WhatIsStolenForAJobIsNotForSaleUnlessThatIsTheJob)
{
    const struct
    {
        const char *mission, *wanted;
        bool isForSale;
    } cases[] = {{"The ugly vase", "Mission vase", false}, {"Return to sender", "Mission doll", true}};
    // Stealing the vase is the job itself, so it cannot be sold. The doll's job is to sell it, so
    // GetItemToSell has to return it. Each round is dismissed to leave no active mission for the
    // next begin.
    for (const auto& [mission, wanted, isForSale] : cases) {
        begin(mission);
        const auto item = itemOf(wanted);
        steal(item);
        EXPECT_EQ(player->GetItemToSell(*item) != nullptr, isForSale) << mission;
        missions->DismissActiveMission();
    }
}

TEST_F(MissionRules, WhatNoJobAsksForIsLootLikeAnyOtherUnlessItIsToBeSoldForOne)
{
    // This one is stolen before any mission runs, and the restart that follows puts the theft in
    // an earlier night. Overdue is about books too, yet it must not claim this item.
    const auto earlier = itemOf("Only books"), doll = itemOf("Mission doll");
    steal(earlier);
    missions->Initialize().detach(); // home
    begin("Overdue");
    EXPECT_EQ(missions->GetAssociatedMissionObjective(*earlier), nullptr);
    missions->DismissActiveMission();

    const auto& pawnShop = start<PawnShopManager>();
    begin("Return to sender");
    steal(doll);
    // The pawn shop refuses the doll during the job, and still does so after the job is dismissed
    // and the scene has started again.
    EXPECT_FALSE(pawnShop.IsForSale(*doll));
    missions->DismissActiveMission();
    missions->Initialize().detach();
    EXPECT_FALSE(pawnShop.IsForSale(*doll));

    // The doll was taken during the first attempt, but its sale fulfils the second one, so it need
    // not be stolen again.
    const auto again = begin("Return to sender");
    bus.Fire(SoldItemSignal(doll, ShopType::RuzuvOda));
    EXPECT_EQ(again->state.get(), MissionStateNew::ReadyToCollect);
}

TEST_F(MissionRules, AnExtraThatFailedIsNotPaid)
{
    const auto paid = hear<GiveRewardsSignal>();
    begin("The ugly vase");
    // Being seen before the theft fails the optional objective. The main one can still be
    // completed, so the mission is paid, but without extra rewards.
    bus.Fire(NPCStartSeeingPlayer());
    steal(itemOf("Mission vase"));
    missions->CollectActiveMission();
    ASSERT_EQ(paid->size(), 1u);
    EXPECT_TRUE(paid->at(0).extraRewards.empty());
    EXPECT_EQ(stateOf("Overdue"), MissionStateNew::Unavailable) << "that takes another level";
}

TEST_F(MissionRules, TheSameBookIsNotStolenThrice)
{
    const auto mission = begin("Overdue");
    // All three signals carry the item from place 1. That place is locked after the first, so
    // progress stays at 1 and one spawn point is recorded.
    const auto book = itemOf("Mission books");
    for (int i = 0; i < 3; ++i)
        use(book, ItemInteractionType::PickUpToInventory);
    EXPECT_EQ(missions->ObjectiveEntriesMain()[1]->progress.get(), 1);
    EXPECT_EQ(mission->lockedSpawnpoints.size(), 1u);
    // Outside the house even a book from a new place adds nothing.
    houses->entered.set(nullptr);
    use(itemOf("Mission books", 2), ItemInteractionType::PickUpToInventory);
    EXPECT_EQ(missions->ObjectiveEntriesMain()[1]->progress.get(), 1);
}

TEST_F(MissionRules, JailUndoesTheNightAndSoDoesGivingItUp)
{
    const auto mission = begin("Overdue");
    steal(itemOf("Mission books", 1));
    // Starting the scene anew fixes the first book as the result of a finished night. Whatever is
    // lost later falls back to this point and not to zero.
    startScene(); // home, and back the next night
    for (const bool isJailed : {true, false}) {
        // 1 + 2 = 3 books make the mission ready. Losing the night takes back places 2 and 3 in
        // the accumulator, the locked spawn points and the backpack, so the second round can steal
        // the same two again.
        for (const int place : {2, 3})
            steal(itemOf("Mission books", place));
        EXPECT_EQ(mission->state.get(), MissionStateNew::ReadyToCollect);
        loseNight(isJailed);
        EXPECT_EQ(mission->state.get(), MissionStateNew::Active);
        EXPECT_THAT(mission->lockedSpawnpoints.items(), ElementsAre(Vec3i{1, 0, 0}));
        const auto objective = ModelExtensions::Runtime(*find<MissionObjective>("Steal the books"));
        EXPECT_EQ(objective->accumulator.get(), 1);
        EXPECT_EQ(backpack->Items().size(), 1u);
    }
    // The flag was set once, so a further start without it must leave the book from the first
    // night alone.
    startScene();
    EXPECT_EQ(backpack->Items().size(), 1u) << "it is given up only once";
}

TEST_F(MissionRules, LargeThingsCountInTheTrunk)
{
    // Changes the static model, so the clocks made from it afterwards count as large and have to
    // go through the trunk.
    find<Item>("Wall clock")->type.set(ItemType::PickableLarge);
    begin("Stolen time");
    const auto& rows = missions->ObjectiveEntriesMain();
    ASSERT_EQ(rows.size(), 3u);
    // Row 1 counts clocks lifted in the house and row 2 those put into the trunk.
    const auto progress = [&] { return std::pair(rows[1]->progress.get(), rows[2]->progress.get()); };
    const auto putIntoTrunk = [&](const ModelPtr<Item>& item) {
        bus.Fire(InteractionSignal({}, InteractionType::CarTrunk, player->Car(),
                                   CarTrunkInteractionContext(CarTrunkInteractionType::ItemPut, item)));
    };
    const auto clock = itemOf("Mission clocks");
    use(clock, ItemInteractionType::PickUp);
    // The second lift of the same clock does not count again, which leaves the pair at 1 and 0.
    use(clock, ItemInteractionType::PickUp); // dropped on the way
    EXPECT_EQ(progress(), std::pair(1, 0));
    houses->entered.set(nullptr);
    putIntoTrunk(clock);
    // The first clock was lifted and then loaded, so it moves row 2 to 1. The second was not
    // lifted in the house, so loading it changes neither row.
    putIntoTrunk(itemOf("Mission clocks", 2)); // never lifted
    EXPECT_EQ(progress(), std::pair(1, 1));
}

TEST_F(MissionRules, CopiesAreGivenLeftAndTakenBack)
{
    const auto mission = begin("The better copy");
    // Starting the mission hands out the copy. It weighs 0, so it takes up no room for loot.
    ASSERT_EQ(backpack->Items().size(), 1u);
    const ModelPtr<Item> copy = backpack->Items()[0], original = itemOf("Mission picture");
    EXPECT_TRUE(copy->isFake.get());
    EXPECT_EQ(copy->weight.get(), 0);

    // The copy leaves the backpack first, which makes it temporal, and then the signal names the
    // original as target and the copy as its replacement. The mission then has to keep the copy in
    // the save, or it could not be given back after a lost night.
    const auto leave = [&] {
        backpack->Remove(*copy, 1);
        bus.Fire(InteractionSignal({}, InteractionType::Item, original,
                                   ItemInteractionContext(ItemInteractionType::Replace, {}, copy)));
    };
    for (const bool isJailed : {true, false}) {
        leave();
        EXPECT_EQ(mission->state.get(), MissionStateNew::ReadyToCollect);
        EXPECT_FALSE(copy->isTemporal) << "the save has it";
        loseNight(isJailed);
        EXPECT_EQ(mission->state.get(), MissionStateNew::Active);
        EXPECT_TRUE(backpack->Items().contains(copy));
    }
    // Dismissing after the copy was left behind must not return it to the backpack, unlike a lost
    // night.
    leave();
    missions->DismissActiveMission();
    EXPECT_TRUE(backpack->Items().isEmpty());
    EXPECT_TRUE(copy->isTemporal) << "nobody needs it any more";
}

TEST_F(MissionRules, WhatIsToBeAvoidedFailsOnlyInTheHouse)
{
    // Hides the fixture's stateOf inside this test, since objectives are asked for here. The
    // mission's state therefore needs the qualified name further down.
    const auto stateOf = [](const char* objective) {
        return ModelExtensions::Runtime(*find<MissionObjective>(objective))->state.get();
    };
    begin("Overdue");
    const auto breakDoor = [&] {
        bus.Fire(InteractionSignal({}, InteractionType::Openable, make<Openable>(),
                                   OpenableInteractionContext(OpenableInteractionType::Break)));
    };
    // With no house entered the broken door leaves the objective in progress; the same signal
    // after entering House 3 fails it.
    houses->entered.set(nullptr);
    breakDoor();
    EXPECT_EQ(stateOf("Overdue: break nothing"), ObjectiveState::InProgress);
    houses->entered.set(find<House>("House 3"));
    breakDoor();
    EXPECT_EQ(stateOf("Overdue: break nothing"), ObjectiveState::Failed);
    EXPECT_TRUE(missions->ObjectiveEntriesOptional()[0]->isFailed.get());
    EXPECT_EQ(MissionRules::stateOf("Overdue"), MissionStateNew::Active); // it was only an extra

    missions->DismissActiveMission();
    begin("Polka at three");
    // The radio belongs to this mission, so destroying it does not count as touching something
    // else. The vase is foreign to it and does.
    use(itemOf("Mission radio"), ItemInteractionType::Destroy);
    EXPECT_EQ(stateOf("Polka: touch nothing else"), ObjectiveState::InProgress);
    use(itemOf("Mission vase"), ItemInteractionType::PickUpToInventory);
    EXPECT_EQ(stateOf("Polka: touch nothing else"), ObjectiveState::Failed);

    missions->DismissActiveMission();
    begin("Page nine");
    // Two signals fail two separate objectives: the first for being seen, the second for the
    // police.
    bus.Fire(NPCStartSeeingPlayer());
    bus.Fire(CallPoliceSignal());
    EXPECT_EQ(stateOf("Diary: unseen"), ObjectiveState::Failed);
    EXPECT_EQ(stateOf("Diary: no police"), ObjectiveState::Failed);
}

TEST_F(MissionRules, AFailedMissionCanBeTriedAgainEvenIfItIsAnOldOne)
{
    const auto vase = ModelExtensions::Runtime(*find<MissionNew>("The ugly vase"));
    vase->completionCount.set(1);
    // The main group is reduced to the objective of staying unseen, so being seen now fails the
    // whole mission and not just an extra. The secondary groups are emptied to keep that objective
    // from being listed there too.
    const auto main = find<MissionObjectiveGroup>("The ugly vase, main");
    main->objectives = makeList<ModelReference<MissionObjective>>(
        {ModelReference<MissionObjective>(find<MissionObjective>("Vase: unseen"))});
    vase->secondaryObjectiveGroups = makeList<ModelReference<MissionObjectiveGroup>>({});
    ModelExtensions::Runtime(*find<MissionNew>("Overdue"))->state.set(MissionStateNew::Available);
    begin("The ugly vase");
    bus.Fire(NPCStartSeeingPlayer());
    // Neither way of losing the night may turn the failure back into an active mission.
    for (const bool isJailed : {true, false}) {
        loseNight(isJailed);
        EXPECT_EQ(vase->state.get(), MissionStateNew::Failed);
        EXPECT_EQ(ModelExtensions::Runtime(*find<MissionObjective>("Vase: unseen"))->state.get(),
                  ObjectiveState::Failed);
    }
    // The retry picks the same mission although it was completed before and Overdue, a new one, is
    // available. The row of the unseen objective comes after the one for being in the house, hence
    // index 1.
    missions->RetryActiveMission();
    EXPECT_EQ(missions->ActiveMission(), vase);
    EXPECT_NE(vase->state.get(), MissionStateNew::Failed);
    EXPECT_FALSE(missions->ObjectiveEntriesMain()[1]->isFailed.get());
}

TEST_F(MissionRules, WhoHasDoneEverythingGetsTheOneHeHasDoneLeast)
{
    player->level.set(5);
    // Every mission is completed twice except Stolen time, which has 1 and is therefore the one
    // offered again. The level is raised first so that it does not hold any of them back.
    for (const auto& mission : DB::Dynamic().GetModels<MissionNew>()) {
        mission->state.set(MissionStateNew::Completed);
        mission->completionCount.set(mission->name.get() == "Stolen time" ? 1 : 2);
    }
    missions->Initialize().detach();
    EXPECT_EQ(stateOf("Stolen time"), MissionStateNew::Available);
    EXPECT_EQ(stateOf("Overdue"), MissionStateNew::Completed);
    // With another mission under way the repetition is withdrawn: the next start puts Stolen time
    // back to Completed.
    ModelExtensions::Runtime(*find<MissionNew>("Page nine"))->state.set(MissionStateNew::Active); // something new
    missions->Initialize().detach();
    EXPECT_EQ(stateOf("Stolen time"), MissionStateNew::Completed);
}

TEST_F(MissionRules, AJobThatNobodyKnowsAnyMoreMakesRoom)
{
    // The running mission now refers to a model that does not exist. The next start has to drop
    // it, and the last begin would throw if it still stood in the way.
    begin("The ugly vase")->Model::baseModel = ModelReference<Model>("gone");
    missions->Initialize().detach();
    EXPECT_EQ(missions->ActiveMission(), nullptr);
    begin("Overdue");
}

// --------------------------------------------------------------------------------------------------- spawn points

struct Spawnpoints : MissionRules
{
    Spawnpoints()
    {
        // Gives the spawner something to build for the two prefabs used here, with the component
        // the tests count.
        for (const char* prefab : {"things/items/vase", "things/items/books"})
            spawner.templates[prefab] = [](Object& object) { object.add<FakeItemObject>(); };
    }
    ItemSpawnpoint& place(const char* info, Vec3 position)
    {
        // Created inactive, so that the spawn info is read and the dependencies are injected
        // before the component wakes up. Activating it first would let it start without them. The
        // wait gives the item time to appear.
        Object& object = Object::create(info, nullptr, false);
        object.setPosition(position);
        auto& point = object.add<ItemSpawnpoint>();
        readFields({&point, classOf<ItemSpawnpoint>()}, Value(Value::Map{{"spawnInfo", info}}), "", "");
        scope.inject(&point);
        object.setActive(true);
        wait(0.1f);
        return point;
    }
    // Hides the inherited items manager in these tests; the name means the number of item objects
    // here.
    static std::size_t items() { return the<Scenes>().all<FakeItemObject>().size(); }
};

TEST_F(Spawnpoints, MissionItemsAreThereUntilTheyAreStolen)
{
    place("Mission vase", {1, 2, 3});
    EXPECT_EQ(items(), 0u);
    begin("The ugly vase");
    ItemSpawnpoint& point = place("Mission vase", {4, 0, 0.025f});
    // The hash is the position in hundredths as whole numbers: 4 gives 400, and 0.025 gives 2.5,
    // which ends as 2.
    EXPECT_EQ(point.GetHash(), (Vec3i{400, 0, 2}));
    ASSERT_EQ(items(), 1u);
    EXPECT_TRUE(point.forcePickUp);
    // Switching the point off and on again must find its item and not spawn a second one.
    for (const bool isActive : {false, true})
        point.object().setActive(isActive);
    wait(0.1f);
    EXPECT_EQ(items(), 1u); // the same one, not doubled

    steal(the<Scenes>().all<FakeItemObject>()[0]->model);
    EXPECT_EQ(stateOf("The ugly vase"), MissionStateNew::ReadyToCollect);
    point.object().destroy();
    wait(0.1f);
    // A new point at the same position has the same hash, and that place is locked by the theft,
    // so it stays empty.
    place("Mission vase", {4, 0, 0.025f});
    EXPECT_EQ(items(), 0u);
}

TEST_F(Spawnpoints, WhatHeHasPutThereForAJobStaysForTheNight)
{
    begin("Page nine");
    Object* point = &place("Mission cookbooks", {1, 2, 3}).object();
    ASSERT_EQ(items(), 1u);
    use(the<Scenes>().all<FakeItemObject>()[0]->model, ItemInteractionType::Place);
    // The point is rebuilt twice at the same spot. In the first round the night is still the same
    // and the item is back; then startScene ends the night, and the second round finds nothing.
    for (const std::size_t wanted : {1, 0}) {
        point->destroy();
        wait(0.1f);
        point = &place("Mission cookbooks", {1, 2, 3}).object();
        EXPECT_EQ(items(), wanted);
        startScene();
    }
}

} // namespace
