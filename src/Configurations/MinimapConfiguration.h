#pragma once

#include "Game.Common/AbstractGameConfiguration.h"
#include "Utils/ColorGradient.h"

namespace nightlatch {

/// How near the minimap shows the world, and how it tells of the police.
class MinimapConfiguration : public AbstractGameConfiguration
{
public:
    float ZoomCity = 1, ZoomInterior = 3;
    float CarZoomMultiplier = 0.7f;
    float ZoomSpeed = 0.5f; // seconds that a change takes

    ColorGradient AlertGradient; // of the ring, from no alert to the highest
    struct PoliceColor
    {
        Color header{1, 1, 1, 1}, ring1{1, 1, 1, 1}, ring2{1, 1, 1, 1};
        void describe(Description& d) { d.authored(NAMED(header, ring1, ring2)); }
    };
    PoliceColor PoliceCalled, PoliceDriving, PoliceSearching, PoliceSpotted;

    void describe(Description& d)
    {
        d.authored(NAMED(ZoomCity, ZoomInterior, CarZoomMultiplier, ZoomSpeed, AlertGradient));
        d.authored(NAMED(PoliceCalled, PoliceDriving, PoliceSearching, PoliceSpotted));
    }
};

} // namespace nightlatch
