/*
 * Declares the call that enters this module's classes into Types.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterArchitectureGraphTypes(Types& types);

} // namespace nightlatch
