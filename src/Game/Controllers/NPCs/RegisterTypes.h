/*
 * Declares the call that registers the NPC components and behaviour tree types.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterNPCControllers(Types& types);

} // namespace nightlatch
