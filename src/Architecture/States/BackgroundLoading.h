#pragma once

#include <cstdint>

namespace nightlatch {

/// How much of a frame may go into loading and spawning.
enum class LoadingPriority : std::uint8_t { Low = 0, BelowNormal = 1, Normal = 2, High = 4 };

struct BackgroundLoading
{
    LoadingPriority Priority = LoadingPriority::BelowNormal;
};

} // namespace nightlatch
