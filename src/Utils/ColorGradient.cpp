/*
 * Blends the two steps around a share; beyond either end the nearest step's colour holds.
 */
#include "Utils/ColorGradient.h"

#include <algorithm>

namespace nightlatch {

Color ColorAt(const ColorGradient& gradient, float share)
{
    if (gradient.empty())
        return {1, 1, 1, 1};
    // Strictly beyond the share, so next->at is above last.at and the division cannot be by zero.
    const auto next = std::ranges::upper_bound(gradient, share, {}, &ColorStep::at);
    if (next == gradient.begin())
        return next->color;
    const ColorStep& last = next[-1];
    return next == gradient.end() ? last.color
                                  : lerp(last.color, next->color, (share - last.at) / (next->at - last.at));
}

} // namespace nightlatch
