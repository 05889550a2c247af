/*
 * Keeps the player's backpack as a live list of items, mirrored by references in the save, with a
 * weight derived from the list. Initialize fills the list from the save; after that Store and
 * Remove change both sides whenever an entry comes or goes, so neither side may be edited alone.
 * Tools reach the hands indirectly: SelectTool and HideTool fire signals, and what is held is read
 * back from the item manager.
 */
#include "Game/Managers/Items/InventoryManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/World/NoiseEnums.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Managers/Items/OwnedItems.h"
#include "engine/core/frame.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

/// Loot stays apart: each piece has its own price.
bool CanStackItems(const Item& a, const Item& b)
{
    // DropFromInventory passes the same item twice, which asks whether it is of a stackable kind
    // at all. Store adds a test for the same base model.
    return !IsLoot(a.type.get()) && a.type.get() == b.type.get();
}

bool ShouldPreWarm(const Item& item)
{
    const ToolType tool = item.toolType.get();
    return item.type.get() == ItemType::Tool && (tool == ToolType::HackingLaptop || tool == ToolType::CowBar);
}

InteractionSignal SignalOf(const IItemController& controller, const ModelPtr<Item>& item, ItemInteractionType type)
{
    return InteractionSignal(controller.InteractableId(), InteractionType::Item, item, ItemInteractionContext(type));
}

} // namespace

void InventoryManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.mark(Order{-1});
    d.computed<&InventoryManager::Items>();
    d.runtime("ItemsWeight", {_itemsWeight});
    d.operation<&InventoryManager::Add>();
    d.operation<&InventoryManager::Remove>();
    d.computed<&InventoryManager::GetBackpackCapacity>();
    d.operation<&InventoryManager::CanPickUp, &InventoryManager::HideTool,
                method<bool(Item&, Vec3)>(&InventoryManager::DropFromInventory)>();
    d.operation<method<bool(ToolType)>(&InventoryManager::SelectTool),
                method<bool(Item&)>(&InventoryManager::SelectTool)>();
}

Task<> InventoryManager::Initialize()
{
    const ModelPtr<Player> player = _savegameManager->Player();
    DropLostReferences(player->inventoryItems);
    if (const auto car = player->Car())
        DropLostReferences(car->trunkItems);

    // Connected before the list is filled, so that filling it can already trigger the calculation.
    // It reacts to the number of entries and not to an entry's own count, which is why Add and
    // Remove calculate again themselves.
    _items.onCountChange(*this, [this](std::size_t) { CalculateItemsWeight(); });
    _items.assign(Found(player->inventoryItems));
    // Looked up before the list is cleared, since the loop below still needs the items. The list
    // is cleared in either case, but the items are lost only if the player has given up.
    const auto stolen = Found(player->stolenItems);
    player->stolenItems.clear();
    if (player->hasGivenUp.get())
        for (const ModelPtr<Item>& item : stolen)
            Remove(*item, std::max(1, item->count.get()));

    const GameStateManager* const states = GameStateManager::Instance();
    if (states && states->CurrentState() == GameState::Hideout)
        co_return;
    // Held in a local because the loop is suspended between items, and the backpack may change in
    // the meantime.
    const auto items = _items.items();
    for (const ModelPtr<Item>& item : items)
        if (ShouldPreWarm(*item)) {
            const auto hide = [](IItemController& controller) { controller.object().setActive(false); };
            _itemManager->GetOrCreateController(*this, *item, hide);
            // Waiting a frame after each request spreads the cost of making the objects.
            co_await nextFrame();
        }
}

int InventoryManager::GetBackpackCapacity() const
{
    return _savegameManager->Player()->BackpackCapacity();
}

// Tools weigh nothing here, and stacks weigh by their count: two pieces of weight 3 and a tool of
// weight 5 make 6.
void InventoryManager::CalculateItemsWeight()
{
    int weight = 0;
    for (const ModelPtr<Item>& item : _items)
        if (item->type.get() != ItemType::Tool)
            weight += item->weight.get() * item->count.get();
    _itemsWeight.set(weight);
}

// --------------------------------------------------------------------------------------------------- in and out

bool InventoryManager::CanPickUp(const Item& item) const
{
    // Exactly full is still allowed: with a capacity of 10 and 8 carried, a weight of 2 fits and 3
    // does not.
    return GetBackpackCapacity() >= _itemsWeight.get() + item.weight.get();
}

bool InventoryManager::Add(Item& item)
{
    const ModelPtr<Item> keep = &item;
    // Read before Store, because adding to the list may already recalculate the weight through the
    // subscription.
    const int before = _itemsWeight.get();
    // Only PickableTiny is held against the capacity. Tools and large pieces enter below that
    // test, and money never gets into the list.
    switch (item.type.get()) {
    case ItemType::PickableTiny:
        if (!CanPickUp(item))
            return false;
        [[fallthrough]];
    case ItemType::Tool:
    case ItemType::PickableLarge:
        if (_items.contains(keep)) // twice would make two of one
            return false;
        Store(item);
        break;
    case ItemType::Money:
        if (_stolenMoneyManager)
            _stolenMoneyManager->Add(item);
        else
            _playerResourcesManager->AddPlayerMoney(item.price.get(), "", "");
        break;
    default:
        throw std::invalid_argument("an item of type " + textOf(item.type.get()) +
                                    " does not belong into the backpack");
    }
    CalculateItemsWeight();
    // Plays only on the step that fills the backpack exactly: going from 8 to 10 of 10 sounds,
    // going from 10 to 12 does not. A tool added to a full backpack is silent too, as the weight
    // has not grown.
    if (_itemsWeight.get() > before && _itemsWeight.get() == GetBackpackCapacity())
        _audioManager->PlayOneShot(AudioChannel::SFX, _worldConfiguration->BackpackJustGotFullSFX.Model());
    return true;
}

