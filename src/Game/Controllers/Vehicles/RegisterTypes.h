/*
 * Declares the function that adds the vehicle components to a type registry.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {
void RegisterVehicleControllers(Types& types);
}
