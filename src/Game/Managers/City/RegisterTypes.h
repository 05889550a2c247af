/*
 * Declares the function that adds the city managers to Types.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterCityManagers(Types& types);

} // namespace nightlatch
