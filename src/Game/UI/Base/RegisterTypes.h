#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What windows are built on.
void RegisterViewBases(engine::Types& types);

} // namespace nightlatch
