/*
 * Hands the card view classes, and the pool that holds reward cards, to the engine's type registry
 * in a single call.
 */
#include "Game/UI/Views/Cards/RegisterTypes.h"

#include "Game/UI/Views/Cards/ItemDisplayView.h"
#include "Game/UI/Views/Cards/ResourceView.h"
#include "Game/UI/Views/Cards/RewardView.h"
#include "Game/UI/Views/Cards/ShopResourceView.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterCardViews(engine::Types& types)
{
    types.add<ItemDisplayView, ResourceView, RewardsViewPool, RewardView, ShopResourceView>();
}

} // namespace nightlatch
