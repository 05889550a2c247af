#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Small things that many windows use.
void RegisterUIUtilities(engine::Types& types);

} // namespace nightlatch
