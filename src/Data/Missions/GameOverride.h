#pragma once

#include "Data/World/WorldEnums.h"
#include "Database/Model.h"

namespace nightlatch {

class ItemSpawnInfo;
class Openable;
class TrapSpawnInfo;

/// A kind of change in the world: which things of it are replaced by others for a while.
class GameOverride : public Model
{
public:
    bool OverrideOpenable = false, OverrideSpawnPoint = false, OverrideTrapSpawn = false;

    void describe(Description& d);
};

/// What takes the place of the authored door, item or trap while a mission, an intel or a rule says so.
class GameOverrideTemplate : public Template<GameOverride>
{
public:
    ModelReference<Openable> OverrideOpenable;
    ModelReference<ItemSpawnInfo> OverrideSpawnInfo;
    ModelReference<TrapSpawnInfo> OverrideTrapSpawn;
    int OverrideOrder = 0; // of several for one thing the highest counts, then the first

    void describe(Description& d);
    ModelPtr<GameOverride> BaseOverride() const { return baseModel.Model(); }
};

class GameOverrideGroup : public Model
{
public:
    ListTemplateReference<GameOverrideTemplate> Overrides;
    int OverrideOrder = 0; // of all of them

    void describe(Description& d);
};

/// Overrides for players of some levels, such as an easier city for beginners.
class GlobalOverrides : public Model
{
public:
    int StartLevel = 0, EndLevel = 0;       // both count
    FameRank FameLevel = FameRank::Unknown; // with this fame in the city; Unknown for any
    ModelReference<GameOverrideGroup> OverrideGroup;

    void describe(Description& d);
    ModelPtr<GameOverrideGroup> Group() const { return OverrideGroup.Model(); }
};

} // namespace nightlatch
