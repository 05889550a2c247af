/*
 * Declares the register of everyone present in the city. Spawned controllers are kept in the list
 * inherited from ControllerList, active sensors in a list of their own, and both can be read from
 * outside while changes go through the methods here.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Managers/World/ControllerList.h"
#include "engine/core/inject.h"

namespace nightlatch {

class House;
class IPrefabSpawner;
class NPCConfiguration;
class RealTimeProvider;

class NPCManager final : public Owner, public ControllerList<INPCManager, INPCController>, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    const PropertyList<Ref<INPCController>>& Controllers() const override { return _controllers; }
    // Null if nobody with this model is registered, so callers have to check.
    INPCController* GetController(const NPC& npc) const override;

    const PropertyList<Ref<INPCSensor>>& ActiveSensors() const override { return _activeSensors; }
    void RegisterActiveSensor(INPCSensor& sensor) override;
    void UnregisterActiveSensor(INPCSensor& sensor) override;
    std::vector<ModelPtr<NPC>> GetNPCSeeningPlayer() const override;

    // Leaves the look to the configuration, which picks a random variant, and then does the same
    // as the overload below.
    INPCController& Spawn(NPC& npc, Vec3 position) override;
    INPCController& Spawn(NPC& npc, const AssetReference& look, Vec3 position) override;
    // Does nothing if the NPC has no controller here.
    void Clean(const NPC& npc) override;

    void describe(Description& d);

private:
    Inject<IPrefabSpawner> _prefabSpawner;
    Inject<NPCConfiguration> _configuration;
    Inject<RealTimeProvider> _timeProvider;

    PropertyList<Ref<INPCSensor>> _activeSensors;
};

/// One more of an authored kind of people, for this visit. He is gone when nobody holds him any more.
ModelPtr<NPC> MakeTemporaryNPC(NPC& kind, const ModelPtr<House>& house = {});

} // namespace nightlatch
