#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Offers, events and reports: what decides with the models of the player.
void RegisterMonetisation(engine::Types& types);

} // namespace nightlatch
