#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

/// Every class of the game that is found by its name: each module adds its own.
void RegisterGameTypes(Types& types);

} // namespace nightlatch
