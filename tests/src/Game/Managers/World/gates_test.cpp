/*
 * Tests that gates open together for a price that is paid once. The city names an invitation as
 * its pass and asks for two; the player owns an instance of it whose count the test changes. Each
 * tap is a signal on the bus, answered by the real GateManager, and the counter signals show what
 * was spent.
 */
#include "TownTest.h"
#include "tests/src/Game/TestInventory.h"

#include "Data/LiveOps/CounterSignals.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/World/City.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Managers/World/CityManager.h"
#include "Game/Managers/World/GateManager.h"

using namespace nightlatch;

namespace {

struct FakeGate final : Owner, IGateController
{
    bool isOpen = false;
    void OpenGate() override { isOpen = true; }
};

TEST_F(Town, GatesOpenOnceForEnoughPasses)
{
    const auto city = make<City>();
    const auto invitation = make<Item>();
    city->premiumEstatePassReference.SetModel(invitation);
    city->requiredPassCount = 2;
    // City, inventory and audio come before the two managers, which are injected as they start.
    offer<CityManager>().city.SetModel(city);
    offer<TestInventory>();
    startAudio();
    start<PremiumEstatePassManager>();
    auto& gates = start<GateManager>();
    const ModelPtr<Item> owned = DB::Dynamic().Instantiate(*invitation);
    save.player->inventoryItems.add(ModelReference<Item>(owned));
    FakeGate left, right;
    gates.RegisterController(left);
    gates.RegisterController(right);
    const auto counted = hear<CounterSignal>();
    const auto tap = [this] { bus.Fire(InteractionSignal({}, InteractionType::Gate)); };

    tap(); // one is not enough
    EXPECT_EQ(owned->count.get(), 1);
    EXPECT_FALSE(left.isOpen);
    owned->count.set(3);
    tap();
    tap();
    // The first tap takes 2 of the 3 passes. The second finds the gates open and leaves the last
    // one, so one signal with a count of 2 is heard.
    EXPECT_EQ(owned->count.get(), 1);
    EXPECT_TRUE(left.isOpen && right.isOpen);
    ASSERT_EQ(counted->size(), 1u);
    EXPECT_EQ(counted->at(0).Count, 2);
}

} // namespace
