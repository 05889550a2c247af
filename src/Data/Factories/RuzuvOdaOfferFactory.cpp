/*
 * Links a new offer to its template, sets its status to Unknown and works out when it expires.
 */
#include "Data/Factories/RuzuvOdaOfferFactory.h"

#include "Database/ITimeProvider.h"

namespace nightlatch {

void RuzuvOdaOfferFactory::Initialize(RuzuvOdaOfferTemplate& sourceTemplate, RuzuvOdaOffer& offer)
{
    // Set before RefreshExpirationTime runs, since that asks the offer for its template.
    offer.Model::baseModel.SetModel(&sourceTemplate);
    offer.status.set(OfferStatus::Unknown);
    RefreshExpirationTime(offer);
}

void RuzuvOdaOfferFactory::RefreshExpirationTime(RuzuvOdaOffer& offer) const
{
    const ModelPtr<RuzuvOdaOfferTemplate> source = offer.Template();
    // A special offer ends on the fixed FinishDate, however late it is made.
    offer.expireTime.set(source->OfferType() == RuzuvOdaOfferType::Special
                             ? source->FinishDate
                             : _timeProvider->Now() + source->OfferDuration);
    offer.plannedExpireTime.set(DateTime::min);
}

} // namespace nightlatch
