/*
 * Checks the shop card and its price label against items, offers and purchases, and the shelf that
 * filters offers by kind. The fixture puts both views on one object and injects them; a test then
 * binds a model, changes it, the player, the advertisements or the clock, and reads the properties
 * the views publish. Most of these changes come after Bind, so they also prove that a card follows
 * its model without being bound again.
 */
#include "Backend/Ads/IAdsService.h"
#include "Configurations/ItemsConfiguration.h"
#include "Data/Factories/ShopOfferFactory.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/ShopOffer.h"
#include "Game/UI/Views/Cards/ItemDisplayView.h"
#include "Game/UI/Views/Cards/RegisterTypes.h"
#include "Game/UI/Views/Cards/ResourceView.h"
#include "Game/UI/Views/Shop/OfferViews.h"
#include "Game/UI/Views/Shop/RegisterTypes.h"
#include "tests/src/Database/TestClock.h"
#include "tests/src/Game/Managers/Player/EconomyTest.h"

using namespace nightlatch;

namespace {

// Offers advertisements that a test can switch on and off. Showing one does nothing here, not even
// call back, so tests set AdWatchedCount themselves.
struct TestAds final : Owner, IAdsService
{
    Property<bool> isThere = true;
    const ReadOnlyProperty<bool>& IsRewardedAdAvailable() const override { return isThere; }
    void ShowRewardedAd(const Owner&, std::function<void()>, const std::string&) override {}
    void ShowInterstitial(const Owner&, std::function<void()>, const std::string&) override {}
    void describe(Description&) {}
};

struct Cards : Economy
{
    // The clock and the advertisements are member initialisers, so both services are on offer
    // before this body injects the views.
    Cards()
    {
        RegisterCardViews(types);
        RegisterShopViews(types);
        auto& settings = offer<ItemsConfiguration>();
        settings.UsableTools = {ToolType::Lockpick};
        settings.PremiumTools = {ToolType::PremiumLockpick};
        // The card names its own object as _resourceView, so binding the card also fills the price
        // label beside it.
        the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Card", "components": {
            "ItemDisplayView": { "_resourceView": ["Card"] }, "ResourceView": {} } }])"));
        card = the<Scenes>().findPath("Card")->find<ItemDisplayView>();
        price = card->find<ResourceView>();
        scope.inject(price.get());
        scope.inject(card.get());
        wait(0.1f);
    }

    // Makes an offer at a price of 1,250 with a base model of its own. Limits, advertisements and
    // requirements are left for the test to set, and two offers share a kind only if a test gives
    // them the same base model.
    ModelPtr<ShopOfferTemplate> makeOffer()
    {
        const auto kind = make<ShopOffer>("crate");
        const auto cost = make<Resource>("cost");
        cost->amount = 1250;
        const auto crate = make<ShopOfferTemplate>("crate");
        crate->baseModel.SetModel(kind);
        crate->price.SetModel(cost);
        return crate;
    }
    // Makes the player's side of an offer, which carries BoughtCount, AdWatchedCount and State
    // apart from the template.
    ModelPtr<ShopOffer> buy(const ModelPtr<ShopOfferTemplate>& what) { return offer<ShopOfferFactory>().Create(*what); }

    TestClock& clock = offer<TestClock>();
    TestAds& ads = offer<TestAds>();
    Ref<ItemDisplayView> card;
    Ref<ResourceView> price;
};

TEST_F(Cards, AnItemSaysWhatItIs)
{
    struct Case
    {
        ItemType type;
        ToolType tool;
        int count;
        ShopOfferType category;
        OfferCategory shelf;
        const char* name;
    };
    for (const Case& each :
         {Case{ItemType::Tool, ToolType::Lockpick, 3, ShopOfferType::Usables, OfferCategory::Standard, "x"},
          Case{ItemType::Tool, ToolType::PremiumLockpick, 0, ShopOfferType::Tools, OfferCategory::Premium, "x"},
          Case{ItemType::PickableLarge, ToolType::None, 1, ShopOfferType::Loot, OfferCategory::Standard, "x"},
          Case{ItemType::Money, ToolType::None, 1250, ShopOfferType::Cash, OfferCategory::Standard, "1,250"}}) {
        const auto item = makeKind(each.type, 1, each.tool);
        // Each item gets the name "x", so the money row proves that money shows its amount, with a
        // thousands separator, in place of its name.
        item->displayName = LocalizedThing::MakeCustom("x");
        item->count.set(each.count);
        card->Bind(item);
        EXPECT_EQ(card->category.get(), each.category);
        EXPECT_EQ(card->offer.get(), each.shelf);
        EXPECT_EQ(card->displayName.get(), each.name);
        // A count of 0, as in the second row, is shown as 1.
        EXPECT_EQ(card->count.get(), std::max(1, each.count));
    }
}

TEST_F(Cards, ALockedOfferOpensAsSoonAsThePlayerHasWhatItTakes)
{
    const auto crowbar = makeKind(ItemType::Tool, 1, ToolType::CowBar);
    const auto crate = makeOffer();
    crate->requiredItem.SetModel(crowbar);
    card->Bind(crate);
    EXPECT_FALSE(card->requirementMet.get());
    EXPECT_EQ(card->offerState.get(), ShopOfferState::Locked);
    EXPECT_EQ(price->Text.get(), "<sprite name=cash> 1,250");

    // The item arrives after Bind, so the card has to watch the inventory to unlock.
    player->inventoryItems.add(ModelReference<Item>(makeItem(crowbar)));
    EXPECT_TRUE(card->requirementMet.get());
    EXPECT_EQ(card->offerState.get(), ShopOfferState::None);
}

