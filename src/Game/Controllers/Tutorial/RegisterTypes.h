#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What helps beginners along.
void RegisterTutorialControllers(engine::Types& types);

} // namespace nightlatch
