/*
 * Describes the shop models to the database, separating authored content from what is saved for
 * the player and what exists only at run time, and finds the models that belong together.
 * baseModel is the link in both directions: a player's reward or offer reaches its template
 * through it, and a template reaches the authored model that tells its kind. Most methods only
 * read. Reopen alone changes the player's state, by setting the counts of a sold-out repeat offer
 * back to zero.
 */
#include "Data/Items/Item.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Reward.h"
#include "Data/Shops/RuzuvOdaOffer.h"
#include "Data/Shops/Shop.h"
#include "Data/Shops/ShopOffer.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "engine/core/formats.h"

namespace nightlatch {

void Resource::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(amount, type));
    // Registered as a method and not as a field, so the text follows amount and cannot fall out of
    // step with it.
    d.computed<&Resource::AmountText>();
}

std::string Resource::AmountText() const
{
    return numberText(amount, NumberStyle());
}

// ------------------------------------------------------------------------------------------------------- rewards

void Reward::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(Type));
    // Apart from Type, since the state belongs to the player and the type to the content.
    d.saved(NAMED(state));
}

ModelPtr<RewardTemplate> Reward::Template() const
{
    return baseModel.Model().as<RewardTemplate>();
}

void RewardTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(item, resource, amount, pointsNeeded, rewardImage, localizedDescription));
}

LocalizedThing RewardTemplate::Name() const
{
    // A template whose base reward is missing skips this branch and is treated as an item reward.
    if (const auto reward = Reward(); reward && reward->Type.get() == RewardType::Resource)
        switch (resource.get()) {
        case ResourceType::SoftCurrency:
            return "Item.soft_currency";
        case ResourceType::HardCurrency:
            return "Item.hard_currency";
        case ResourceType::Experience:
            return "Item.experience";
        case ResourceType::SkillTokens:
            return "Item.skill_tokens";
        case ResourceType::OutOfJailCards:
            return "Item.out_of_jail_cards";
        // ResourceType::None ends here, as would a resource added to the enum without a case of
        // its own. The name is then empty, not "NULL".
        default:
            return LocalizedThing::MakeCustom("");
        }
    // The item template leads to its item through baseModel. Either step may find nothing, and
    // both then end at "NULL".
    if (const auto itemTemplate = item.Model())
        if (const auto kind = itemTemplate->baseModel.Model())
            return kind->displayName;
    return LocalizedThing::MakeCustom("NULL");
}

// --------------------------------------------------------------------------------------------------------- shops

void Shop::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(items));
}

std::vector<ModelPtr<ShopItemTemplate>> Shop::Items() const
{
    return Found(items);
}

std::vector<ModelPtr<ShopItemTemplate>> Shop::ItemsOf(const char* shop, const char* error)
{
    const ModelPtr<Shop> found = DB::Static().GetModelByName<Shop>(shop);
    // Only a missing shop raises the error; a shop without goods gives an empty list.
    return found ? found->Items() : throw std::runtime_error(error);
}

void ShopItemTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(price, itemCount, orderInShop, isSinglePurchase, IAPKey, RewardType, ResourceType));
    d.authored(NAMED(requiredSkill, requiredPlayerLevel, requiredMission, requiredItem));
    d.runtime(NAMED(ShopSource));
}

// -------------------------------------------------------------------------------------------------------- offers

void ShopOffer::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(Source, IsRandomized, category, Type, CategoryType));
    d.saved(NAMED(State, nextResetTime, BoughtCount, AdWatchedCount));
}

ModelPtr<ShopOfferTemplate> ShopOffer::Template() const
{
    return baseModel.Model().as<ShopOfferTemplate>();
}

// Rules out offers that cannot repeat, then those not sold out, and only then looks at the time.
// With a maxBuyCount of 3 and 2 bought, nothing happens unless State is Bought; with 3 bought, the
// time decides. Where maxBuyCount is -1, no count from 0 upwards is below it, so the time decides
// there too.
void ShopOffer::Reopen(DateTime now)
{
    const ModelPtr<ShopOfferTemplate> offer = Template();
    if (State.get() == ShopOfferState::Locked || !offer || !offer->isRepeatOffer)
        return;
    // Whoever watches no advertisements for more of it does not wait for ever.
    if (State.get() != ShopOfferState::Bought && BoughtCount.get() < offer->maxBuyCount)
        return;
    // Limits the wait to one resetTime from now: if that is 24 hours, a nextResetTime five days
    // ahead becomes 24 hours ahead. The shortened time is kept even if the method returns on the
    // next line.
    nextResetTime = std::min(nextResetTime, now + offer->resetTime); // the clock may have been ahead
    if (nextResetTime >= now)
        return;
    // nextResetTime stays in the past. Where maxBuyCount is above 0, the count of 0 makes the next
    // call return at the sold-out check.
    BoughtCount.set(0);
    AdWatchedCount.set(0);
    State.set(ShopOfferState::None);
}

void ShopOfferTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(title, description, image, orderInCategory, badge, discount, oldPrice, displayInBigPopup,
                     showRewardsInfo));
    d.authored(NAMED(reward, rewards, isFree, price, IAP));
    d.authored(NAMED(IsAvailable, startDate, endDate, requiredSkill, requiredItem));
    d.authored(NAMED(maxBuyCount, adCount, isRepeatOffer, resetTime));
}

void ShopOfferTemplate::CheckContent() const
{
    // Equal dates mean an offer without a time limit and pass. From the 5th to the 3rd, the dates
    // differ and IsTimedOffer is false, so it throws.
    if (startDate != endDate && !IsTimedOffer())
        throw std::invalid_argument("it ends before it begins");
}

std::vector<ModelPtr<RewardTemplate>> ShopOfferTemplate::Rewards() const
{
    return Found(reward, rewards);
}

void ShopOfferCategory::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(DisplayName, MaxItemsInCategory, OrderInShop, PurchaseSFX));
}

std::vector<ModelPtr<ShopOfferTemplate>> ShopOfferCategory::Offers() const
{
    // Starts from the offers of all categories and strikes out the rest. One without a base offer
    // goes too, as nothing tells its category, and that test must come before base->category is
    // read. MaxItemsInCategory and orderInCategory are not applied here.
    auto offers = DB::Templates().GetModels<ShopOfferTemplate>();
    std::erase_if(offers, [&](const ModelPtr<ShopOfferTemplate>& offer) {
        const ModelPtr<ShopOffer> base = offer->BaseOffer();
        return !offer->IsAvailable || !base || !(base->category == *this);
    });
    return offers;
}

void RuzuvOdaOffer::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(Type, IsTutorialOffer));
    d.saved(NAMED(status, expireTime, plannedExpireTime));
}

ModelPtr<RuzuvOdaOfferTemplate> RuzuvOdaOffer::Template() const
{
    return baseModel.Model().as<RuzuvOdaOfferTemplate>();
}

void RuzuvOdaOfferTemplate::describe(Description& d)
{
    Template::describe(d);
    d.authored(NAMED(Item, Price, OfferDuration, FinishDate));
}

} // namespace nightlatch
