#pragma once

#include "Data/Missions/MissionEnums.h"
#include "Database/AssetResource.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/values.h"

namespace nightlatch {

class ForumUser;
class GameOverrideTemplate;
class House;
class Intel;
class ItemSpawnInfo;
class MissionObjective;
class MissionObjectiveGroup;
class MissionTag;
class TrapSpawnInfo;

/// A job that somebody offers on the mission board: a house, what to do there and what it pays. The player's progress
/// is in the one mission that is made from the authored one.
class MissionNew : public Model
{
public:
    LocalizedThing displayName, description;
    ModelReference<House> house;
    ModelReference<ForumUser> author;
    ModelReference<MissionObjectiveGroup> mainObjectives; // complete the mission
    ListModelReference<MissionObjectiveGroup> secondaryObjectiveGroups;
    ListModelReference<MissionTag> tags;

    // Offered from this level on, after these missions.
    Property<int> requiredLevel;
    ListModelReference<MissionNew> requiredMissions;

    // What it changes while it is active.
    AssetResource script; // a graph that runs meanwhile
    ListModelReference<Intel> intels;
    ListTemplateReference<GameOverrideTemplate> globalOverrides;
    ListModelReference<TrapSpawnInfo> spawnTraps;

    Property<MissionStateNew> state;
    Property<int> completionCount;
    PropertyList<Vec3i> lockedSpawnpoints; // the keys of places whose items it has used up

    Property<bool> needToNotifyState; // the player has yet to be told of the new state

    void describe(Description& d);

    /// The player's copies of all objectives: those of the main group, then those of each other group. A mission
    /// without a main group is logged and has none.
    std::vector<ModelPtr<MissionObjective>> GetFlatObjectives() const;
    /// Those of all objectives.
    std::vector<ModelPtr<ItemSpawnInfo>> SpawnPoints() const;
    /// Starts the objectives anew. The state and the count of completions stay.
    void Reset();

    /// Whether `mission`, or the one it was made from, has to be completed before this one is offered.
    bool HasInRequired(const MissionNew& mission) const;
    bool HasTag(const MissionTag& tag) const;
};

} // namespace nightlatch
