#pragma once

#include <cstdint>

namespace engine {

/// How a change spreads over its time: In begins slowly, Out ends slowly. Back swings past the end, Elastic and Bounce
/// come to rest there.
enum class Ease : std::uint8_t {
    Default, // OutQuad
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExpo,
    OutExpo,
    InOutExpo,
    InBack,
    OutBack,
    InOutBack,
    OutElastic,
    OutBounce,
};

/// From the share of time that has passed, 0 to 1, to the share of the change. 0 gives 0 and 1 gives 1.
float eased(Ease ease, float share);

} // namespace engine
