#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// How the game explains itself.
void RegisterTutorialViews(engine::Types& types);

} // namespace nightlatch
