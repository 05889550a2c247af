/*
 * Declares the one call that registers the map's component types.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterMapTypes(Types& types);

} // namespace nightlatch
