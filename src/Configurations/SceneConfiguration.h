#pragma once

#include "Database/AssetReferences.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// The scenes that the player travels between.
class SceneConfiguration : public AbstractGameConfiguration
{
public:
    AssetReference MainMenu, Hideout, City, Tutorial, PawnShop;

    void describe(Description& d) { d.authored(NAMED(MainMenu, Hideout, City, Tutorial, PawnShop)); }
};

} // namespace nightlatch
