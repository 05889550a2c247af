#pragma once

#include "Data/Shops/RuzuvOdaOffer.h"
#include "Database/TemplateModelFactory.h"
#include "engine/core/inject.h"

namespace nightlatch {

class ITimeProvider;

/// Makes the requests on the online market.
class RuzuvOdaOfferFactory final : public TemplateModelFactory<RuzuvOdaOfferTemplate, RuzuvOdaOffer>
{
public:
    /// As if the offer were made now.
    void RefreshExpirationTime(RuzuvOdaOffer& offer) const;

protected:
    void Initialize(RuzuvOdaOfferTemplate& sourceTemplate, RuzuvOdaOffer& offer) override;

private:
    Inject<ITimeProvider> _timeProvider;
};

} // namespace nightlatch
