#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IInventoryManager;
class IItemManager;
class IPlayerResourcesManager;
class IPlayerSafeManager;
class ISavegameManager;
class ISummaryManager;
class SignalBus;
struct InteractionSignal;

/// The loot that came into the backpack or the trunk during this visit, and is still there. What the player owned
/// before never counts, and each thing counts once, however often it is dropped and taken again.
class StolenItemsManager final : public Owner, public IStolenItemsManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _disposable.clear(); }

    const PropertyList<ModelPtr<Item>>& Items() const override { return _items; }
    /// Throws std::logic_error for anything but loot.
    void Add(Item& item) override;
    /// Throws std::logic_error for money.
    void Remove(Item& item) override;
    /// Takes them out of the backpack too.
    void Clear() override;
    /// What is in his hands comes home too.
    void ApplyStolen() override;

    void describe(Description& d);

private:
    void OnInteractionSignal(const InteractionSignal& signal);

    PropertyList<ModelPtr<Item>> _items;
    Subscriptions _disposable{*this};

    Inject<IInventoryManager> _inventoryManager;
    Inject<IItemManager> _itemManager;
    Inject<IPlayerResourcesManager> _playerResourcesManager;
    Inject<IPlayerSafeManager> _playerSafeManager;
    Inject<ISavegameManager> _savegameManager;
    Inject<SignalBus> _signalBus;
    Inject<ISummaryManager> _summaryManager;
};

} // namespace nightlatch
