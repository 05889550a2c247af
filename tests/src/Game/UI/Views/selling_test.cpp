/*
 * Checks that selling takes one unit of an item from where the player keeps it, and reports
 * failure when he doesn't have it. Items are placed in the car's trunk or the safe, and
 * TakeFromPlayer is called on them with both managers running.
 */
#include "Data/Player/Car.h"
#include "Game/Managers/Items/PlayerSafeManager.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "tests/src/Game/Managers/Player/EconomyTest.h"

using namespace nightlatch;

namespace {

struct Selling : Economy
{
    Selling()
    {
        car = make<Car>("car");
        player->car.SetModel(car);
    }
    ModelPtr<Item> makeStack(int count)
    {
        const ModelPtr<Item> item = makeItem(makeKind(ItemType::PickableLarge));
        item->count.set(count);
        return item;
    }
    bool take(Item& item) { return TakeFromPlayer(item, *player, inventory, safe); }

    InventoryManager& inventory = start<InventoryManager>();
    PlayerSafeManager& safe = start<PlayerSafeManager>();
    ModelPtr<Car> car;
};

TEST_F(Selling, OneUnitLeavesWhereverItIsKept)
{
    // The third stack is put nowhere, so taking from it has to fail.
    const ModelPtr<Item> inTrunk = makeStack(2), inSafe = makeStack(1), elsewhere = makeStack(1);
    car->trunkItems.add(ModelReference<Item>(*inTrunk));
    player->safeItems.add(ModelReference<Item>(*inSafe));

    // Of a stack of two, the first sale only lowers the count; the second takes the entry out of
    // the trunk.
    EXPECT_TRUE(take(*inTrunk));
    EXPECT_EQ(inTrunk->count.get(), 1);
    EXPECT_EQ(car->trunkItems.size(), 1u);
    EXPECT_TRUE(take(*inTrunk));
    EXPECT_TRUE(car->trunkItems.isEmpty());
    EXPECT_FALSE(take(*inTrunk)) << "it is sold only once";

    EXPECT_TRUE(take(*inSafe));
    EXPECT_TRUE(player->safeItems.isEmpty());
    EXPECT_FALSE(take(*elsewhere)) << "what he doesn't have is not paid for";
}

} // namespace
