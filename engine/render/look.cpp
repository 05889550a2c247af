/*
 * Blends the looks of a day into one for a given hour. lookAtHour finds the nearest look behind
 * and the nearest ahead on a circle of 24 hours, and lerp mixes them field by field. The list may
 * be in any order. The mixed look keeps the default hour of -1.
 */
#include "engine/render/look.h"

#include "engine/core/describe.h"
#include "engine/render/material.h"

namespace engine {

void Material::describe(Description& d)
{
    d.authored(NAMED(color, pattern, strength, glow, edge, castsShadow, isWet));
}

void Look::describe(Description& d)
{
    d.authored(NAMED(hour, sunDirection, sun, above, below, zenith, horizon, haze, glow, fogDistance, fogAmount,
                     exposure, black, discDirection, disc, discSize, stars, clouds, lamps));
}

Look lerp(const Look& a, const Look& b, float share)
{
    Look look;
    // Each loop below takes fields of one type. A field that is in none of them keeps its default
    // in the result.
    const auto mix = [&](auto Look::*field) { look.*field = lerp(a.*field, b.*field, share); };
    for (const auto field : {&Look::sunDirection, &Look::discDirection})
        mix(field);
    for (const auto field : {&Look::sun, &Look::above, &Look::below, &Look::zenith, &Look::horizon, &Look::glow,
                             &Look::black, &Look::disc, &Look::clouds})
        mix(field);
    for (const auto field : {&Look::haze, &Look::fogDistance, &Look::fogAmount, &Look::exposure, &Look::discSize,
                             &Look::stars, &Look::lamps})
        mix(field);
    return look;
}

Look lookAtHour(const std::vector<Look>& looks, float hour)
{
    // Adding 48 keeps the value above 0 for fmod: from 22 to a look at 6 it is 32, so 8 hours.
    const auto hoursUntil = [&](const Look& look) { return std::fmod(look.hour - hour + 48, 24.f); };
    const Look *before = nullptr, *after = nullptr;
    for (const Look& look : looks)
        if (look.hour >= 0) {
            if (!after || hoursUntil(look) < hoursUntil(*after))
                after = &look;
            // The look that is farthest ahead on the circle is the nearest one behind.
            if (!before || hoursUntil(look) > hoursUntil(*before))
                before = &look;
        }
    if (!after)
        return {};
    // At 22, with looks at 6 and 20, 8 hours are ahead and 24 - 22 = 2 behind, so the share is
    // 0.2. A look at exactly this hour is 0 ahead and is taken whole.
    const float ahead = hoursUntil(*after), behind = 24 - hoursUntil(*before);
    return lerp(*before, *after, ahead + behind > 0 ? behind / (ahead + behind) : 0);
}

} // namespace engine
