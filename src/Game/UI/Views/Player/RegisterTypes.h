#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What the player has and can: backpack, trunk, locker, skills, settings.
void RegisterPlayerViews(engine::Types& types);

} // namespace nightlatch
