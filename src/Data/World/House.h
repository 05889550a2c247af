#pragma once

#include "Data/World/WorldEnums.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class City;
class Intel;
class NPC;

class House : public Model
{
public:
    Property<std::string> displayNumber;
    LocalizedThing description;
    SpriteRef houseIcon;
    ModelReference<City> city;
    Property<HouseTier> tier;
    ListModelReference<NPC> tenants;
    ListModelReference<Intel> defaultIntels; // on offer from the start
    ModelReference<Intel> minimapIntel;      // reveals the map of the house
    Property<bool> isPremiumEstate;          // read by no rule: passes open the gates of a city
    Property<bool> hideFromIntelForum;

    void describe(Description& d);
};

} // namespace nightlatch
