#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace nightlatch {

/// Whether the player may see any part of somebody who stands there: he looks that way, and not everything is behind
/// walls, hedges and closed doors. Who comes and goes by magic does it where this is false. What is drawn makes no
/// difference.
bool IsInSight(Vec3 ground);

} // namespace nightlatch
