/*
 * Checks the texts, rewards, offers and events of the shops on small models built by hand. Each
 * test makes just the models it needs, links them through their references and asks one of them
 * for a result gathered from the others. Several leave a link empty or broken, because lists have
 * to skip such entries and names need a text for them.
 */
#include "TestData.h"

#include "Data/Items/Item.h"
#include "Data/LiveOps/LiveOps.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Reward.h"
#include "Data/Shops/ShopOffer.h"
#include "engine/core/formats.h"

using namespace nightlatch;
using testing::ElementsAre;

TEST_F(Data, PricesReadTheSameEverywhere)
{
    const auto price = make<Resource>();
    // The amount keeps its commas whatever separator the language sets: 12345 stays "12,345", not
    // "12.345".
    the<NumberStyle>().group = "."; // of the player's language
    for (const auto& [amount, text] : {std::pair(0, "0"), {12345, "12,345"}, {1234567, "1,234,567"}, {-5, "-5"}}) {
        price->amount = amount;
        EXPECT_EQ(price->AmountText(), text);
    }
}

TEST_F(Data, RewardsAreCalledByWhatTheyGive)
{
    const auto reward = make<RewardTemplate>();
    const auto kind = make<Reward>();
    reward->baseModel.SetModel(kind);
    kind->Type.set(RewardType::Resource);
    reward->resource.set(ResourceType::OutOfJailCards);
    EXPECT_EQ(reward->Name(), "Item.out_of_jail_cards");
    reward->resource.set(ResourceType::None);
    EXPECT_EQ(reward->Name(), LocalizedThing::MakeCustom(""));

    kind->Type.set(RewardType::Item);
    // The reward is of the item kind, but no item is set yet, so a fixed text takes the place of
    // the name.
    EXPECT_EQ(reward->Name(), LocalizedThing::MakeCustom("NULL"));
    const auto vase = make<ItemTemplate>();
    vase->baseModel.SetModel(make<Item>());
    vase->baseModel->displayName = "Items.vase";
    reward->item.SetModel(vase);
    EXPECT_EQ(reward->Name(), "Items.vase");
}

TEST_F(Data, OffersGiveTheirSingleRewardFirst)
{
    using Reference = TemplateReference<RewardTemplate>;
    const auto cash = make<RewardTemplate>("cash"), tokens = make<RewardTemplate>("tokens");
    // No template called "withdrawn" is made here, so this reference leads nowhere and must be
    // left out of the rewards below.
    const auto list = makeList<Reference>({Reference("withdrawn"), Reference(tokens)});

    const auto offer = make<ShopOfferTemplate>();
    offer->reward.SetModel(cash);
    EXPECT_THAT(offer->Rewards(), ElementsAre(cash));
    offer->rewards = list;
    // The single reward comes before the list, and the list keeps its order.
    EXPECT_THAT(offer->Rewards(), ElementsAre(cash, tokens));

    const auto milestone = make<PointsReward>();
    milestone->Rewards = list;
    EXPECT_THAT(milestone->TotalRewards(), ElementsAre(tokens));
}

TEST_F(Data, ATabShowsItsAvailableOffers)
{
    const auto tab = make<ShopOfferCategory>(), otherTab = make<ShopOfferCategory>();
    const auto offer = [&](const ModelPtr<ShopOfferCategory>& category) {
        const auto made = make<ShopOfferTemplate>();
        made->baseModel.SetModel(make<ShopOffer>());
        made->baseModel->category.SetModel(category);
        return made;
    };
    // Made in the order written here, which is the order the tab has to show. One belongs to
    // another tab and one is switched off, so two remain.
    const auto first = offer(tab), elsewhere = offer(otherTab), gone = offer(tab), second = offer(tab);
    gone->IsAvailable = false;
    // It has no base model and therefore no category to ask for; the search through the offers has
    // to pass over it.
    make<ShopOfferTemplate>("without a base");
    EXPECT_THAT(tab->Offers(), ElementsAre(first, second));
}

TEST_F(Data, EventsRunFromTheirStartUpToTheirEnd)
{
    const auto event = make<LiveOps>();
    const DateTime start = DateTime::of(2026, 5, 1), end = DateTime::of(2026, 5, 4);
    event->StartDate = start;
    event->EndDate = end;
    // The start belongs to the event and the end does not, so events that follow each other
    // directly never overlap.
    EXPECT_TRUE(event->IsActive(start));
    EXPECT_FALSE(event->IsActive(start - TimeSpan::seconds(1)));
    EXPECT_FALSE(event->IsActive(end));
    EXPECT_EQ(event->TotalPoints(), 0);

    std::vector<ModelReference<PointsReward>> milestones;
    for (const int points : {100, 250, 500}) {
        milestones.emplace_back(make<PointsReward>());
        milestones.back()->RequiredPoints = points;
    }
    event->PointsRewards = makeList(milestones);
    // The total is the sum over the milestones, 100 + 250 + 500 = 850, not the highest of them.
    EXPECT_EQ(event->TotalPoints(), 850);
}
