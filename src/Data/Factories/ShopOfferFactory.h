/*
 * Links each new shop offer to the template it was made from and starts it in the state None.
 */
#pragma once

#include "Data/Shops/ShopOffer.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

class ShopOfferFactory final : public TemplateModelFactory<ShopOfferTemplate, ShopOffer>
{
protected:
    void Initialize(ShopOfferTemplate& sourceTemplate, ShopOffer& offer) override
    {
        offer.Model::baseModel.SetModel(&sourceTemplate);
        offer.State.set(ShopOfferState::None);
    }
};

} // namespace nightlatch
