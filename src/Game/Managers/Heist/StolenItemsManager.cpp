/*
 * Keeps the list of loot in step with the backpack and the car trunk, and pays it out as
 * experience and counters. Small things come in through the inventory's events, large ones through
 * trunk signals, and both end in Add and Remove. The flag wasInteractedWith marks what is already
 * counted or was owned before.
 */
#include "Game/Managers/Heist/StolenItemsManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Data/Items/Item.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Items/IPlayerSafeManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"

namespace nightlatch {

void StolenItemsManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.computed<&StolenItemsManager::Items>();
    d.on<&StolenItemsManager::OnInteractionSignal>();
    d.operation<&StolenItemsManager::Add, &StolenItemsManager::Remove, &StolenItemsManager::Clear,
                &StolenItemsManager::ApplyStolen>();
}

Task<> StolenItemsManager::Initialize()
{
    // Must come before anything can be added: Add passes over flagged items, so the player's own
    // things never become loot.
    for (const ModelPtr<Item>& item : _savegameManager->Player()->AllItems())
        item->wasInteractedWith.set(true);
    _inventoryManager->Items().onAdd(_disposable, [this](std::size_t, const ModelPtr<Item>& item) {
        // Other types in the backpack are left out here, as Add throws for what is not loot.
        if (item->type.get() == ItemType::PickableTiny)
            Add(*item);
    });
    _inventoryManager->Items().onRemove(_disposable,
                                        [this](std::size_t, const ModelPtr<Item>& item) { Remove(*item); });
    _items.onCountChange(_disposable, [this](std::size_t) {
        // The saved player gets a fresh copy of the whole list whenever its length changes.
        _savegameManager->Player()->stolenItems.assign({_items.begin(), _items.end()});
    });
    return doneTask();
}

void StolenItemsManager::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const trunk = signal.Context.as<CarTrunkInteractionContext>();
    if (trunk && trunk->Item)
        trunk->Type == CarTrunkInteractionType::ItemPut ? Add(*trunk->Item) : Remove(*trunk->Item);
}

void StolenItemsManager::Add(Item& item)
{
    if (!IsLoot(item.type.get()))
        throw std::logic_error("Provided item isn't pickable tiny or large. Is that supposed to happen?");
    if (item.wasInteractedWith.get())
        return;
    item.wasInteractedWith.set(true);
    _items.add(&item);
}

void StolenItemsManager::Remove(Item& item)
{
    if (item.type.get() == ItemType::Money)
        throw std::logic_error("Provided item isn't pickable tiny, large or tool. Is that supposed to happen?");
    // Only an item that was listed loses its flag. One that the player owned before keeps it, and
    // so is not counted when he drops it and takes it again.
    if (_items.remove(&item))
        item.wasInteractedWith.set(false); // it is loot again
}

void StolenItemsManager::Clear()
{
    // A copy, because taking an item out of the inventory calls Remove through onRemove, which
    // shortens _items during the loop.
    const auto stolen = _items.items();
    for (const ModelPtr<Item>& item : stolen)
        _inventoryManager->Remove(*item, std::max(1, item->count.get()));
    // Takes out what the inventory's event did not, such as things that lie in the trunk.
    _items.clear();
}

void StolenItemsManager::ApplyStolen()
{
    const Ref<IItemController> held = _itemManager->CurrentlyInUse().get();
    if (const ModelPtr<Item> item = held ? held->Model() : nullptr;
        item && item->type.get() == ItemType::PickableLarge) {
        _playerSafeManager->Keep(*item);
        // It counts as if he had got it into his car, for his job too.
        _signalBus->Fire(InteractionSignal({}, InteractionType::CarTrunk, nullptr,
                                           CarTrunkInteractionContext(CarTrunkInteractionType::ItemPut, item)));
    }
    int experience = 0;
    for (const ModelPtr<Item>& item : _items) {
        experience += item->experience.get();
        _signalBus->Fire(
            CounterSignal(CounterType::StealingValueHeist, item->price.get(), GenericContext(-1, -1, item)));
    }
    _playerResourcesManager->AddPlayerExperience(experience, AnalyticsEnums::ResourceOriginDefault, "StolenItems");
    _summaryManager->Fill(*this);
    _items.clear();
}

} // namespace nightlatch
