/*
 * Plays through what happens when the burglar taps items, a locker and a car trunk, in a tiny
 * room. A test makes an item model, puts its object into the room with Place, calls OnInteract as
 * a tap would, and lets time pass where something has to fly or fall. Then it reads the models,
 * the prompts and the controllers that are left. The steps of a test share one backpack and one
 * PickupController, so what an earlier tap put there decides what the next tap does.
 */
#include "tests/src/Game/Managers/Player/EconomyTest.h"
#include "tests/src/Game/TestCar.h"

#include "Architecture/Input/IInput.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Game/Controllers/Interactions/RegisterTypes.h"
#include "Game/Controllers/Items/ItemController.h"
#include "Game/Controllers/Items/ItemInteractableController.h"
#include "Game/Controllers/Items/PickupController.h"
#include "Game/Controllers/Items/RegisterTypes.h"
#include "Game/Controllers/Items/Storages.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Managers/Items/PlayerSafeManager.h"
#include "engine/physics/collider.h"
#include "engine/stage/stage.h"

using namespace nightlatch;

namespace {

// The burglar's body as the controllers see it: he stands where his object stands, and warping him
// has no effect. The head offset of 1.6 matches the height of Head in the scene below.
struct Feet final : Component, IPlayerController
{
    Object& object() const override { return Component::object(); }
    Vec3 GetGroundPosition() const override { return object().position(); }
    float GetOffsetForHeadCasting() const override { return 1.6f; }
    float GetOffsetForBodyCasting() const override { return 0.8f; }
    float GetCurrentMoveSpeedRatio() const override { return 0; }
    void PushDisable() override {}
    void PushEnable() override {}
    void WarpTo(Vec3) override {}
    void WarpTo(Vec3, Quat) override {}
    void describe(Description& d) { Component::describe(d); }
};

struct NoInput final : Owner, IInput
{
    InputPlayer* player() override { return nullptr; }
    ActionBinding GetActionBinding(int, bool) const override { return {}; }
    ActionBinding GetActionBinding(std::string_view, bool) const override { return {}; }
    void describe(Description&) {}
};

/// A room with a floor, and a burglar who looks ahead.
struct ItemsInHand : Economy
{
    // The order counts. Component types are registered before the scene names them in its JSON,
    // and the PickupController is injected only when the input and Feet are in the scope. It joins
    // the scope itself for the item controllers that are made later.
    ItemsInHand()
    {
        registerEngineTypes(types);
        RegisterInteractionControllers(types);
        RegisterItemControllers(types);
        types.add<Feet>();
        the<Scenes>().loadNow("room", parseJson(R"([
            { "name": "Floor", "position": [0, -0.5, 0], "components": { "BoxCollider": { "size": [20, 1, 20] } } },
            { "name": "Player", "components": { "Feet": {},
                "PickupController": { "holdParent": "Head", "animParent": "Head", "dropRaycaster": "Head" } },
              "children": [{ "name": "Head", "position": [0, 1.6, 0] }] }])"));
        offer<NoInput>();
        scope.add(the<Scenes>().all<Feet>()[0]);
        pickup = the<Scenes>().all<PickupController>()[0];
        scope.inject(pickup);
        scope.add(pickup);
        spawner.templates["item"] = [](Object& object) {
            object.add<BoxCollider>();
            object.add<ItemController>();
            object.add<ItemInteractableController>();
        };
    }

    // Returns the part of the item's object that takes the taps. The callback fills in the
    // pointer, so it has to run before the wait is over, for the result is dereferenced. The
    // reference lasts only as long as that object.
    ItemInteractableController& Place(const ModelPtr<Item>& item)
    {
        ItemInteractableController* placed = nullptr;
        items->GetOrCreateController(owner, *item, [&](IItemController& controller) {
            placed = controller.object().find<ItemInteractableController>();
        });
        wait(0.2f);
        return *placed;
    }
    static std::string Prompt(ItemInteractableController& thing)
    {
        return shortOf(thing.GetInteractionInfo().description);
    }

