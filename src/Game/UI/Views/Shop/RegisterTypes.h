#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The shop, its offers and the pawn shop.
void RegisterShopViews(engine::Types& types);

} // namespace nightlatch
