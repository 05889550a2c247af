#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What the player aims at and opens, and the minigames that it takes.
void RegisterInteractionManagers(engine::Types& types);

} // namespace nightlatch
