#pragma once

#include "Utils/Engine.h"
#include "engine/scene/layers.h"

#include <vector>

namespace nightlatch {

class Clickable3D;

/// Which thing of the world the pointer is on. Each is none when there is none.
class IClickable3DProcessor
{
public:
    virtual ~IClickable3DProcessor() = default;
    virtual Clickable3D* Hovered() const = 0;
    virtual Clickable3D* Pressed() const = 0;
};

/// With a service of this kind, things of the world can be clicked.
class IClickable3DProcessorConfig
{
public:
    virtual ~IClickable3DProcessorConfig() = default;

    // Input actions; -1 is none.
    virtual int PrimaryActionInputID() const = 0;
    virtual int SecondaryActionInputID() const = 0;

    /// Tried in order, until one hits anything.
    virtual const std::vector<LayerMask>& RaycastLayerMasks() const = 0;
};

} // namespace nightlatch
