#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

/// Lets content name the views and controls.
void RegisterXGUITypes(Types& types);

} // namespace nightlatch
