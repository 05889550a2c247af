#include "Game/UI/Views/Shop/RegisterTypes.h"

#include "engine/core/types.h"

namespace nightlatch {

void RegisterShopViews(engine::Types&)
{
}

} // namespace nightlatch
