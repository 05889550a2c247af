#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace nightlatch {

/// Where the pointer is, on the screen (pixels from the bottom left) and in the user interface (its units from the top
/// left, y downwards).
class IPointerMonitor
{
public:
    virtual ~IPointerMonitor() = default;

    virtual Vec2 PointerScreenPosition() const = 0;
    virtual Vec2 PointerUIPosition() const = 0;
    virtual Vec2 UIResolution() const = 0;

    virtual Vec2 ConvertScreenToUIPosition(Vec2 position) const = 0;
    virtual Vec2 ConvertUIToScreenPosition(Vec2 position) const = 0;
};

} // namespace nightlatch
