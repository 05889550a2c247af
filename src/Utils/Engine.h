#pragma once

/// The game speaks of the engine's things without naming it. Every header of the game that uses the engine includes this.
namespace engine {
}
namespace nightlatch {
using namespace engine;
}
