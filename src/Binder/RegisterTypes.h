/*
 * Declares the function that adds the binder types to a registry.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterBinderTypes(Types& types);

} // namespace nightlatch
