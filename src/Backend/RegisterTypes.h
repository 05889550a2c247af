#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What the game asks of servers, stores and platforms. Nothing here knows the player.
void RegisterBackendTypes(engine::Types& types);

} // namespace nightlatch
