#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The sites of the computer at home.
void RegisterComputerViews(engine::Types& types);

} // namespace nightlatch
