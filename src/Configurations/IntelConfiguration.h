#pragma once

#include "Data/Minimap/IBlip.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// How the minimap shows where something is about which the player has information.
class IntelConfiguration : public AbstractGameConfiguration
{
public:
    /// A circle around the thing, but not right around it.
    struct IntelArea
    {
        float areaRadius = 0, offsetRadius = 0; // metres
        Color areaColor{1, 1, 1, 1};
        BlipIcon icon = BlipIcon::None;
        Color iconColor{1, 1, 1, 1};
        float iconSize = 0.7f;

        void describe(Description& d)
        {
            d.authored(NAMED(areaRadius, offsetRadius, areaColor, icon, iconColor, iconSize));
        }
    };
    IntelArea ItemIntelArea;

    void describe(Description& d) { d.authored(NAMED(ItemIntelArea)); }
};

} // namespace nightlatch
