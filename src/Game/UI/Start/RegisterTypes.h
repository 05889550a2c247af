#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// The main menu and the loading screen.
void RegisterStartViews(engine::Types& types);

} // namespace nightlatch
