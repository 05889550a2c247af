#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

/// Something that shows a tooltip while the pointer is over it: an element of the interface, or a thing in the world.
class IXTooltipableProvider
{
public:
    virtual ~IXTooltipableProvider() = default;

    AuthoredEvent onHoverIn, onHoverOut;
    /// Whether the tooltip has to follow it in each frame.
    bool requireConstantTooltipUpdate = false;

    virtual Object& GetObject() const = 0;
    /// Beside which the tooltip stands, in units of the interface from the middle of the screen, y upwards.
    virtual Rect GetScreenBounds() const = 0;
};

} // namespace nightlatch
