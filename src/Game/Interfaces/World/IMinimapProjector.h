#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace engine {
class Sprite;
}

namespace nightlatch {

/// The picture that the minimap shows of a part of the world, and where things are on it.
class IMinimapProjector
{
public:
    virtual ~IMinimapProjector() = default;

    /// Whether it is the one of the scene; the others are shown while somebody asks for them.
    virtual bool IsDefault() const = 0;

    virtual engine::Sprite Sprite() const = 0;
    virtual Vec2 SpriteSize() const = 0;  // pixels; (0, 0) until it is loaded
    virtual float UnitFactor() const = 0; // pixels a metre
    virtual float TargetZoom() const = 0;

    /// Pixels from the picture's top left corner, x to the right and y upwards.
    virtual Vec2 Project(Vec3 worldPosition) const = 0;
    /// Degrees on the picture, from 0 for the direction of x in the world.
    virtual float Rotate(Vec3 worldDirection) const = 0;
};

} // namespace nightlatch
