/*
 * Describes overrides, their groups and the rules for levels; the fields added here are all
 * authored, none saved.
 */
#include "Data/Missions/GameOverride.h"

namespace nightlatch {

void GameOverride::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(OverrideOpenable, OverrideSpawnPoint, OverrideTrapSpawn));
}

void GameOverrideTemplate::describe(Description& d)
{
    Template::describe(d);
    // The flags of the base GameOverride decide which reference is used, as in withOverrides in
    // Missions.cpp.
    d.authored(NAMED(OverrideOpenable, OverrideSpawnInfo, OverrideTrapSpawn, OverrideOrder));
}

void GameOverrideGroup::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(Overrides, OverrideOrder));
}

void GlobalOverrides::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(StartLevel, EndLevel, FameLevel, OverrideGroup));
}

} // namespace nightlatch
