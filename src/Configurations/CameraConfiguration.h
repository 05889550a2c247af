#pragma once

#include "Game.Common/AbstractGameConfiguration.h"
#include "engine/core/values.h"

namespace nightlatch {

/// Between which values the player can set his view.
class CameraConfiguration : public AbstractGameConfiguration
{
public:
    Vec2 RangeFOV;      // vertical degrees
    Vec2 RangeDistance; // metres that he can see

    void describe(Description& d) { d.authored(NAMED(RangeFOV, RangeDistance)); }
};

} // namespace nightlatch
