#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

namespace engine {
class Camera;
class Object;
} // namespace engine

namespace nightlatch {

/// Where things of the world are on the screen. Screen positions are in pixels from the bottom left.
class ICameraHelper
{
public:
    virtual ~ICameraHelper() = default;

    /// What the player looks through.
    virtual engine::Camera& Camera() const = 0;

    /// Whether the object's position is on the screen, between the near and the far end of the view. Tells in any case
    /// where it would be, and how far ahead of the camera.
    virtual bool CheckVisibilityOnScreen(const Object& object, Vec2& screenPosition, float& depth) const = 0;

    virtual Ray CreateRay(Vec2 screenPosition) const = 0;

    /// The direction on the screen from the place towards the middle, of length 1; zero for a place straight ahead or
    /// behind.
    virtual Vec2 GetDirectionFromCenterOfScreen(Vec3 worldPosition) const = 0;
};

} // namespace nightlatch
