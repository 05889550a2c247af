/*
 * Computes the easing curves. Only the In shapes and the bounce are written out; the Out and InOut
 * shapes are made from the In ones by mirroring.
 */
#include "engine/tween/ease.h"

#include "engine/core/values.h"

namespace engine {

namespace {

float in(Ease ease, float t)
{
    switch (ease) {
    case Ease::InSine:
        return 1 - std::cos(t * pi / 2);
    case Ease::InQuad:
        return t * t;
    case Ease::InCubic:
        return t * t * t;
    case Ease::InExpo:
        // At 0 this is still 1/1024, which is why eased() answers the ends itself.
        return std::exp2(10 * (t - 1));
    case Ease::InBack:
        // Dips below 0 at first, to about -0.088 at one half.
        return t * t * (2.70158f * t - 1.70158f);
    default:
        return t;
    }
}

float bounce(float t)
{
    constexpr float steep = 7.5625f;
    // Arcs of one steepness, each given by its end, lowest point and height. The first reaches
    // 7.5625 / 2.75² = 1, and so does the last at t = 1.
    for (const auto& [end, middle, height] : {Vec3{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}})
        if (t < end / 2.75f)
            return steep * (t - middle / 2.75f) * (t - middle / 2.75f) + height;
    return steep * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f;
}

} // namespace

float eased(Ease ease, float t)
{
    if (t <= 0)
        return 0;
    if (t >= 1)
        return 1;
    // Turns the curve round: OutQuad at 0.25 is 1 - 0.75² = 0.4375.
    const auto out = [&](Ease family) { return 1 - in(family, 1 - t); };
    // Two half-sized curves that meet at one half: InOutQuad gives 0.125 at 0.25 and 0.875 at
    // 0.75.
    const auto inOut = [&](Ease family) { return t < 0.5f ? in(family, 2 * t) / 2 : 1 - in(family, 2 - 2 * t) / 2; };
    switch (ease) {
    case Ease::OutSine:
        return out(Ease::InSine);
    case Ease::Default:
    case Ease::OutQuad:
        return out(Ease::InQuad);
    case Ease::OutCubic:
        return out(Ease::InCubic);
    case Ease::OutExpo:
        return out(Ease::InExpo);
    case Ease::OutBack:
        return out(Ease::InBack);
    case Ease::InOutSine:
        return inOut(Ease::InSine);
    case Ease::InOutQuad:
        return inOut(Ease::InQuad);
    case Ease::InOutCubic:
        return inOut(Ease::InCubic);
    case Ease::InOutExpo:
        return inOut(Ease::InExpo);
    case Ease::InOutBack:
        return inOut(Ease::InBack);
    case Ease::OutElastic:
        // A sine around 1 whose swing halves with every tenth of the time.
        return std::exp2(-10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3) + 1;
    case Ease::OutBounce:
        return bounce(t);
    default:
        return in(ease, t);
    }
}

} // namespace engine
