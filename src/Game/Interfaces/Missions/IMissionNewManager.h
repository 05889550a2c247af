#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property_list.h"

#include <vector>

namespace nightlatch {

class IMissionObjectiveController;
class Item;
class ItemSpawnInfo;
class ItemTemplate;
class MissionNew;
class MissionObjective;
class MissionObjectiveEntry;

/// The missions: the player does one at a time.
class IMissionNewManager
{
public:
    virtual ~IMissionNewManager() = default;

    /// The player's copy of it, or none.
    virtual ModelPtr<MissionNew> ActiveMission() const = 0;

    // Each throws std::logic_error when the missions are not in the state for it.
    virtual void StartMission(MissionNew& mission) = 0; // an available one, while none is active
    virtual void CollectActiveMission() = 0;            // its rewards, which completes it
    virtual void DismissActiveMission() = 0;            // it is available again
    virtual void RetryActiveMission() = 0;

    // The lists of objectives on the screen, in order.
    virtual const PropertyList<ModelPtr<MissionObjectiveEntry>>& ObjectiveEntriesMain() const = 0;
    virtual const PropertyList<ModelPtr<MissionObjectiveEntry>>& ObjectiveEntriesOptional() const = 0;
    virtual ModelPtr<MissionObjectiveEntry> CreateObjectiveEntry(float order, bool optional) = 0;
    /// A line that stands in no list, to show what a mission would ask for.
    virtual ModelPtr<MissionObjectiveEntry> GetTemporalObjectiveEntry(MissionObjective& objective, bool optional) = 0;

    /// Made when it is first asked for.
    virtual IMissionObjectiveController& GetObjectiveController(MissionObjective& objective) = 0;

    // What the active mission is about.
    virtual const std::vector<ModelPtr<ItemSpawnInfo>>& AllMissionSpawnpoints() const = 0;
    virtual const std::vector<ModelPtr<ItemTemplate>>& AllMissionSpawnItems() const = 0;
    /// The objective that the item counts for, or none.
    virtual ModelPtr<MissionObjective> GetAssociatedMissionObjective(const Item& item) const = 0;
};

} // namespace nightlatch
