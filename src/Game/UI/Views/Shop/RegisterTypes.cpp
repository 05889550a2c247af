#include "Game/UI/Views/Shop/RegisterTypes.h"

#include "Game/UI/Views/Shop/PawnShopView.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterShopViews(engine::Types& types)
{
    types.add<PawnShopView, ShopItemView, ShopItemViewPool>();
}

} // namespace nightlatch
