/*
 * Shows a prompt for an item lying in a trunk and, on a tap, spawns its prefab and tries to put it
 * into the player's hands. SetModel decides which item it stands for; without one the prompt is
 * the empty one and a tap does nothing.
 */
#include "Game/Controllers/Items/TrunkItemInteractableController.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Game/Controllers/Items/ItemPrompt.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "engine/core/log.h"

namespace nightlatch {

void TrunkItemInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
}

ModelPtr<Model> TrunkItemInteractableController::GetDataModel() const
{
    return model;
}

InteractionInfo TrunkItemInteractableController::GetInteractionInfo()
{
    if (!model)
        return PromptOfNothing();
    InteractionInfo info = PromptOf(*model, *_itemManager);
    // A small item that the inventory refuses keeps its plain prompt. A large one skips that
    // question, and for it only the hands matter.
    if (!IsLarge(*model) && !_inventoryManager->CanPickUp(*model))
        return info;
    info.WithIcon(InteractionIcon::ItemPickUp);
    return AreHandsFull(*_itemManager) ? info.MakeDisabled().WithDescription(InteractionName::DropItemFirst)
                                       : info.MakeEnabled().WithDescription(InteractionName::TapToPickUp);
}

void TrunkItemInteractableController::OnInteract()
{
    // The item is captured by value, so the callback goes on with the one that was tapped even if
    // SetModel changes the member before it runs.
    if (model)
        _prefabSpawner->Spawn(
            *this, model->prefab.guid, [this, item = model](Object& object) { Take(object, item); }, &object());
}

void TrunkItemInteractableController::Take(Object& object, const ModelPtr<Item>& item)
{
    auto* const controller = object.find<IItemController>();
    if (!controller) {
        logError("Unable to spawn prefab for model: " + item->name.get());
        return object.destroy();
    }
    object.setPosition({});
    object.setRotation({});
    // The order matters: the controller gets its model first, is then known to the item manager,
    // and only then is picked up.
    controller->Bind(*item);
    _itemManager->RegisterController(*controller);
    if (controller->PickUp())
        SendInteractionSignal(item, ItemInteractionContext(ItemInteractionType::PickUp));
    else
        object.destroy(); // his hands are full
}

} // namespace nightlatch
