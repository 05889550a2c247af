#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"

#include <optional>

namespace nightlatch::LineUtil {

constexpr float CrossProduct2D(Vec2 a, Vec2 b)
{
    return a.x * b.y - a.y * b.x;
}

/// Where two segments meet. Of those that lie on one line it is the middle of what they share.
std::optional<Vec2> IntersectLineSegments2D(Vec2 p1start, Vec2 p1end, Vec2 p2start, Vec2 p2end);

} // namespace nightlatch::LineUtil
