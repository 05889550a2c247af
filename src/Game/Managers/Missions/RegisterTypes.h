#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// Jobs, from the board to the reward.
void RegisterMissionManagers(engine::Types& types);

} // namespace nightlatch
