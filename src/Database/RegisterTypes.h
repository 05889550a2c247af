/*
 * Declares the function that adds the database types to a registry.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterDatabaseTypes(Types& types);

} // namespace nightlatch
