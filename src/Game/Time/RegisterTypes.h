#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The clocks of the world.
void RegisterTimeTypes(engine::Types& types);

} // namespace nightlatch
