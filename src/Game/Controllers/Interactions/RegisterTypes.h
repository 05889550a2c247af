#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

/// What the player can use, and how it shows that.
void RegisterInteractionControllers(Types& types);

} // namespace nightlatch
