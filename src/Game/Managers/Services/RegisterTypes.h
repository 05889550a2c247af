#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Sound, the way from scene to scene, and what starts with the program.
void RegisterServiceManagers(engine::Types& types);

} // namespace nightlatch
