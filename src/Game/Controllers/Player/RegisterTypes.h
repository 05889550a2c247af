/*
 * Declares the call that fills a type registry with the player controllers.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterPlayerControllers(Types& types);

} // namespace nightlatch
