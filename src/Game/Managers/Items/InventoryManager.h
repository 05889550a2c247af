#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IAudioManager;
class IItemManager;
class IPlayerResourcesManager;
class ISavegameManager;
class IStolenMoneyManager;
class SignalBus;
class WorldConfiguration;

/// The backpack as it is in the player's save, and the tools that come out of it into his hands.
class InventoryManager final : public Owner, public IInventoryManager, public ILifetime
{
public:
    /// In the city the tools that are slow to make are made at once, and wait unseen.
    Task<> Initialize() override;
    void Dispose() override {}

    const PropertyList<ModelPtr<Item>>& Items() const override { return _items; }
    const ReadOnlyProperty<int>& ItemsWeight() const override { return _itemsWeight; }
    int GetBackpackCapacity() const override;

    bool CanPickUp(const Item& item) const override;
    /// Throws std::invalid_argument for what is not to be carried, such as a pass.
    bool Add(Item& item) override;
    bool Remove(Item& item, int count) override;
    bool DropFromInventory(Item& item, Vec3 position, Quat rotation, bool sendSignal) override;
    bool DropFromInventory(Item& item, Vec3 position) { return DropFromInventory(item, position, {}, true); }

    bool SelectTool(ToolType toolType) override;
    bool SelectTool(Item& item) override;
    bool HideTool() override;

    void describe(Description& d);

private:
    void Store(Item& item);
    void CalculateItemsWeight();

    PropertyList<ModelPtr<Item>> _items; // those of Player::inventoryItems
    Property<int> _itemsWeight;

    Inject<IAudioManager> _audioManager;
    Inject<IItemManager> _itemManager;
    Inject<IPlayerResourcesManager> _playerResourcesManager;
    Inject<ISavegameManager> _savegameManager;
    InjectOptional<IStolenMoneyManager> _stolenMoneyManager;
    Inject<SignalBus> _signalBus;
    Inject<WorldConfiguration> _worldConfiguration;
};

} // namespace nightlatch
