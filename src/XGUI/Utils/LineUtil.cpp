/*
 * Finds where two segments meet by cross products, and compares them as ranges along the first one
 * when they lie on one line.
 */
#include "XGUI/Utils/LineUtil.h"

namespace nightlatch::LineUtil {

std::optional<Vec2> IntersectLineSegments2D(Vec2 p1start, Vec2 p1end, Vec2 p2start, Vec2 p2end)
{
    constexpr float tolerance = 1e-5f;
    const Vec2 r = p1end - p1start, s = p2end - p2start, q = p2start - p1start;
    const float area = CrossProduct2D(r, s);
    if (std::abs(area) > tolerance) {
        // t runs along the first segment and u along the second. For (0,0)-(2,0) and (1,-1)-(1,1)
        // both are 0.5, which gives (1,0).
        const float u = CrossProduct2D(q, r) / area, t = CrossProduct2D(q, s) / area;
        if (u >= 0 && u <= 1 && t >= 0 && t <= 1)
            return p1start + r * t;
        return {};
    }
    if (std::abs(CrossProduct2D(q, r)) > tolerance || r == Vec2{})
        return {}; // parallel, or no segment at all
    // The second segment's ends as fractions of the first. (0,0)-(4,0) and (2,0)-(6,0) give 0.5
    // and 1.5, cut to 0.5 and 1, so the middle is (3,0).
    float from = dot(q, r) / dot(r, r), to = from + dot(s, r) / dot(r, r);
    if (to < from)
        std::swap(from, to);
    if (from > 1 || to < 0)
        return {};
    return p1start + r * ((std::max(from, 0.f) + std::min(to, 1.f)) / 2);
}

} // namespace nightlatch::LineUtil
