/*
 * Declares the call that makes the graph types known.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterGraphUtilsTypes(Types& types);

} // namespace nightlatch
