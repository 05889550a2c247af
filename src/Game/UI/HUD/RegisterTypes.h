#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What is on the screen while the player walks about.
void RegisterHUDViews(engine::Types& types);

} // namespace nightlatch
