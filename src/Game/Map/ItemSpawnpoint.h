#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelReference.h"
#include "Game/Interfaces/Items/IItemSpawnpoint.h"
#include "engine/core/inject.h"

#include <vector>

namespace engine {
class Types;
}

namespace nightlatch {

class IIntelManager;
class IItemController;
class IItemManager;
class IMissionNewManager;
class Intel;
class ItemSpawnInfo;

/// Where an object stands, in centimetres.
Vec3i SpawnpointHash(const Object& object);

/// A place for loot, or for what a mission is about. Whenever it becomes active, it decides whether something stands
/// there now; what it is, is up to IItemManager.
class ItemSpawnpoint final : public ArchitectureBehaviour, public IItemSpawnpoint
{
public:
    Object& object() const override { return Component::object(); }
    const StringName& Id() const override { return id; }
    Vec3i GetHash() const override { return _hash; }
    ModelPtr<ItemSpawnInfo> GetSpawnInfo() const override { return spawnInfo.Model(); }
    /// The tip that the place has to do with, or none.
    ModelPtr<Intel> IntelModel() const;

    void Refresh();
    void BindController(IItemController* controller) override;
    /// Nothing stands there any more, and the next item is drawn anew.
    void Clear();
    void Rebind(ItemSpawnInfo& spawnInfo) override;

    /// Of the active ones, in the order in which they became active.
    static std::vector<ItemSpawnpoint*> GetSpawnpoints(const StringName& id);
    /// The first of them. Throws std::out_of_range when there is none.
    static ItemSpawnpoint& GetSpawnpoint(const StringName& id);

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override;

private:
    bool IsUsedByMission() const;
    bool ShouldExcludeIfMission() const;

    Inject<IItemManager> itemManager;
    Inject<IIntelManager> intelManager;
    Inject<IMissionNewManager> missionManager;

    StringName id; // may be empty
    ModelReference<ItemSpawnInfo> spawnInfo;
    bool autoSpawn = true;
    bool overrideInteractableId = false; // the item is known by this point's id

    Vec3i _hash;
    bool _wasFromMission = false;
    Ref<IItemController> _itemController;
};

/// So that graphs find a spawn point by its id.
void NameSpawnpointsForGraphs(Types& types);

} // namespace nightlatch
