#pragma once

#include "Database/LocalizedThing.h"
#include "Database/ModelPtr.h"

#include <optional>

namespace nightlatch {

class IItemSpawnpoint;
class MissionObjective;
class MissionObjectiveEntry;

/// Watches over one objective of the active mission.
class IMissionObjectiveController
{
public:
    virtual ~IMissionObjectiveController() = default;

    virtual ModelPtr<MissionObjective> Objective() const = 0;
    virtual ModelPtr<MissionObjectiveEntry> MainEntry() const = 0; // its line on the screen
    virtual std::optional<LocalizedThing> GetTargetItemName() const = 0;

    /// Tells a spawn point of the objective what to do with its item, before that appears.
    virtual void PreProcessObjectiveSpawnpoint(IItemSpawnpoint& spawnpoint) = 0;
};

} // namespace nightlatch
