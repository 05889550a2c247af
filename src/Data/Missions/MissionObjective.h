#pragma once

#include "Data/Missions/MissionEnums.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/values.h"

namespace nightlatch {

class GameOverrideTemplate;
class Item;
class ItemSpawnInfo;
class Openable;
class RewardTemplate;

/// One thing that a mission asks for. Some are completed: steal these, put that there. Others only hold as long as they
/// have not failed: don't get seen.
class MissionObjective : public Model
{
public:
    Property<ObjectiveType> type;
    Property<int> count = 1; // how many it takes
    ListModelReference<ItemSpawnInfo> spawnpoints;
    ListModelReference<Openable> openables;
    ListTemplateReference<GameOverrideTemplate> overrides; // these add places and doors
    LocalizedThing customItemName;                         // in place of the item's
    LocalizedThing customObjectiveDescription;             // in place of the text that its type gives
    Property<int> displayOrder;                            // 0: in order of appearance

    Property<ObjectiveState> state;
    PropertyList<ModelReference<Item>> items; // counted so far
    Property<int> accumulator;                // how far it is

    // For MissionObjectiveController, which may have to take back what was done since the scene began.
    ObjectiveState initialState{};
    int initialAccumulator = 0;
    std::vector<Vec3i> lockedHere;               // of the mission's lockedSpawnpoints
    std::vector<ModelReference<Item>> itemsHere; // stolen, or left there

    // Given by the mission's rules while it is shown.
    int internalOrder = 0;
    bool internalOptional = false; // not of the main group

    void describe(Description& d);

    void Reset();

    // The places and doors that it is about: those that its overrides put in, the highest order first, then the
    // authored ones.
    std::vector<ModelPtr<Openable>> Openables() const;
    std::vector<ModelPtr<ItemSpawnInfo>> SpawnPoints() const;
};

/// Objectives that are paid together.
class MissionObjectiveGroup : public Model
{
public:
    ListModelReference<MissionObjective> objectives; // as they are shown
    ListTemplateReference<RewardTemplate> rewards;

    // Set by the views that show it.
    bool temporal = false; // with rows of its own instead of the active mission's
    bool optional = false;

    void describe(Description& d);

    /// None has failed, and all that can be completed are.
    bool IsReadyToCollect() const;
    bool IsFailed() const;

private:
    /// The player's copies.
    std::vector<ModelPtr<MissionObjective>> Objectives() const;
    friend class MissionNew;
};

struct MissionObjectiveEx
{
    /// Something to do.
    static bool IsCompletable(ObjectiveType type);
    /// Something to avoid.
    static bool IsFailable(ObjectiveType type);
};

} // namespace nightlatch
