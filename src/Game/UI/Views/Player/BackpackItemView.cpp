/*
 * Moves one owned item between its place and the player when its card is tapped, and fills the
 * cards. Dropping asks the pickup controller for a spot and then the inventory to let go. Taking
 * splits by type: a PickableLarge item gets a controller and goes into the hands, others go
 * straight into the backpack. Either way the trade gives up the item by TakeOut, and a popup above
 * the card closes.
 */
#include "Game/UI/Views/Player/BackpackItemView.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "Game/Interfaces/Player/IPickupController.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/UI/Views/Cards/ItemDisplayView.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "engine/core/runtime.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

void OwnedItemView::describe(Description& d)
{
    View::describe(d);
    d.operation<&OwnedItemView::OnDrop>();
    d.operation<&OwnedItemView::OnTake>();
}

// Without a mission manager no item counts as one for a mission. Both callers check the model
// first, since it is dereferenced here.
bool OwnedItemView::IsForMission() const
{
    return _missionManager && _missionManager->GetAssociatedMissionObjective(*Model());
}

void OwnedItemView::OnDrop()
{
    Vec3 position;
    Quat rotation;
    if (!Model())
        return;
    if (IsForMission())
        return _toastsManager->Error(LocalizedThing("Toasts.dont_drop_mission_item"));
    // The order matters: the first call fills position and rotation before the inventory uses
    // them, and the tap is finished only when the drop has succeeded.
    if (_pickupController && _pickupController->FetchDropPositionAndRotation(position, rotation) &&
        _inventoryManager->DropFromInventory(*Model(), position, rotation))
        the<Pointers>().finishTap(object());
}

void OwnedItemView::OnTake()
{
    if (!Model())
        return;
    if (Model()->type.get() != ItemType::PickableLarge)
        return TakeIntoBackpack(*Model());
    if (!_pickupController || _pickupController->PickedObject())
        return _toastsManager->Error(LocalizedThing("Toasts.item_already_in_hands"));
    if (IsForMission())
        return _toastsManager->Error(LocalizedThing("Toasts.dont_drop_mission_item"));
    // The rest goes on in a callback, so Take checks again who owns the item.
    _itemManager->GetOrCreateController(*this, *Model(), [this](IItemController& controller) { Take(controller); });
}

void OwnedItemView::TakeIntoBackpack(Item& item)
{
    if (item.type.get() == ItemType::PickableTiny && !_inventoryManager->CanPickUp(item))
        return _toastsManager->Error(LocalizedThing("Interaction.backpack_is_full"));
    // Taken out first and added second: if the trade refuses, nothing is added, so the item can't
    // end up in two places.
    if (!_trade->TakeOut(item))
        return;
    _inventoryManager->Add(item);
    if (auto* const popup = object().findAbove<XPopup>())
        popup->Hide();
}

/// It leaves its place only once it is in his hands. A second tap may have been faster.
void OwnedItemView::Take(IItemController& controller)
{
    const ModelPtr<Item> item = controller.Model();
    const ModelPtr<Player> player = _savegameManager->Player();
    if (!player->Owns(*item) || _inventoryManager->Items().contains(item))
        return;
    _inventoryManager->HideTool();
    Pose place; // it comes from where he looks: the trunk, the locker
    if (_pickupController->FetchDropPositionAndRotation(place.position, place.rotation))
        controller.object().setLocalPose(place);
    // TakeOut comes after this, so when the hands refuse, the item still has its place and only
    // the object made for it is destroyed.
    if (!controller.PickUp()) {
        controller.object().destroy();
        return _toastsManager->Error(LocalizedThing("Toasts.item_already_in_hands"));
    }
    _trade->TakeOut(*item);
    if (_firstPersonHandsController)
        _firstPersonHandsController->Hide();
    if (auto* const popup = object().findAbove<XPopup>())
        popup->Hide();
    _signalBus->Fire(InteractionSignal({}, InteractionType::CarTrunk, player->Car(),
                                       CarTrunkInteractionContext(CarTrunkInteractionType::ItemTake, item)));
}

// --------------------------------------------------------------------------------------------------------------- cards

void BackpackItemViewNew::describe(Description& d)
{
    OwnedItemView::describe(d);
    d.authored(NAMED(itemDisplayView, button));
    d.runtime(NAMED(IsEmpty, ShouldShowCount, ShouldShowWeight));
    d.computed<&BackpackItemViewNew::ItemWeight>();
}

void BackpackItemViewNew::Bind(const ModelPtr<Item>& item)
{
    if (!item)
        return;
    View::Bind(item);
    IsEmpty.set(false);
    // A count of 1 is not shown, and neither is that of money, whatever the amount.
    ShouldShowCount.set(item->count.get() > 1 && item->type.get() != ItemType::Money);
    ShouldShowWeight.set(item->weight.get() > 0);
    // A card used before may have had its button hidden, so each new item switches it on again.
    button->object().setActive(true);
    itemDisplayView->Bind(item);
}

void BackpackItemViewNew::SetEmpty()
{
    IsEmpty.set(true);
    HideButton();              // it would shine through while the window fades
    View::Bind(nullptr, true); // so that its Binders look, also the first time
}

void BackpackItemViewNew::HideButton()
{
    button->object().setActive(false);
}

void BackpackItemView::describe(Description& d)
{
    OwnedItemView::describe(d);
    d.computed<&BackpackItemView::ItemName>();
    d.computed<&BackpackItemView::ItemCount>();
}

std::string BackpackItemView::ItemName() const
{
    const ModelPtr<Item> item = Model();
    if (!item)
        return "EXCEPTION";
    const int count = item->count.get();
    const std::string name = LocalizedThing(item->displayName).SetParam("count", count);
    // A count of 3 puts "3x " before the name, a count of 1 leaves the name alone.
    return count > 1 ? std::to_string(count) + "x " + name : name;
}

} // namespace nightlatch
