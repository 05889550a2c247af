/*
 * Checks how an item passes between backpack, hands, locker, spawn points and the scene, and how
 * experience and money add up. The tests act through manager calls or interaction signals and then
 * compare the player's saved lists, the managers' own collections and the FakeItemObject instances
 * in the scene. Objects and controllers are looked for after wait(0.1f), since they are not
 * expected at the moment of the call. Starting PlayerSafeManager again stands for the next visit
 * and shows what outlasts the current one. The isTemporal flag follows the save: false while the
 * save keeps an item, true once it has let go.
 */
#include "tests/src/Game/Managers/Player/EconomyTest.h"

#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Items/IItemSpawnpoint.h"
#include "Game/Managers/Items/PlayerSafeManager.h"
#include "engine/physics/collider.h"

using namespace nightlatch;

namespace {

struct Items : Economy
{
    // Started by the member initializer, so it runs after the Economy constructor and before the
    // test body.
    InventoryManager& backpack = start<InventoryManager>();
};

TEST_F(Items, SmallLootMustFitAndTheLastPieceIsHeard)
{
    const auto ring = makeKind(ItemType::PickableTiny, 4);
    EXPECT_TRUE(backpack.Add(*makeItem(ring)));
    EXPECT_TRUE(backpack.Add(*makeItem(makeKind(ItemType::Tool, 99))));
    EXPECT_EQ(audio->played, 0);
    // The loot now weighs 4 + 6 = 10, as the tool's 99 is not counted. The sound belongs to the
    // piece that reaches 10, and another ring of 4 is refused from then on.
    const auto last = makeItem(makeKind(ItemType::PickableTiny, 6));
    EXPECT_TRUE(backpack.Add(*last));
    EXPECT_EQ(backpack.ItemsWeight().get(), 10);
    EXPECT_EQ(audio->played, 1);
    EXPECT_FALSE(backpack.Add(*makeItem(ring)));
    EXPECT_FALSE(backpack.Add(*last)); // the same one again
    EXPECT_EQ(player->inventoryItems.size(), 3u);
    EXPECT_FALSE(last->isTemporal);

    // Removing it takes 6 off the 10 and makes the item temporal again, because the player's list
    // has let it go.
    EXPECT_TRUE(backpack.Remove(*last, 1));
    EXPECT_TRUE(last->isTemporal);
    EXPECT_EQ(backpack.ItemsWeight().get(), 4);
    // An item type the backpack does not deal with throws, while false is the answer for an
    // ordinary item that is too heavy or already inside.
    EXPECT_THROW(backpack.Add(*makeItem(makeKind(ItemType::PremiumEstatePass))), std::invalid_argument);
}

TEST_F(Items, ToolsStackAndAreDroppedOneByOne)
{
    const auto kind = makeKind(ItemType::Tool, 1, ToolType::Lockpick);
    const auto stack = makeItem(kind);
    // The second tool of the same kind raises the count of the first one's model to 2 and adds no
    // entry, so stack is the model to watch from here on.
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(backpack.Add(i ? *makeItem(kind) : *stack));
    ASSERT_EQ(player->inventoryItems.size(), 1u);
    EXPECT_EQ(stack->count.get(), 2);

    EXPECT_TRUE(backpack.DropFromInventory(*stack, {1, 2, 3}, {}, true));
    wait(0.1f);
    EXPECT_EQ(stack->count.get(), 1);
    const auto dropped = the<Scenes>().all<FakeItemObject>();
    ASSERT_EQ(dropped.size(), 1u);
    // The piece on the ground needs a model of its own with count 1. If it shared the stack's
    // model, a change to one count would show in both places.
    EXPECT_FALSE(dropped[0]->model == stack);
    EXPECT_EQ(dropped[0]->model->count.get(), 1);
    EXPECT_EQ(dropped[0]->object().position(), (Vec3{1, 2, 3}));
    EXPECT_EQ(dropped[0]->drops, 1);
}

TEST_F(Items, ATornStackOfLootIsNotDoubled)
{
    const auto rings = makeItem(makeKind(ItemType::PickableTiny));
    // The count is set before Add, so both rings enter as one stack of weight 2. Two drops use it
    // up, the third finds nothing and returns false, and the scene holds two objects, not more.
    rings->count.set(2);
    backpack.Add(*rings);
    EXPECT_EQ(backpack.ItemsWeight().get(), 2);
    for (int i = 0; i < 2; ++i)
        EXPECT_TRUE(backpack.DropFromInventory(*rings, {}, {}, false));
    EXPECT_FALSE(backpack.DropFromInventory(*rings, {}, {}, false));
    wait(0.1f);
    EXPECT_EQ(the<Scenes>().all<FakeItemObject>().size(), 2u);
    EXPECT_TRUE(backpack.Items().isEmpty());
    EXPECT_TRUE(player->inventoryItems.isEmpty());
}

TEST_F(Items, OneToolAtATimeIsInTheHands)
{
    const auto crowbar = makeItem(makeKind(ItemType::Tool, 1, ToolType::CowBar));
    const auto cable = makeItem(makeKind(ItemType::Tool, 1, ToolType::HackingCable));
    backpack.Add(*crowbar);
    backpack.Add(*cable);
    // Both are refusals without effect: nothing is in the hands to hide, and no stethoscope is in
    // the backpack.
    EXPECT_FALSE(backpack.HideTool());
    EXPECT_FALSE(backpack.SelectTool(ToolType::Stethoscope));

    // Asked for twice before it is there, it comes once.
    EXPECT_TRUE(backpack.SelectTool(ToolType::CowBar));
    EXPECT_TRUE(backpack.SelectTool(ToolType::CowBar));
    wait(0.1f);
    EXPECT_EQ(items->CurrentlyInUseTool().get(), ToolType::CowBar);
    EXPECT_EQ(the<Scenes>().all<FakeItemObject>().size(), 1u);
    // The crowbar is already in the hands, so asking for it again returns false. Asking for the
    // cable swaps the two without a HideTool in between.
    EXPECT_FALSE(backpack.SelectTool(*crowbar));
    EXPECT_TRUE(backpack.SelectTool(*cable));
    wait(0.1f);
    EXPECT_EQ(items->CurrentlyInUseTool().get(), ToolType::HackingCable);
    EXPECT_TRUE(backpack.SelectTool(ToolType::None));
    EXPECT_FALSE(items->CurrentlyInUse().get());

    const auto television = makeItem(makeKind(ItemType::PickableLarge));
    // Large loot needs a controller in the scene before it can be picked up, hence the wait. While
    // it is carried the hands are taken and no tool can be selected; unregistering its controller
    // frees them.
    items->GetOrCreateController(owner, *television, [](IItemController&) {});
    wait(0.1f);
    use(television, ItemInteractionType::PickUp);
    EXPECT_FALSE(backpack.SelectTool(*cable));
    items->UnregisterController(*items->GetController(*television));
    EXPECT_FALSE(items->CurrentlyInUse().get());
}

TEST_F(Items, TheLockerKeepsLargeLootAndWhatIsLostIsForgotten)
{
    const auto television = makeItem(makeKind(ItemType::PickableLarge));
    // This reference leads to no item. Items() leaves it out, and after the television is added
    // the saved list has size 1 rather than 2, so the dead entry is gone from there as well.
    player->safeItems.add(ModelReference<Item>("nobodyknowsthisitem000"));
    auto& locker = start<PlayerSafeManager>();
    EXPECT_TRUE(locker.Items().isEmpty());
    EXPECT_TRUE(locker.Add(*television));
    EXPECT_FALSE(locker.Add(*television));
    EXPECT_FALSE(locker.Add(*makeItem(makeKind(ItemType::PickableTiny))));
    EXPECT_EQ(player->safeItems.size(), 1u);
    EXPECT_FALSE(television->isTemporal);

    // The item goes from the locker straight into the hands. The saved list gives it up, which is
    // why it turns temporal again.
    EXPECT_TRUE(locker.GetFromSafe(*television, {}, {}));
    wait(0.1f);
    EXPECT_TRUE(player->safeItems.isEmpty());
    EXPECT_TRUE(television->isTemporal);
    ASSERT_TRUE(items->CurrentlyInUse().get());
    EXPECT_EQ(items->CurrentlyInUse().get()->Model(), television);
}

TEST_F(Items, WhatIsLeftAtHomeIsInTheLockerAfterwards)
{
    auto& backpack = start<InventoryManager>();
    start<PlayerSafeManager>();
    // The game state decides what a drop means, so it has to be set before the loop. In the
    // hideout a dropped item leaves the player but stays in the save; in the city it is lost.
    Global().CurrentGameState.set(GameState::Hideout);
    const auto cup = makeItem(makeKind(ItemType::PickableTiny)), vase = makeItem(makeKind(ItemType::PickableTiny));
    for (const auto& item : {cup, vase}) {
        backpack.Add(*item);
        backpack.DropFromInventory(*item, {}, {}, true);
    }
    wait(0.1f);
    EXPECT_FALSE(player->Owns(*cup));
    EXPECT_FALSE(cup->isTemporal) << "the save has it";
    backpack.Add(*vase); // this one he takes away again
    Global().CurrentGameState.set(GameState::City);
    // The new start lists the cup, which was left lying, but not the vase, which went back into
    // the backpack.
    auto& locker = start<PlayerSafeManager>();
    ASSERT_EQ(locker.Items().size(), 1u);
    EXPECT_EQ(locker.Items()[0].Model(), cup);

    backpack.DropFromInventory(*vase, {}, {}, true);
    wait(0.1f);
    EXPECT_EQ(start<PlayerSafeManager>().Items().size(), 1u) << "what lies in the street is gone";
}

TEST_F(Items, WhatHeHoldsInTheStreetStaysHisIfItWasInHisTrunk)
{
    start<PlayerSafeManager>();
    Global().CurrentGameState.set(GameState::City);
    const auto kind = makeKind(ItemType::PickableLarge);
    // Three items of one kind differ in their path: loot is lifted in the street without having
    // been in the trunk, dropped comes from the trunk and is let go, held comes from the trunk and
    // is lifted again. Being from the trunk and being in the hands must both be true, so the
    // locker gets held alone.
    const auto loot = makeItem(kind), dropped = makeItem(kind), held = makeItem(kind);
    use(loot, ItemInteractionType::PickUp);
    for (const auto& item : {dropped, held}) {
        bus.Fire(InteractionSignal({}, InteractionType::CarTrunk, item,
                                   CarTrunkInteractionContext(CarTrunkInteractionType::ItemTake, item)));
        use(item, ItemInteractionType::Drop);
        EXPECT_TRUE(item->isTemporal);
    }
    use(held, ItemInteractionType::PickUp);
    EXPECT_FALSE(held->isTemporal) << "the save has it";
    const auto& locker = start<PlayerSafeManager>();
    ASSERT_EQ(locker.Items().size(), 1u);
    EXPECT_EQ(locker.Items()[0].Model(), held);
}

TEST_F(Items, WhatIsSmashedOnAWallLiesOnTheFloor)
{
    scope.get<WorldConfiguration>().trashPrefabS = AssetReference("item");
    // The box is 1 high and centred on the origin, so its top is at y = 0.5. One clock starts at
    // that height and the other 1.5 above it, and the trash of both must end at 0.5.
    Object::create("Floor").add<BoxCollider>().setSize({4, 1, 4});
    for (const float height : {0.5f, 2.f}) {
        const auto clock = makeItem(makeKind(ItemType::PickableTiny));
        items->GetOrCreateController(owner, *clock, [height](IItemController& controller) {
            controller.object().setPosition({0, height, 0});
        });
        wait(0.1f);
        items->MakeTrash(*clock);
        wait(0.1f);
        EXPECT_NEAR(the<Scenes>().all<FakeItemObject>().back()->object().position().y, 0.5f, 0.01f);
    }
}

// ------------------------------------------------------------------------------------------------- spawn points

struct Place final : Component, IItemSpawnpoint
{
    Object& object() const override { return Component::object(); }
    const StringName& Id() const override { return id; }
    // Every Place has the same hash, so two of them could not be told apart by it.
    Vec3i GetHash() const override { return {1, 2, 3}; }
    ModelPtr<ItemSpawnInfo> GetSpawnInfo() const override { return info; }
    void BindController(IItemController* item) override { controller = item; }
    void Rebind(ItemSpawnInfo& spawnInfo) override { info = &spawnInfo; }
    void describe(Description& d) { Component::describe(d); }
    StringName id;
    ModelPtr<ItemSpawnInfo> info;
    Ref<IItemController> controller;
};

TEST_F(Items, APlaceKeepsItsItemForTheVisitAndIsEmptyOnceItIsTaken)
{
    // Builds one possibility with a fresh kind of item, so that a spawned item can be traced back
    // to the choice it came from.
    const auto choice = [&](float chance) {
        const auto kind = make<ItemTemplate>();
        kind->baseModel.SetModel(makeKind(ItemType::PickableTiny));
        const auto one = make<ItemChance>();
        one->itemTemplate.SetModel(kind);
        one->chance.set(chance);
        return ModelReference<ItemChance>(one);
    };
    auto& place = Object::create("Shelf").add<Place>();
    place.info = make<ItemSpawnInfo>();
    const auto rare = choice(1), common = choice(3);
    place.info->possibilities.SetModel(makeList<ModelReference<ItemChance>>({rare, common}).Model());

    int commonOnes = 0;
    // Clearing the place makes it choose anew each time. With chances 1 and 3 the common kind is
    // expected in 3/4 of 400 rolls, that is 300; the standard deviation is about 9, so a margin of
    // 60 hardly fails by luck.
    for (int i = 0; i < 400; ++i) {
        items->ClearSpawnPoint(place);
        commonOnes += items->ProcessItemSpawn(place, false)->IsSameBaseModel(common->itemTemplate->baseModel);
    }
    EXPECT_NEAR(commonOnes, 300, 60);

    const ModelPtr<Item> item = items->ProcessItemSpawn(place, false);
    EXPECT_EQ(items->ProcessItemSpawn(place, true), item);
    wait(0.1f);
    ASSERT_TRUE(place.controller);
    EXPECT_EQ(place.controller->Model(), item);
    // The choice is remembered for the spawn info as well as for the place: another info gives
    // another item, and putting the old info back brings the old item back.
    const ModelPtr<ItemSpawnInfo> info = place.info;
    place.info = make<ItemSpawnInfo>(); // a mission wants something else there
    place.info->possibilities.SetModel(makeList<ModelReference<ItemChance>>({rare}).Model());
    EXPECT_NE(items->ProcessItemSpawn(place, true), item);
    place.info = info;
    EXPECT_EQ(items->ProcessItemSpawn(place, true), item);
    // Once the item is taken the place yields null, and does not roll a replacement.
    use(item, ItemInteractionType::PickUpToInventory);
    EXPECT_FALSE(items->ProcessItemSpawn(place, true));
}

// ---------------------------------------------------------------------------------------------------- resources

TEST_F(Items, ExperienceBringsAsManyLevelsAsItIsWorth)
{
    // Leaving level 1 costs 100, level 2 costs 200 and level 3 costs 300. Level 4 has no
    // requirement, so it is the last one.
    for (const int level : {1, 2, 3}) {
        const auto requirement = make<NumberRequirement>();
        requirement->Source.set(level);
        requirement->Amount.set(100 * level);
    }
    const auto levels = hear<LevelUpSignal>();
    const auto progress = resources->GetPlayerExpPercentage();
    resources->AddPlayerExperience(50, "", "");
    EXPECT_FLOAT_EQ(progress.get(), 0.5f);
    // 50 + 300 = 350 pays for 100 and 200 and leaves 50 at level 3, which is 50 / 300 of the way
    // on. One call therefore sends two level signals.
    resources->AddPlayerExperience(300, "", "");
    ASSERT_EQ(levels->size(), 2u);
    EXPECT_EQ(levels->back().NewLevel, 3);
    EXPECT_EQ(resources->GetPlayerExperience(), 50);
    EXPECT_FLOAT_EQ(progress.get(), 50 / 300.f);
    resources->AddPlayerExperience(250, "", ""); // just enough
    EXPECT_EQ(player->level.get(), 4);
    resources->AddPlayerExperience(5000, "", ""); // nothing is asked beyond
    EXPECT_EQ(player->level.get(), 4);

    backpack.Add(*makeItem(makeKind(ItemType::Money), 70)); // outside the city it is his at once
    // 70 - 20 leaves 50, and HasResource includes the exact amount: 50 is enough for 50 but not
    // for 51.
    resources->AddPlayerMoney(-20, "", "");
    EXPECT_TRUE(resources->HasResource(ResourceType::SoftCurrency, 50));
    EXPECT_FALSE(resources->HasResource(ResourceType::SoftCurrency, 51));
    // None is accepted without effect, while a value outside the enum throws.
    resources->ChangeResource(ResourceType::None, 1, "", "");
    EXPECT_THROW(resources->ChangeResource(ResourceType(9), 1, "", ""), std::out_of_range);
}

} // namespace
