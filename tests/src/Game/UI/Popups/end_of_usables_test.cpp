/*
 * Checks what the energy popup charges for a refill and when it leaves the player's diamonds
 * alone. A fake energy manager, whose number of missing drinks the test sets, stands behind the
 * popup, and the diamonds are read after each RefillToMax.
 */
#include "Game/Interfaces/Player/IEnergyManager.h"
#include "Game/UI/Popups/EndOfUsablesPopupView.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "tests/src/Game/Managers/Player/EconomyTest.h"

using namespace nightlatch;

namespace {

struct TestEnergy final : Owner, IEnergyManager
{
    int missing = 2;
    ReadOnlyProperty<int> GetEnergyLeft(SkillCategory) override { return Property<int>(); }
    int GetEnergyCap(SkillCategory) const override { return 5; }
    int GetEnergyCost(SkillCategory, int) const override { return 1; }
    bool HasEnoughEnergy(SkillCategory, int) override { return true; }
    bool HasEnoughEnergy(const SkillTemplate&) override { return true; }
    int GetEnergyRecovery(SkillCategory) const override { return 1; }
    TimeSpan GetTimeToRefresh(SkillCategory) const override { return {}; }
    int GetEnergyFromDrink(SkillCategory) const override { return 1; }
    int GetDrinksNeededToMax(SkillCategory) override { return missing; }
    void Drink(ToolType, SkillCategory) override {}
    // Only a call with isIAP set brings missing to 0, so the test also sees which flag the popup
    // passes.
    void DrinkToMax(ToolType, SkillCategory, bool isIAP) override { missing = isIAP ? 0 : missing; }
    void AddEnergyFromDrink(SkillCategory) override {}
    void describe(Description&) {}
};

TEST_F(Economy, EnergyIsPaidForOnceAndNeverWithDiamondsThatAreGone)
{
    auto& energy = offer<TestEnergy>();
    start<InventoryManager>();
    startTrade();
    types.add<EndOfUsablesPopupView, RectTransform, Text>();
    the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Popup", "components": {
        "RectTransform": {}, "Text": {}, "EndOfUsablesPopupView": { "energyText": "Popup" } } }])"));
    auto* const popup = the<Scenes>().findPath("Popup")->find<EndOfUsablesPopupView>();
    scope.inject(popup);
    wait(0.1f);
    player->diamonds.set(14);

    // Set up for a lockpick, the popup must not sell energy: the refill leaves all 14 diamonds.
    popup->Filter(ToolType::Lockpick, false);
    popup->RefillToMax();
    EXPECT_EQ(player->diamonds.get(), 14);

    popup->Filter(ToolType::AgilityEnergyDrink, true);
    // With missing at 2 the refill takes the diamonds from 14 to 4, a price of 10.
    popup->SetUpEnergy(2);
    EXPECT_TRUE(popup->CanRefillToMax.get());
    popup->RefillToMax();
    EXPECT_EQ(energy.missing, 0);
    EXPECT_EQ(player->diamonds.get(), 4);
    EXPECT_FALSE(popup->CanRefillToMax.get());
    // Nothing is missing now, so a second refill must cost nothing.
    popup->RefillToMax();
    EXPECT_EQ(player->diamonds.get(), 4);

    // A drink is missing again, but the 4 diamonds left don't buy it: neither the diamonds nor
    // missing may change.
    energy.missing = 1;
    popup->RefillToMax();
    EXPECT_EQ(player->diamonds.get(), 4);
    EXPECT_EQ(energy.missing, 1);
}

} // namespace
