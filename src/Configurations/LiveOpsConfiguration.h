#pragma once

#include "Database/AssetReferences.h"
#include "Game.Common/AbstractGameConfiguration.h"

namespace nightlatch {

/// How events look.
class LiveOpsConfiguration : public AbstractGameConfiguration
{
public:
    SpriteRef availableSmallRewardSprite, collectedSmallRewardSprite; // for graphs; no window shows them

    void describe(Description& d) { d.authored(NAMED(availableSmallRewardSprite, collectedSmallRewardSprite)); }
};

} // namespace nightlatch
