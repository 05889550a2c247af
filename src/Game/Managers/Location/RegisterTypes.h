/*
 * Declares the call that registers the location classes.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterLocationTypes(Types& types);

} // namespace nightlatch
