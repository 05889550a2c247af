#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property_list.h"

namespace nightlatch {

class ITrapController;
class ITrapSpawnpoint;
class Trap;

/// The alarms and cameras in the scene.
class ITrapManager
{
public:
    virtual ~ITrapManager() = default;

    virtual const PropertyList<Ref<ITrapController>>& Controllers() const = 0;
    virtual void RegisterController(ITrapController& controller) = 0;
    virtual void UnregisterController(ITrapController& controller) = 0;
    virtual ITrapController* GetController(const Trap& trap) const = 0; // or none

    // For spawn points: as those of IItemManager.
    virtual ModelPtr<Trap> ProcessTrapSpawn(ITrapSpawnpoint& spawnpoint, bool respawnCached) = 0;
    virtual void ClearSpawnPoint(ITrapSpawnpoint& spawnpoint) = 0;
};

} // namespace nightlatch
