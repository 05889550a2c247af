/*
 * Declares the call that adds the architecture's classes to a table.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterArchitectureTypes(Types& types);

} // namespace nightlatch
