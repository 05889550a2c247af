#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Cards and rows that nearly all windows are made of.
void RegisterCardViews(engine::Types& types);

} // namespace nightlatch
