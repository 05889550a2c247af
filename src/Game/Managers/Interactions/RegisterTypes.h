#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterInteractionManagers(Types& types);

} // namespace nightlatch
