/*
 * Converts between the world and the screen, and cuts a view matrix into planes for culling.
 */
#include "engine/render/eye.h"

namespace engine {

Vec3 Eye::toScreen(Vec3 place) const
{
    const Vec4 p = matrix() * Vec4{place.x, place.y, place.z, 1};
    // Keeps the division finite in the camera's own plane; the z that is returned is the unchanged
    // w.
    const float w = std::abs(p.w) > 1e-6f ? p.w : 1e-6f;
    return {(p.x / w * 0.5f + 0.5f) * float(size.x), (p.y / w * 0.5f + 0.5f) * float(size.y), p.w};
}

Ray Eye::rayThrough(Vec2 pixel) const
{
    // Half the height and width of the view one metre ahead: 60 degrees at 1280 by 720 give about
    // 0.58 and 1.03.
    const float up = std::tan(toRadians(fieldOfView) / 2), right = up * float(size.x) / float(size.y);
    const Vec3 ahead{(pixel.x / float(size.x) * 2 - 1) * right, (pixel.y / float(size.y) * 2 - 1) * up, 1};
    return {position, normalized(rotation * ahead)};
}

Frustum::Frustum(const Mat4& matrix)
{
    const auto row = [&](int i) { return Vec4{matrix.m[i], matrix.m[4 + i], matrix.m[8 + i], matrix.m[12 + i]}; };
    const Vec4 last = row(3);
    // Inside, -w <= x <= w, and so for y and z: each row gives two planes, w + x >= 0 and w - x >=
    // 0. Divided by their length they measure metres, which sees() compares with a radius.
    for (int i = 0; i < 6; ++i) {
        const Vec4 r = row(i / 2);
        const float side = i % 2 ? -1.f : 1.f;
        Vec4 p{last.x + r.x * side, last.y + r.y * side, last.z + r.z * side, last.w + r.w * side};
        const float size = length(Vec3{p.x, p.y, p.z});
        planes[i] = {p.x / size, p.y / size, p.z / size, p.w / size};
    }
}

} // namespace engine
