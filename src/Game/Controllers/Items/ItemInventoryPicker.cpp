/*
 * Handles the button that puts the tool away and the choice of an item in a window, both only
 * while registered in walkingStates. Whoever opens the window sets isSelectingItem first; the next
 * WindowItemSelectedSignal uses that up.
 */
#include "Game/Controllers/Items/ItemInventoryPicker.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/States/Binding.h"
#include "Data/Items/Item.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Player/IPickupController.h"
#include "engine/input/actions.h"

namespace nightlatch {

void ItemInventoryPicker::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates, AutoBindingMode::InterfacesAndSelf));
    d.runtime(NAMED(isSelectingItem));
    d.on<&ItemInventoryPicker::OnSignal>();
}

Task<> ItemInventoryPicker::Initialize()
{
    if (InputPlayer* const player = _input->player())
        player->onPressed(InputConsts::Action::Default::HideTool, _subscriptions, [this] {
            if (Global().PlayerState.get() == PlayerState::Normal) // not the laptop that he hacks with
                _inventoryManager->HideTool();
        });
    return doneTask();
}

void ItemInventoryPicker::OnSignal(const WindowItemSelectedSignal& signal)
{
    // The flag is reset by any such signal, even one without an item, so a cancelled choice can't
    // make a later one take something out.
    if (!std::exchange(isSelectingItem, false) || !signal.item)
        return;
    Item& item = *ModelPtr(signal.item);
    const ItemType type = item.type.get();
    Vec3 position;
    Quat rotation;
    // Other types are ignored. Loot stays in the backpack if no drop place is found, as position
    // and rotation are of use only when the fetch returns true.
    if (type == ItemType::Tool)
        _inventoryManager->SelectTool(item);
    else if (type == ItemType::PickableTiny && _pickupController &&
             _pickupController->FetchDropPositionAndRotation(position, rotation))
        _inventoryManager->DropFromInventory(item, position, rotation);
}

} // namespace nightlatch
