#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace nightlatch {

/// A place in the world that a nametag follows.
class IXAttacher3D
{
public:
    virtual ~IXAttacher3D() = default;
    /// The point of the nametag that stands there: (0, 0) is its middle, (1, 1) its upper right corner.
    virtual Vec2 Anchor() const = 0;
    /// (0, 0) is the middle of the screen, (1, 1) its upper right corner. If the place cannot be seen, it is where the
    /// way to it leaves the screen.
    virtual Vec2 ScreenNormalized() const = 0;
    virtual bool OffScreen() const = 0;
};

} // namespace nightlatch
