/*
 * Declares the function that adds the item controllers to a registry.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterItemControllers(Types& types);

} // namespace nightlatch