    PickupController* pickup;
    InventoryManager& backpack = start<InventoryManager>();
};

TEST_F(ItemsInHand, WhatIsTakenIsInTheBackpackOnceAndCanBePutDownAtOnce)
{
    const auto ring = makeItem(makeKind(ItemType::PickableTiny, 6));
    const auto told = hear<InteractionSignal>();
    auto& thing = Place(ring);
    EXPECT_EQ(Prompt(thing), InteractionName::TapToPickUp);
    thing.OnInteract();
    // This second tap comes while the ring is still on its way. It must not count again: one
    // signal, and a weight of 6, not 12.
    thing.OnInteract();
    EXPECT_EQ(told->size(), 1u);
    EXPECT_EQ(thing.GetInteractionInfo().state, InteractionState::None);
    EXPECT_EQ(backpack.ItemsWeight().get(), 6);

    // Its object still flies into the backpack while another one comes out.
    EXPECT_TRUE(backpack.DropFromInventory(*ring, Vec3{1, 0, 1}, Quat(), true));
    wait(0.6f);
    const auto left = the<Scenes>().all<ItemController>();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left[0]->Model(), ring);
    EXPECT_EQ(left[0]->object().position(), (Vec3{1, 0, 1}));

    // The ring is out again and the backpack empty, so a weight of 11 is refused all by itself,
    // though 6 fitted before.
    auto& heavy = Place(makeItem(makeKind(ItemType::PickableTiny, 11)));
    EXPECT_EQ(Prompt(heavy), "Interaction.backpack_is_full");
    heavy.OnInteract();
    EXPECT_TRUE(backpack.Items().isEmpty());
}

TEST_F(ItemsInHand, ACrowbarSmashesWhatIsNotMoney)
{
    const auto crowbar = makeItem(makeKind(ItemType::Tool, 0, ToolType::CowBar));
    const auto vase = makeItem(makeKind(ItemType::PickableTiny)), coins = makeItem(makeKind(ItemType::Money), 5);
    auto &thing = Place(vase), &money = Place(coins);
    vase->experience.set(5);
    // Experience is shown only for an item that was not touched before: 0 with the flag, 5
    // without. The loop ends on false, so the vase goes on as untouched.
    for (const bool isHis : {true, false}) {
        vase->wasInteractedWith.set(isHis);
        EXPECT_EQ(thing.GetInteractionInfo().valueInfo->experience, isHis ? 0 : 5);
    }
    thing.SetForceBreak(true);
    thing.OnInteract(); // he has no crowbar
    EXPECT_FALSE(vase->isTrash.get());

    // Owning the tool is not enough: the next tap only brings it to hand, and the prompt speaks of
    // smashing after that.
    backpack.Add(*crowbar);
    thing.OnInteract(); // takes it out
    wait(0.2f);
    EXPECT_EQ(Prompt(thing), InteractionName::TapToDestroyItem);
    // With both flags set, picking up goes before breaking, so this tap leaves the vase whole.
    thing.SetForcePickUp(true);
    thing.OnInteract();
    EXPECT_FALSE(vase->isTrash.get());
    thing.SetForcePickUp(false);
    thing.OnInteract();
    EXPECT_TRUE(vase->isTrash.get());
    EXPECT_FALSE(thing.GetInteractionInfo().valueInfo);

    EXPECT_EQ(Prompt(money), InteractionName::TapToPickUp);
    money.OnInteract();
    EXPECT_FALSE(coins->isTrash.get());
}

TEST_F(ItemsInHand, AMissionWantsSomethingBackOrSwapped)
{
    const auto kind = makeKind(ItemType::PickableTiny, 2);
    // Four items of one kind, told apart by their state: the original is to be swapped for the
    // copy, and the gap waits for the twin.
    const auto original = makeItem(kind), copy = makeItem(kind), twin = makeItem(kind), gap = makeItem(kind);
    copy->isFake = true;
    original->replaceState.set(ItemReplaceState::NeedReplace);
    gap->missingState.set(ItemMissingState::Missing);
    auto &thing = Place(original), &hole = Place(gap);
    thing.OnInteract();
    hole.OnInteract();
    EXPECT_EQ(Prompt(thing), "Interaction.replace_with_fake");
    EXPECT_EQ(Prompt(hole), "Interaction.place_item");

    backpack.Add(*copy);
    thing.OnInteract();
    wait(0.5f);
    ASSERT_EQ(backpack.Items().size(), 1u);
    EXPECT_EQ(backpack.Items()[0], original);
    EXPECT_EQ(copy->replaceState.get(), ItemReplaceState::PlacedAsFake);

    // The backpack will hold the original and the twin, both of the right kind. Only the twin
    // shares its spawn info with the gap, so it is given away although the original came first.
    const auto place = make<ItemSpawnInfo>();
    for (const auto& item : {gap, twin})
        item->SpawnpointInfo.SetModel(place);
    backpack.Add(*twin);
    hole.OnInteract();
    EXPECT_THAT(backpack.Items().items(), testing::ElementsAre(original)) << "the one given for it goes first";
    EXPECT_EQ(Prompt(hole), "Interaction.placed");
}

