/*
 * Declares the call that registers the behaviour tree types.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterBehaviourTreeTypes(Types& types);

} // namespace nightlatch
