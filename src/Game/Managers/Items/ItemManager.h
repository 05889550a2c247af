#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Managers/World/ByPlace.h"
#include "Game/Managers/World/ControllerList.h"
#include "engine/core/inject.h"

#include <memory>

namespace engine {
class Object;
}

namespace nightlatch {

class IAnalytics;
class IIntelManager;
class IPrefabSpawner;
class ISavegameManager;
class ItemFactory;
class SignalBus;
class WorldConfiguration;
struct InteractionSignal;

/// Draws what stands at each place of a house, once for the whole visit, and makes the objects of items: for their
/// places, for the hands, and the trash that is left of them.
class ItemManager final : public Owner, public ControllerList<IItemManager, IItemController>, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    /// What was drawn and not taken is gone.
    void Dispose() override;

    const ReadOnlyProperty<Ref<IItemController>>& CurrentlyInUse() const override { return _currentlyInUse; }
    ReadOnlyProperty<ToolType> CurrentlyInUseTool() const override;

    const PropertyList<Ref<IItemController>>& Controllers() const override { return _controllers; }
    void UnregisterController(IItemController& controller) override;
    IItemController* GetController(const Item& model) const override;
    std::vector<IItemController*> GetControllersBySpawnpointId(const StringName& id) const override;
    std::vector<IItemController*> GetControllersBySpawnInfo(const ItemSpawnInfo& info) const override;
    void GetOrCreateController(const Owner& owner, Item& model, std::function<void(IItemController&)> onGet) override;

    void MakeTrash(Item& item) override;

    ModelPtr<Item> ProcessItemSpawn(IItemSpawnpoint& spawnpoint, bool respawnCached) override;
    void ClearSpawnPoint(IItemSpawnpoint& spawnpoint) override;

    void OnInteractionSignal(const InteractionSignal& signal);
    void describe(Description& d);

private:
    ModelPtr<Item> RandomItem(const ItemSpawnInfo& info) const;
    void SpawnItemPrefab(IItemSpawnpoint& spawnpoint, const ModelPtr<Item>& model);
    void SpawnTrash(const ModelPtr<Item>& item, const ModelPtr<ItemSpawnInfo>& spawnInfo, Object* parent, Vec3 position,
                    Quat rotation);

    Property<Ref<IItemController>> _currentlyInUse;
    SeenAtPlaces<Item> _cachedSpawns;

    /// Somebody has asked for the object of an item, and it is on its way.
    struct Request
    {
        ModelPtr<Item> item;
        Event<IItemController&> done;
    };
    std::vector<std::shared_ptr<Request>> _requests;

    InjectOptional<IAnalytics> _analytics;
    InjectOptional<IIntelManager> _intelManager;
    Inject<ItemFactory> _itemFactory;
    Inject<IItemSpawnpointManager> _itemSpawnpointManager;
    Inject<IPrefabSpawner> _prefabSpawner;
    Inject<ISavegameManager> _savegameManager;
    Inject<SignalBus> _signalBus;
    Inject<WorldConfiguration> _worldConfiguration;
};

} // namespace nightlatch