TEST_F(ItemsInHand, SomethingLargeFillsTheHandsUntilItStandsOnTheFloor)
{
    const auto kind = makeKind(ItemType::PickableLarge, 60);
    auto &television = Place(makeItem(kind)), &guitar = Place(makeItem(kind));
    television.OnInteract();
    wait(0.5f);
    EXPECT_EQ(pickup->PickedObject(), &television.object());
    EXPECT_EQ(television.GetInteractionInfo().state, InteractionState::None);
    EXPECT_EQ(Prompt(guitar), InteractionName::DropItemFirst);
    guitar.OnInteract();
    EXPECT_EQ(pickup->PickedObject(), &television.object());

    EXPECT_FALSE(guitar.find<ItemController>()->Drop());
    EXPECT_TRUE(television.find<ItemController>()->Drop());
    wait(0.5f);
    EXPECT_FALSE(pickup->PickedObject());
    // The floor is 1 high and centred at -0.5, so its top is at 0 and the television ends 0.02
    // above it. The check of z says it stands ahead of him.
    EXPECT_NEAR(television.object().position().y, 0.02f, 0.001f);
    EXPECT_GT(television.object().position().z, 0.5f);
}

TEST_F(ItemsInHand, NothingIsPutDownIntoAChair)
{
    auto& plant = Place(makeItem(makeKind(ItemType::PickableLarge, 60)));
    plant.find<Collider>()->setCenter({0, 0.55f, 0}); // it stands on its foot
    const auto whereItStands = [&] {
        pickup->PickupObject(plant.object());
        wait(0.5f);
        pickup->DropObject();
        wait(0.5f);
        return plant.object().position();
    };
    const Vec3 free = whereItStands();
    // In x the box reaches from 0.25 to 0.35, so it stands a little beside the middle. Looking
    // straight ahead would miss it; only the width of the plant meets it. The plant must then come
    // down nearer to him, still on the floor.
    Object& back = Object::create("Back of a chair");
    back.setPosition({0.3f, 0.5f, free.z});
    back.add<BoxCollider>().setSize({0.1f, 1, 0.4f});
    wait(0.1f);
    const Vec3 beside = whereItStands();
    EXPECT_LT(beside.z, free.z - 0.5f);
    EXPECT_NEAR(beside.y, free.y, 0.001f);
}

TEST_F(ItemsInHand, TheLockerTakesWhatFillsTheHandsWhileItHasRoom)
{
    start<PlayerSafeManager>();
    player->safeCapacity.set(1);
    spawner.templates["locker"] = [](Object& object) { object.add<PlayerSafeInteractableController>(); };
    auto& locker = *spawner.SpawnInstant("locker", nullptr).find<PlayerSafeInteractableController>();
    const auto kind = makeKind(ItemType::PickableLarge, 60);
    const auto television = makeItem(kind), guitar = makeItem(kind);
    // The locker is tapped twice without a wait. In the first round the television goes in, and
    // only once. In the second round the single place is taken, so the guitar stays in his hands.
    for (const auto& item : {television, guitar}) {
        Place(item).OnInteract();
        locker.OnInteract();
        locker.OnInteract();
        wait(2);
    }
    ASSERT_EQ(player->safeItems.size(), 1u);
    EXPECT_EQ(player->safeItems[0].Model(), television);
    EXPECT_FALSE(items->GetController(*television));
    EXPECT_EQ(items->CurrentlyInUse().get(), items->GetController(*guitar)); // there was no room for it
}

TEST_F(ItemsInHand, TheTrunkKeepsWhatIsPutIntoIt)
{
    types.add<TestCar>();
    const auto car = make<Car>("car");
    car->capacity.set(1);
    // The template holds the car by reference, so nothing may be spawned from it after this test
    // has ended.
    spawner.templates["car"] = [&](Object& object) {
        object.add<TestCar>().model = car;
        object.add<CarTrunkInteractableController>();
    };
    auto& trunk = *spawner.SpawnInstant("car", nullptr).find<CarTrunkInteractableController>();
    const auto television = makeItem(makeKind(ItemType::PickableLarge, 60));
    Place(television).OnInteract();
    trunk.OnInteract();
    wait(2);
    ASSERT_EQ(car->trunkItems.size(), 1u);
    EXPECT_FALSE(television->isTemporal); // else it is not saved
}

} // namespace