TEST_F(Cards, WhatIsSoldOutCanBeHadForAdvertisements)
{
    const auto crate = makeOffer();
    crate->maxBuyCount = 1;
    crate->adCount = 2;
    const auto bought = buy(crate);
    card->Bind(crate); // finds what the player has bought of it
    EXPECT_FALSE(card->IsAdOffer.get());
    // One purchase uses up maxBuyCount, and only then do the two advertisements come into play.
    bought->BoughtCount.set(1);
    EXPECT_TRUE(card->IsAdOffer.get());
    EXPECT_EQ(price->Text.get(), "For an ad");
    // Without an advertisement to show, the label goes back to the price.
    ads.isThere.set(false);
    EXPECT_FALSE(card->IsAdOffer.get());
    EXPECT_EQ(price->Text.get(), "<sprite name=cash> 1,250");
    crate->isFree = true;
    // Switching the advertisements on and off gives the card a change to react to after isFree was
    // set. It ends with none available, yet the label still asks for one, because the free
    // purchase is used up.
    ads.isThere.set(true);
    ads.isThere.set(false);
    EXPECT_FALSE(card->IsFree.get());
    EXPECT_EQ(price->Text.get(), "For an ad") << "it is no longer to be had for nothing";
    // Two watched advertisements reach adCount, and with the one purchase already made nothing is
    // left.
    bought->AdWatchedCount.set(2);
    EXPECT_EQ(bought->State.get(), ShopOfferState::Bought);
}

TEST_F(Cards, ARepeatOfferTellsWhenItComesBack)
{
    const auto crate = makeOffer();
    crate->maxBuyCount = 1;
    crate->isRepeatOffer = true;
    crate->resetTime = TimeSpan::minutes(90);
    const auto bought = buy(crate);
    bought->BoughtCount.set(1);
    bought->nextResetTime = clock.now + TimeSpan::minutes(90);
    card->Bind(bought);
    EXPECT_EQ(card->offerState.get(), ShopOfferState::Bought);
    EXPECT_EQ(card->timer.get(), "<sprite name=timer> 1h 30m");
    // The argument moves the clock first and then hands the new time to the listeners, so both
    // agree. After one hour 30 of the 90 minutes are left; after two the reset time has passed.
    clock.tick.raise(clock.now += TimeSpan::hours(1));
    EXPECT_EQ(card->timer.get(), "<sprite name=timer> 0h 30m");
    clock.tick.raise(clock.now += TimeSpan::hours(1));
    EXPECT_EQ(card->offerState.get(), ShopOfferState::None);

    // With an advertisement still open the timer must run all the same, and the reset must bring
    // BoughtCount back to 0. Two hours are more than the 90 minutes set here.
    crate->adCount = 1; // which he does not watch
    bought->BoughtCount.set(1);
    bought->nextResetTime = clock.now + TimeSpan::minutes(90);
    card->Bind(bought);
    EXPECT_TRUE(card->IsTimerActivated.get());
    clock.tick.raise(clock.now += TimeSpan::hours(2));
    EXPECT_FALSE(card->IsTimerActivated.get());
    EXPECT_EQ(bought->BoughtCount.get(), 0);
}

TEST_F(Cards, AShelfOfOneKindLeavesOutAllOthers)
{
    const auto last = makeOffer(), first = makeOffer(), other = makeOffer();
    // The order numbers run against the order in which Fill gets the offers, so the result proves
    // the sorting.
    last->orderInCategory = 2;
    first->orderInCategory = 1;
    first->baseModel.SetModel(last->BaseOffer());
    the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Shelf", "components": {
        "FilteredShopOfferViewPool": { "startElements": ["Shelf/1", "Shelf/2", "Shelf/3"] } }, "children": [
        { "name": "1", "components": { "ShopOfferView": {} } }, { "name": "2", "components": { "ShopOfferView": {} } },
        { "name": "3", "components": { "ShopOfferView": {} } }] }])"));
    auto& shelf = *the<Scenes>().findPath("Shelf")->find<FilteredShopOfferViewPool>();
    // The filter is in place before the first frame and before Fill.
    shelf.baseOfferFilter.SetModel(last->BaseOffer());
    wait(0.1f);
    // Lists the offers of active views only, since the shelf has three views and the filter lets
    // just two offers through.
    const auto shown = [&] {
        std::vector<ModelPtr<ShopOfferTemplate>> offers;
        for (const ShopOfferView* const view : shelf.object().allBelow<ShopOfferView>())
            if (view->object().isActive())
                offers.push_back(view->Model());
        return offers;
    };
    shelf.Fill({last, other, first});
    EXPECT_EQ(shown(), (std::vector{first, last}));
    // When no offer passes the filter, the shelf hides its own object too.
    shelf.Fill({other});
    EXPECT_FALSE(shelf.object().isActive());
}

} // namespace
