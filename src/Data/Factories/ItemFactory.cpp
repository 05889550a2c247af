/*
 * Fills a new item from its template: price and experience are drawn within ranges, the rest is
 * taken over as it stands.
 */
#include "Data/Factories/ItemFactory.h"

#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void ItemFactory::Initialize(ItemTemplate& sourceTemplate, Item& item)
{
    const Vec2i price = sourceTemplate.priceRange.get(), experience = sourceTemplate.experienceRange.get();
    // The weight comes from the kind, so the template's baseModel must be set.
    item.weight.set(sourceTemplate.baseModel->defaultWeight);
    item.price.set(the<Random>().between(price.x, price.y));
    // A range of 10 to 15 gives 10 to 14.
    item.experience.set(experience.x + the<Random>().below(experience.y - experience.x)); // without the highest
    item.interactionLimit.set(sourceTemplate.interactionLimit.get());
    item.isFake.set(sourceTemplate.isFake.get());
    item.isTrashAlertable.set(sourceTemplate.isTrashAlertable.get());
}

} // namespace nightlatch
