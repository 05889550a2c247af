/*
 * Declares the one function that enters the data types in a registry.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterDataTypes(Types& types);

} // namespace nightlatch
