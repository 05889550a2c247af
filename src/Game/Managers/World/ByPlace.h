#pragma once

#include "engine/core/values.h"

#include <tuple>

namespace nightlatch {

/// For what is known by the GetHash() of a spawn point.
struct ByPlace
{
    bool operator()(Vec3i a, Vec3i b) const { return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z); }
};

} // namespace nightlatch
