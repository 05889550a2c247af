#pragma once

#include "Data/World/WorldEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class Item;
class Timer;

/// A place to burgle, with its own memory of the player.
class City : public Model
{
public:
    LocalizedThing displayName;
    AssetReference sceneAsset;
    ModelReference<Item> premiumEstatePassReference; // opens the premium estates
    int requiredPassCount = 0;                       // how many it takes

    Property<int> fame; // from 0 to 100
    ModelReference<Timer> fameTimer;

    void describe(Description& d);

    /// From 0 to 1.
    ReadOnlyProperty<float> fameLevel() const;
    ReadOnlyProperty<FameRank> fameRank() const;
};

} // namespace nightlatch
