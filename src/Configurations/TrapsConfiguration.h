/*
 * Holds the icon, colour and size of a trap's blip, with defaults.
 */
#pragma once

#include "Data/Minimap/IBlip.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// How the minimap shows traps.
class TrapsConfiguration : public AbstractGameConfiguration
{
public:
    // The member has the name of its type, so the enum must be written with its namespace here.
    nightlatch::BlipIcon BlipIcon = nightlatch::BlipIcon::Trap;
    Color BlipIconColor{1, 1, 1, 1};
    float BlipIconSize = 0.7f;

    void describe(Description& d) { d.authored(NAMED(BlipIcon, BlipIconColor, BlipIconSize)); }
};

} // namespace nightlatch
