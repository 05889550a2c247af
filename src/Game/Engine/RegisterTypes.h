#pragma once

namespace engine {
class Types;
}

namespace nightlatch {

/// What joins the game to its engine.
void RegisterGameEngineTypes(engine::Types& types);

} // namespace nightlatch
