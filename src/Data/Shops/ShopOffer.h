#pragma once

#include "Backend/Store/IAPKey.h"
#include "Data/Shops/ShopEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/dates.h"

namespace nightlatch {

class AudioModel;
class Item;
class Resource;
class RewardTemplate;
class ShopOfferCategory;
class ShopOfferTemplate;
class SkillTemplate;

/// A special offer: rewards for money, diamonds, real money, or an advertisement. An authored one says of which kind it
/// is and where it is shown, its templates what there is to buy. The player's counts what he has bought.
class ShopOffer : public Model
{
public:
    Property<ShopOfferSource> Source = ShopOfferSource::Desktop;
    bool IsRandomized = false; // read by no rule: the category draws from all
    ModelReference<ShopOfferCategory> category;
    Property<ShopOfferType> Type;
    Property<OfferCategory> CategoryType;

    Property<ShopOfferState> State;
    DateTime nextResetTime; // of the counts of a repeat offer
    Property<int> BoughtCount;
    Property<int> AdWatchedCount;

    void describe(Description& d);

    /// None for an authored offer.
    ModelPtr<ShopOfferTemplate> Template() const;
    ModelPtr<ShopOfferCategory> Category() const { return category.Model(); }
    /// Counts anew, if it was sold out and its time has come.
    void Reopen(DateTime now);
};

class ShopOfferTemplate : public Template<ShopOffer>
{
public:
    LocalizedThing title, description;
    RemoteSpriteRef image;
    int orderInCategory = 0;
    OfferBadge badge = OfferBadge::Normal;
    int discount = 0; // in percent; this and the old price are only shown
    int oldPrice = 0;
    bool displayInBigPopup = false;
    bool showRewardsInfo = true; // no card reads it

    // What the buyer receives.
    TemplateReference<RewardTemplate> reward;
    ListTemplateReference<RewardTemplate> rewards;

    // What he pays.
    bool isFree = false;
    ModelReference<Resource> price;
    IAPKey IAP;

    // Whether he can buy it.
    bool IsAvailable = true;
    DateTime startDate, endDate; // of a timed offer
    TemplateReference<SkillTemplate> requiredSkill;
    ModelReference<Item> requiredItem;

    // How often.
    int maxBuyCount = -1; // -1: without limit
    int adCount = 0;      // so many times more, for an advertisement each
    bool isRepeatOffer = false;
    TimeSpan resetTime; // after which a repeat offer counts anew

    void describe(Description& d);

    ModelPtr<ShopOffer> BaseOffer() const { return baseModel.Model(); }
    ModelPtr<Resource> Price() const { return price.Model(); }
    ModelPtr<SkillTemplate> RequiredSkill() const { return requiredSkill.Model(); }
    ModelPtr<Item> RequiredItem() const { return requiredItem.Model(); }
    /// The single reward, then those of the list.
    std::vector<ModelPtr<RewardTemplate>> Rewards() const;

    bool IsIAP() const { return !IAP.IsEmpty(); }
    bool IsTimedOffer() const { return startDate < endDate; }
    void CheckContent() const override;
    /// Whether it depends on how often the player has bought it.
    bool ShouldCheckDynamic() const { return maxBuyCount != -1; }
};

/// A tab of the shop.
class ShopOfferCategory : public Model
{
public:
    LocalizedThing DisplayName;
    int MaxItemsInCategory = 0;
    int OrderInShop = -1;
    ModelReference<AudioModel> PurchaseSFX;

    void describe(Description& d);

    /// The available ones.
    std::vector<ModelPtr<ShopOfferTemplate>> Offers() const;
};

} // namespace nightlatch
