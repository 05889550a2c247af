#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The map in the corner and what it shows.
void RegisterMinimapControllers(engine::Types& types);

} // namespace nightlatch