// Merges the item into an entry of the same kind if there is one. The list then holds the older
// entry and not this item, so a later search for this item fails. A count of 0 is taken as one
// piece: 2 in the stack and 0 coming in make 3.
void InventoryManager::Store(Item& item)
{
    for (const ModelPtr<Item>& entry : _items)
        if (CanStackItems(item, *entry) && entry->IsSameBaseModel(item)) {
            entry->count.set(entry->count.get() + std::max(1, item.count.get()));
            if (!item.isTemporal)
                DB::Dynamic().MakeTemporal(item); // it is part of the other now
            return;
        }
    if (item.count.get() == 0)
        item.count.set(1);
    // A temporal item is saved to the dynamic database before the player's save takes a reference
    // to it.
    if (item.isTemporal)
        DB::Dynamic().SaveTemporal(item);
    _savegameManager->Player()->inventoryItems.add(ModelReference<Item>(item));
    _items.add(&item);
}

bool InventoryManager::Remove(Item& item, int count)
{
    const ModelPtr<Item> keep = &item;
    if (!_items.contains(keep))
        return false;
    // Taking 2 from 5 leaves an entry of 3. Taking 3 from 1 gives -2, and the entry goes just as
    // it would at 0.
    item.count.set(item.count.get() - count);
    if (item.count.get() <= 0) {
        RemoveReference(_savegameManager->Player()->inventoryItems, item);
        if (!item.isTemporal)
            DB::Dynamic().MakeTemporal(item);
        _items.remove(keep);
    }
    CalculateItemsWeight();
    return true;
}

bool InventoryManager::DropFromInventory(Item& item, Vec3 position, Quat rotation, bool sendSignal)
{
    ModelPtr<Item> dropped = &item;
    if (!Remove(item, 1))
        return false;
    // What is dropped needs an item of its own when it is stackable or when the rest stays in the
    // backpack. From a stack of 3, the entry keeps 2 and a new temporal item with a count of 1
    // goes to the ground.
    if (CanStackItems(item, item) || _items.contains(dropped)) {
        dropped = ModelExtensions::InstantiateTemporal(item, true);
        dropped->count.set(1);
        dropped->CopyRuntimeFrom(item);
    } else {
        item.genericProcessed.set(true);
    }
    // The callback captures by value because it may run after this method has returned. True
    // therefore says that the piece has left the backpack, not that its object is already there.
    _itemManager->GetOrCreateController(*this, *dropped, [=, this](IItemController& controller) {
        controller.object().setPosition(position);
        controller.object().setRotation(rotation);
        controller.AnimateDrop();
        if (sendSignal)
            _signalBus->Fire(SignalOf(controller, dropped, ItemInteractionType::DropFromInventory));
    });
    return true;
}

// ------------------------------------------------------------------------------------------------- in the hands

bool InventoryManager::SelectTool(ToolType toolType)
{
    if (toolType == ToolType::None)
        return HideTool();
    // The first match in list order is taken if several tools share the type.
    for (const ModelPtr<Item>& item : _items)
        if (item->type.get() == ItemType::Tool && item->toolType.get() == toolType)
            return SelectTool(*ModelPtr(item));
    return false;
}

bool InventoryManager::SelectTool(Item& item)
{
    const ModelPtr<Item> tool = &item;
    if (!_items.contains(tool))
        return false;
    // Something in the hands that is not a tool blocks the change, and so does the very tool that
    // was asked for.
    if (const Ref<IItemController> held = _itemManager->CurrentlyInUse().get()) {
        const ModelPtr<Item> heldItem = held->Model();
        if (!Is(heldItem->toolType.get()) || heldItem == tool)
            return false;
        // The old tool's signal has to go out before the new one's, since the item manager answers
        // HideTool by emptying the hands, whatever they hold.
        HideTool();
    }
    _itemManager->GetOrCreateController(*this, item, [=, this](IItemController& controller) {
        if (_items.contains(tool)) // it may have been dropped or used up meanwhile
            _signalBus->Fire(SignalOf(controller, tool, ItemInteractionType::SelectTool));
    });
    return true;
}

bool InventoryManager::HideTool()
{
    const Ref<IItemController> held = _itemManager->CurrentlyInUse().get();
    if (!held || !Is(held->Model()->toolType.get()))
        return false;
    _signalBus->Fire(SignalOf(*held, held->Model(), ItemInteractionType::HideTool));
    return true;
}

} // namespace nightlatch
