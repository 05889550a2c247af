#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What the interface and the world need of each other.
void RegisterGameCommonTypes(engine::Types& types);

} // namespace nightlatch
