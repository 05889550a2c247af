#pragma once

#include "engine/core/values.h"

namespace engine {

/// What a part of a thing is made of. content/materials/ names them.
struct Material
{
    Color32 color{255, 255, 255, 255};
    std::string pattern; // none is plain
    float strength = 1;  // of the pattern
    float glow = 0;      // light of its own, up to 8
    float edge = 0.02f;  // width of rounded edges in metres, up to 0.25
    bool castsShadow = true;
    bool isWet = false; // mirrors the sky in puddles
    void describe(Description& d);
};

} // namespace engine
