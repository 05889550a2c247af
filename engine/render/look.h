#pragma once

#include "engine/core/values.h"

#include <string>
#include <vector>

/// How the world looks at a time of day: its sun or moon, the light from all around, the sky and the haze.
namespace engine {

struct Look
{
    float hour = -1; // of the day; a look without one is only chosen by name

    Vec3 sunDirection{-0.46f, 0.50f, 0.58f}; // towards the sun or the moon that gives light
    Color sun;
    Color above, below; // what comes from the sky and back from the ground
    Color zenith, horizon;
    float haze = 0.26f; // how far up the horizon's colour reaches
    Color glow;         // around the sun in the sky

    float fogDistance = 85;  // metres until half of a thing is lost in the haze
    float fogAmount = 0.94f; // the most that can be
    float exposure = 1.25f;
    Color black; // what darkness is lifted to

    Vec3 discDirection{0.10f, 0.40f, 1}; // where the sun or the moon is seen
    Color disc;
    float discSize = 1;
    float stars = 0;
    Color clouds;
    float lamps = 1; // how much of their light those give that only burn at night, and windows

    void describe(Description& d);
};

Look lerp(const Look& from, const Look& to, float share);

/// Between the two looks whose hours are around this one. Looks without an hour do not count.
Look lookAtHour(const std::vector<Look>& looks, float hour);

} // namespace engine
