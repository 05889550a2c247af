#include "Game/Managers/Items/PlayerSafeManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Database/DB.h"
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
}

Task<> PlayerSafeManager::Initialize()
{
    const auto& stored = _savegameManager->Player()->safeItems;
    DropLostReferences(stored);
    _items.assign(stored.items());
    return doneTask();
}

bool PlayerSafeManager::Add(Item& item)
{
    const ModelReference<Item> reference(item);
    if (item.type.get() != ItemType::PickableLarge || _items.contains(reference))
        return false;
    if (item.isTemporal)
        DB::Dynamic().SaveTemporal(item);
    _savegameManager->Player()->safeItems.add(reference);
    _items.add(reference);
    return true;
}

bool PlayerSafeManager::Remove(Item& item)
{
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
    if (_itemManager->CurrentlyInUse().get() || !Remove(item)) // his hands are full
        return false;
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
