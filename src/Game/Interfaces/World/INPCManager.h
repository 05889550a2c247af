#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

#include <vector>

namespace nightlatch {

class AssetReference;
class INPCController;
class INPCSensor;
class NPC;

/// The people in the scene.
class INPCManager
{
public:
    virtual ~INPCManager() = default;

    virtual const PropertyList<Ref<INPCController>>& Controllers() const = 0;
    virtual void RegisterController(INPCController& controller) = 0;
    virtual void UnregisterController(INPCController& controller) = 0;
    virtual INPCController* GetController(const NPC& npc) const = 0; // or none

    /// Of those who see and hear at present.
    virtual const PropertyList<Ref<INPCSensor>>& ActiveSensors() const = 0;
    virtual void RegisterActiveSensor(INPCSensor& sensor) = 0;
    virtual void UnregisterActiveSensor(INPCSensor& sensor) = 0;
    virtual std::vector<ModelPtr<NPC>> GetNPCSeeningPlayer() const = 0;

    /// Somebody with a random look. Whoever calls binds a behaviour. A resident who is away at this hour is there, but
    /// inactive.
    virtual INPCController& Spawn(NPC& npc, Vec3 position) = 0;
    virtual INPCController& Spawn(NPC& npc, const AssetReference& look, Vec3 position) = 0;
    /// Takes somebody out of the scene.
    virtual void Clean(const NPC& npc) = 0;
};

} // namespace nightlatch
