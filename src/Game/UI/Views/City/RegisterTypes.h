#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The ways to go, and how the city thinks of the player.
void RegisterCityViews(engine::Types& types);

} // namespace nightlatch
