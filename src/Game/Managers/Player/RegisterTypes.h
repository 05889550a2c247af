#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What the player earns, and what it costs him to be caught.
void RegisterPlayerManagers(engine::Types& types);

} // namespace nightlatch
