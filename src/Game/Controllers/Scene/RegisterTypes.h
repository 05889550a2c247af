/*
 * Declares the one call that registers the scene controllers.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterSceneControllers(Types& types);

} // namespace nightlatch
