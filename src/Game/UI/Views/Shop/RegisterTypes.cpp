/*
 * Makes the view, pool and helper classes of the shop, its offers and the pawn shop known to the
 * engine's type registry, in one call that takes the registry from outside and keeps no state.
 */
#include "Game/UI/Views/Shop/RegisterTypes.h"

#include "Game/UI/Views/Shop/OfferViews.h"
#include "Game/UI/Views/Shop/PawnShopView.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "Game/UI/Views/Shop/ShopView.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterShopViews(engine::Types& types)
{
    types.add<DescriptionTextItem, DescriptionTextPool, FilteredShopOfferViewPool>();
    types.add<MultipleOfferHandler, MultipleOfferPopupView, PopupOfferView>();
    types.add<PawnShopView, ShopItemView, ShopItemViewPool>();
    types.add<ShopCategoryZoomHelper, ShopContextOpener, ShopOfferCategoryView, ShopOfferCategoryViewPool>();
    types.add<ShopOfferView, ShopOfferViewPool, ShopView>();
}

} // namespace nightlatch
