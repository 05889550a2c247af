#pragma once

#include "engine/core/runtime.h"
#include "engine/core/types.h"

namespace engine {

/// So that content can name the components of the interface.
void registerInterfaceTypes(Types& types = the<Types>());

} // namespace engine
