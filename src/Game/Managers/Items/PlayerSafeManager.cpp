/*
 * Keeps the locker in two lists that must agree: safeItems in the save and _items, which others
 * watch. Initialize fills the second from the first, Keep adds to both, and Remove takes from
 * both. Interaction signals don't touch the locker. They only note items in leftAtHome, and the
 * next Initialize moves those into the locker through TidyUp.
 */
#include "Game/Managers/Items/PlayerSafeManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Variables/Global.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Managers/Items/OwnedItems.h"
#include "engine/scene/object.h"

namespace nightlatch {

void PlayerSafeManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.operation<&PlayerSafeManager::Add>();
    d.operation<&PlayerSafeManager::Remove>();
    d.computed<&PlayerSafeManager::Items>();
    d.operation<method<bool(Item&, Vec3)>(&PlayerSafeManager::GetFromSafe)>();
    d.on<&PlayerSafeManager::OnInteractionSignal>();
}

Task<> PlayerSafeManager::Initialize()
{
    const auto& stored = _savegameManager->Player()->safeItems;
    // Lost references go first, so that the copy in _items starts without them.
    DropLostReferences(stored);
    _items.assign(stored.items());
    TidyUp();
    return doneTask();
}

/// What he holds or has put down at home stays his: in the next scene it is in the locker. So does what he holds
/// elsewhere if it was in his trunk; the rest is loot.
void PlayerSafeManager::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const hand = signal.Context.as<ItemInteractionContext>();
    const auto* const trunk = signal.Context.as<CarTrunkInteractionContext>();
    const bool isPutDown =
        hand && (hand->Type == ItemInteractionType::Drop || hand->Type == ItemInteractionType::DropFromInventory ||
                 hand->Type == ItemInteractionType::ThrowThrough);
    const bool isOut = isPutDown || (hand && hand->Type == ItemInteractionType::PickUp);
    // Other hand interactions, such as Replace, leave this null unless there is a trunk context,
    // and the signal is ignored.
    const ModelPtr<Item> item = isOut ? signal.Data.as<Item>() : trunk ? trunk->Item : nullptr;
    const ModelPtr<Player> player = _savegameManager->Player();
    if (!item || player->Owns(*item))
        return;
    const ModelReference<Item> reference(*item);
    const bool isAtHome = Global().CurrentGameState.get() == GameState::Hideout;
    // Away from home, an item gets on the list only through the trunk. Once listed it stays so,
    // which lets a later drop or pickup in the city reach the lines below.
    if (!player->leftAtHome.contains(reference)) {
        if (!isAtHome && !trunk)
            return;
        player->leftAtHome.add(reference);
    }
    // Dropping a listed item in the city makes it temporal, and TidyUp passes over temporal items.
    // Picking it up again saves it, so it reaches the locker after all.
    const bool isLost = isPutDown && !isAtHome; // until he takes it again
    if (isLost && !item->isTemporal)
        DB::Dynamic().MakeTemporal(*item);
    else if (!isLost && item->isTemporal)
        DB::Dynamic().SaveTemporal(*item);
}

void PlayerSafeManager::TidyUp()
{
    const ModelPtr<Player> player = _savegameManager->Player();
    // Collected before the list is cleared, as the loop still needs the items.
    const auto left = Found(player->leftAtHome);
    player->leftAtHome.clear();
    for (const ModelPtr<Item>& item : left)
        if (!item->isTemporal && !player->Owns(*item)) // else he has taken it away since
            Keep(*item);
}

// Only large items can be put in by hand. TidyUp calls Keep directly, so what was left at home
// gets in whatever its type.
bool PlayerSafeManager::Add(Item& item)
{
    return item.type.get() == ItemType::PickableLarge && Keep(item);
}

bool PlayerSafeManager::Keep(Item& item)
{
    const ModelReference<Item> reference(item);
    if (_items.contains(reference))
        return false;
    // A temporal item is saved before the saved list refers to it.
    if (item.isTemporal)
        DB::Dynamic().SaveTemporal(item);
    _savegameManager->Player()->safeItems.add(reference);
    _items.add(reference);
    return true;
}

bool PlayerSafeManager::Remove(Item& item)
{
    // Held to the end, since the item is still used after the saved list has let it go.
    const ModelPtr<Item> keep = &item;
    if (!RemoveReference(_savegameManager->Player()->safeItems, item))
        return false;
    if (!item.isTemporal)
        DB::Dynamic().MakeTemporal(item);
    RemoveReference(_items, item);
    return true;
}

bool PlayerSafeManager::GetFromSafe(Item& item, Vec3 position, Quat rotation)
{
    const ModelPtr<Item> taken = &item;
    // The hands are checked first: Remove must not run if the item can't be taken, or it would
    // leave the locker for nothing.
    if (_itemManager->CurrentlyInUse().get() || !Remove(item)) // his hands are full
        return false;
    // The item is placed before it is picked up. The signal also reaches OnInteractionSignal
    // above: at home, an item that the player doesn't own otherwise is listed in leftAtHome and
    // saved again, as Remove has made it temporal.
    _itemManager->GetOrCreateController(*this, item, [=, this](IItemController& controller) {
        controller.object().setPosition(position);
        controller.object().setRotation(rotation);
        controller.PickUp();
        _signalBus->Fire(InteractionSignal(controller.InteractableId(), InteractionType::Item, taken,
                                           ItemInteractionContext(ItemInteractionType::PickUp)));
    });
    return true;
}

} // namespace nightlatch
