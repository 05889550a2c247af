#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Database/ModelPtr.h"

namespace nightlatch {

class ShopOffer;
class ShopOfferTemplate;

/// What happens to a special offer.
struct AbstractShopOfferSignal : ISignal
{
    explicit AbstractShopOfferSignal(ModelPtr<ShopOfferTemplate> offer = {}) : Offer(std::move(offer)) {}
    void describe(Description& d);

    ModelPtr<ShopOfferTemplate> Offer;
};

/// The player wants to buy it.
struct BuyShopOffer : AbstractShopOfferSignal
{
    using AbstractShopOfferSignal::AbstractShopOfferSignal;
};
struct ShopOfferBought : AbstractShopOfferSignal
{
    using AbstractShopOfferSignal::AbstractShopOfferSignal;
};

/// Another one takes its place.
struct RefreshShopOfferSignal : AbstractShopOfferSignal
{
    explicit RefreshShopOfferSignal(ModelPtr<ShopOfferTemplate> offer = {}, ModelPtr<ShopOffer> newOffer = {})
        : AbstractShopOfferSignal(std::move(offer)), NewOffer(std::move(newOffer))
    {
    }
    void describe(Description& d);

    ModelPtr<ShopOffer> NewOffer;
};

} // namespace nightlatch
