#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace nightlatch {

/// Whether the player may see what happens at a place: he looks that way, and neither walls nor closed doors are in
/// between. Who comes and goes by magic does it where this is false. What is drawn makes no difference.
bool IsInSight(Vec3 place);

} // namespace nightlatch
