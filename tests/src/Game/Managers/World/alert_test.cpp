/*
 * Tests how the alert level rises, falls and brings the police. The fixture offers fake houses,
 * items and a summary and then starts the real AlertManager, while a list collects the police
 * calls it fires. Tests raise the level directly or through signals about what witnesses see, then
 * compare the level with sums worked out by hand.
 */
#include "FakeRules.h"

#include "Data/Items/Item.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/Openable.h"
#include "Game/Managers/World/AlertManager.h"

using namespace nightlatch;

namespace {

// With the values that count without a server: 5 for each thing noticed, the police above 95, 10 less a minute.
struct Alert : TownWithPeople
{
    // Members are initialised from top to bottom, so the three fakes are in the scope before the
    // manager starts; moving alert above them would break that.
    FakeHouses* houses = &offer<FakeHouses>();
    FakeItems* items = &offer<FakeItems>();
    FakeSummary* summary = &offer<FakeSummary>();
    AlertManager* alert = &start<AlertManager>();
    std::shared_ptr<std::vector<CallPoliceSignal>> calls = hear<CallPoliceSignal>();
    ModelPtr<House> villa = make<House>("Villa");

    Alert() { villa->tier.set(HouseTier::Fancy); }
    int level() const { return alert->AlertLevel().get(); }
    // May overshoot, as one trigger adds 5 or, in the fancy house, 25. The level stops at 100, so
    // a higher target would loop forever.
    void raiseTo(int wanted)
    {
        while (level() < wanted)
            alert->SingleAlertTrigger();
    }
};

TEST_F(Alert, RisesFasterInAWealthyHouseAndFallsByTheMinute)
{
    alert->SingleAlertTrigger();
    EXPECT_EQ(level(), 5);
    houses->entered.set(villa);
    alert->SingleAlertTrigger();
    // The fancy house makes one trigger worth five: 5 + 25 = 30.
    EXPECT_EQ(level(), 30);
    EXPECT_EQ(summary->highestAlert, 30);
    // Two full minutes and a second to spare: 30 - 2 * 10 = 10.
    wait(121);
    EXPECT_EQ(level(), 10);
    Global().PoliceState.set(PoliceState::Leaving);
    EXPECT_EQ(level(), 50);
}

TEST_F(Alert, AboveTheThresholdThePoliceAreSentToWhereThePlayerIsOrWas)
{
    raiseTo(95);
    // 95 itself isn't enough; the level has to go above it.
    EXPECT_TRUE(calls->empty());
    raiseTo(100);
    EXPECT_TRUE(calls->empty()); // nobody has seen him, and no house is known
    houses->entered.set(villa);
    alert->SingleAlertTrigger();
    houses->entered.set(nullptr);
    alert->SingleAlertTrigger();
    const FakeNPC& witness = makeWitness();
    alert->SingleAlertTrigger();
    ASSERT_EQ(calls->size(), 3u);
    EXPECT_EQ(calls->at(0).toHouse, villa);
    // He has left by now, so the last house he was in is named.
    EXPECT_EQ(calls->at(1).toHouse, villa);
    EXPECT_EQ(calls->at(2).callingNPC, witness.model);
    EXPECT_EQ(level(), 100);
}

TEST_F(Alert, EachThingCountsOnce)
{
    FakeNPC &first = makeWitness(), &second = makeWitness();
    const auto trash = make<Item>(), crowbar = make<Item>();
    trash->isTrash.set(true);
    trash->isTrashAlertable.set(true);
    bus.Fire(NPCStartSeeingItem(first.model, trash));
    bus.Fire(NPCStartSeeingItem(second.model, trash));
    EXPECT_EQ(level(), 5);

    const auto door = make<Openable>();
    // The braces copy the properties, so this relies on a copy sharing its value with the door's
    // own.
    for (const auto& flag : {door->isOpened, door->isOpenedAlertable, door->isBroken, door->isBrokenAlertable})
        flag.set(true);
    for (int times = 0; times < 4; ++times)
        bus.Fire(NPCStartSeeingOpenable(first.model, door));
    EXPECT_EQ(level(), 15); // open, and broken

    auto& inHands = Object::create("Crowbar").add<FakeItem>();
    inHands.Bind(*crowbar, {});
    items->inUse.set(&inHands); // both see it
    // Each of the two witnesses adds 5 for the crowbar: 15 + 2 * 5 = 25.
    EXPECT_EQ(level(), 25);
    bus.Fire(NPCStartSeeingPlayer(first.model));
    EXPECT_EQ(level(), 25);

    bus.Fire(InteractionSignal({}, InteractionType::Openable, door,
                               OpenableInteractionContext(OpenableInteractionType::Break)));
    EXPECT_EQ(level(), 30); // once, though two watch
}

TEST_F(Alert, WhoFlashesTwiceIsCalmInTheEnd)
{
    NPC& npc = *makeWitness().model;
    npc.alertnessLevel.set(NPCAlertnessLevel::Small);
    alert->FlashNPC(npc);
    wait(3);
    alert->FlashNPC(npc);
    wait(3);
    // The first flash is 6 seconds old and the second 3, so the second one has prolonged it. When
    // it ends, the level from before both returns, not the Medium that the second flash found.
    EXPECT_EQ(npc.alertnessLevel.get(), NPCAlertnessLevel::Medium);
    wait(2.5f);
    EXPECT_EQ(npc.alertnessLevel.get(), NPCAlertnessLevel::Small);
}

} // namespace
