#pragma once

/// The game speaks of the engine's things without naming it. Each of its headers that does so includes this one.
namespace engine {
}
namespace nightlatch {
using namespace engine;
}
