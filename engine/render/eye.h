#pragma once

#include "engine/core/values.h"

#include <array>

namespace engine {

/// From where the world is seen, and how.
struct Eye
{
    Vec3 position;
    Quat rotation;
    float fieldOfView = 60, near = 0.1f, far = 400; // vertical degrees; metres
    Vec2i size{1280, 720};                          // pixels

    std::array<float, 32> cullDistances{}; // beyond it a layer's things are left out; 0: never
    std::uint32_t handLayers = 0;          // a bit for each: what the hands hold, with a field of view of its own
    float handFieldOfView = 50;

    Mat4 matrix() const { return project(fieldOfView); }
    Mat4 handMatrix() const { return project(handFieldOfView); }

    /// x and y in pixels from the bottom left, z metres ahead of the camera; below 0 it is behind.
    Vec3 toScreen(Vec3 place) const;
    Ray rayThrough(Vec2 pixel) const;

private:
    Mat4 project(float angle) const
    {
        return Mat4::perspective(angle, float(size.x) / float(size.y), near, far) * Mat4::view(position, rotation);
    }
};

/// What a camera or a lamp sees: six planes that look inwards.
struct Frustum
{
    Vec4 planes[6];
    explicit Frustum(const Mat4& matrix);
    bool sees(Vec3 center, float radius) const
    {
        for (const Vec4& p : planes)
            if (p.x * center.x + p.y * center.y + p.z * center.z + p.w < -radius)
                return false;
        return true;
    }
};

} // namespace engine
