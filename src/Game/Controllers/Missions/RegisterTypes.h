#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What a job can ask for.
void RegisterMissionControllers(engine::Types& types);

} // namespace nightlatch
