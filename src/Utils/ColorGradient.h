#pragma once

#include "Utils/Engine.h"
#include "engine/core/describe.h"
#include "engine/core/values.h"

namespace nightlatch {

struct ColorStep
{
    float at = 0;
    Color color;
    bool operator==(const ColorStep&) const = default;
    void describe(Description& d) { d.authored(NAMED(at, color)); }
};

/// A colour that changes along the way from 0 to 1, the lowest step first. Content writes [[0, "green"], [1, "red"]].
using ColorGradient = std::vector<ColorStep>;

/// White when there are no steps.
Color ColorAt(const ColorGradient& gradient, float share);

} // namespace nightlatch
