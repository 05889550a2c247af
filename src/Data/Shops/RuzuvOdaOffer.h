#pragma once

#include "Data/Shops/ShopEnums.h"
#include "Database/Model.h"
#include "engine/core/dates.h"

namespace nightlatch {

class Item;
class Resource;
class RuzuvOdaOfferTemplate;

/// Somebody on the online market wants to buy an item of some kind.
class RuzuvOdaOffer : public Model
{
public:
    RuzuvOdaOfferType Type = RuzuvOdaOfferType::Normal;
    bool IsTutorialOffer = false;

    Property<OfferStatus> status;
    Property<DateTime> expireTime;
    Property<DateTime> plannedExpireTime; // while the clock is behind: see ITimeProvider.h

    void describe(Description& d);

    /// None for an authored offer.
    ModelPtr<RuzuvOdaOfferTemplate> Template() const;
};

class RuzuvOdaOfferTemplate : public Template<RuzuvOdaOffer>
{
public:
    ModelReference<nightlatch::Item> Item;
    ModelReference<Resource> Price; // that he pays
    TimeSpan OfferDuration;         // without one, a special offer is there from now on
    DateTime FinishDate;            // of a special one

    void describe(Description& d);

    RuzuvOdaOfferType OfferType() const { return baseModel->Type; }
    ModelPtr<nightlatch::Item> TargetItem() const { return Item.Model(); }
    ModelPtr<Resource> SellPrice() const { return Price.Model(); }
};

} // namespace nightlatch
