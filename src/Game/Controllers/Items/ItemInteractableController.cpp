/*
 * Decides what a tap on an item does and which prompt announces it. GetInteractionInfo and
 * OnInteract both read the state of the item afresh from its IItemController and test it in a
 * fixed order, because trash, a missing item or a pending swap matters before the tool in hand
 * does. OnInteract then hands over to one private method, which asks the inventory first, changes
 * the item's state only after that succeeded, and reports through Send. Dropping comes from a
 * button instead of a tap, and undoes what Take did to the hands.
 */
#include "Game/Controllers/Items/ItemInteractableController.h"

#include "Architecture/Input/IInput.h"
#include "Architecture/Input/InputConsts.h"
#include "Architecture/Signal/SignalBus.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Signals/ItemSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/NoiseEnums.h"
#include "Game/Controllers/Items/ItemPrompt.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "engine/input/actions.h"
#include "engine/scene/object.h"

namespace nightlatch {

void ItemInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(onBreak));
    d.runtime(NAMED(overrideForceBreak, overrideForcePick));
    d.computed<&ItemInteractableController::ForceBreak>();
    d.computed<&ItemInteractableController::ForcePickUp>();
}

void ItemInteractableController::onCreated()
{
    InteractableController::onCreated();
    // May stay empty if no IItemController is found. Item() is then null, so the prompt becomes
    // PromptOfNothing and OnInteract returns at once. PutBack, ReplaceWithFake, Take and Break
    // rely on this and use _itemController unchecked.
    _itemController = find<IItemController>();
}

void ItemInteractableController::onEnabled()
{
    // The subscription lives in _dropButton, which onDisabled clears, so a disabled item no longer
    // answers the button. Without an input player the item simply has no drop button.
    if (InputPlayer* const player = _input->player())
        player->onPressed(InputConsts::Action::Default::Drop, _dropButton, [this] { Drop(); });
}

ModelPtr<Item> ItemInteractableController::Item() const
{
    return _itemController ? _itemController->Model() : nullptr;
}

ModelPtr<Model> ItemInteractableController::GetDataModel() const
{
    return Item();
}

// CanPickupTiny is false while the item is on its way into the backpack. The other half compares
// controllers, so only this very item counts as held, not another of the same name.
bool ItemInteractableController::IsTaken() const
{
    return _itemController &&
           (!_itemController->CanPickupTiny() || _itemManager->CurrentlyInUse().get() == _itemController);
}

// Something large goes into the hands, so the backpack is never asked about it.
bool ItemInteractableController::CanTake(const nightlatch::Item& item) const
{
    return IsLarge(item) || _inventoryManager->CanPickUp(item);
}

// -------------------------------------------------------------------------------------------------------------- prompt

InteractionInfo ItemInteractableController::GetInteractionInfo()
{
    const ModelPtr<nightlatch::Item> item = Item();
    if (!item)
        return PromptOfNothing();
    // The empty info keeps an item that is already in hand or in flight from showing a prompt of
    // its own.
    if (IsTaken())
        return {};
    InteractionInfo info = PromptOf(*item, *_itemManager);
    // For states in which nothing more can be done. It keeps the caption from PromptOf and only
    // disables the prompt and says why.
    const auto settled = [&](const char* text) { info.MakeDisabled().WithDescription(text); };
    if (item->isTrash.get())
        settled("Interaction.destroyed");
    else if (item->missingState.get() == ItemMissingState::Placed)
        settled("Interaction.placed");
    else if (item->replaceState.get() == ItemReplaceState::PlacedAsFake)
        settled("Interaction.replaced");
    else if (IsForCrowbar(*item, *_itemManager))
        DescribeSmashing(*item, info);
    else
        DescribeTaking(*item, info);
    return info;
}

// The first case that fits gives the text, so a wish of a mission is told before a full backpack
// is. A full backpack takes away the icon but leaves the prompt enabled, while full hands disable
// it. The latter holds for small items too, since AreHandsFull asks only about what is held.
void ItemInteractableController::DescribeTaking(const nightlatch::Item& item, InteractionInfo& info) const
{
    info.MakeEnabled().WithIcon(InteractionIcon::ItemPickUp);
    if (item.missingState.get() == ItemMissingState::Missing)
        info.WithDescription("Interaction.place_item");
    else if (item.replaceState.get() == ItemReplaceState::NeedReplace)
        info.WithDescription("Interaction.replace_with_fake");
    else if (overrideForceBreak)
        info.WithDescription("Interaction.override_force_destroy");
    else if (item.interactionLimit.get() == ItemInteractionLimit::OnlyBreak)
        info.WithDescription("Interaction.override_force_nopick");
    else if (!CanTake(item))
        info.WithIcon(InteractionIcon::None).WithDescription("Interaction.backpack_is_full");
    else if (AreHandsFull(*_itemManager))
        info.MakeDisabled().WithDescription(InteractionName::DropItemFirst);
    else
        info.WithDescription(InteractionName::TapToPickUp);
}

// Starts disabled, and a single case enables it: the item is not missing, is not limited to being
// picked up, has no replacement pending, and overrideForcePick is off. The other cases differ only
// in the reason they give.
void ItemInteractableController::DescribeSmashing(const nightlatch::Item& item, InteractionInfo& info) const
{
    info.MakeDisabled();
    if (overrideForcePick)
        info.WithDescription("Interaction.override_force_pick");
    else if (item.missingState.get() == ItemMissingState::Missing)
        info.WithDescription("Interaction.override_force_missing");
    else if (item.interactionLimit.get() != ItemInteractionLimit::OnlyPickUp &&
             item.replaceState.get() == ItemReplaceState::Default)
        info.MakeEnabled().WithIcon(InteractionIcon::DestroyItem).WithDescription(InteractionName::TapToDestroyItem);
    else
        info.WithIcon(InteractionIcon::DestroyItem).WithDescription("Interaction.override_force_nobreak");
}

// ----------------------------------------------------------------------------------------------------------------- use

void ItemInteractableController::OnInteract()
{
    const ModelPtr<nightlatch::Item> item = Item();
    if (!item || item->isTrash.get())
        return;
    // Both of these come before the crowbar is looked at, so an item that waits to be put back or
    // swapped is not smashed by the tap.
    if (item->missingState.get() == ItemMissingState::Missing)
        return PutBack(*item);
    if (item->replaceState.get() == ItemReplaceState::NeedReplace)
        return ReplaceWithFake(*item);
    if (IsForCrowbar(*item, *_itemManager))
        return overrideForcePick ? Refuse("Toasts.item_should_be_picked_not_destroyed") : Break(*item);
    // The crowbar is not in use here, or the item is money. A tap that succeeds in selecting the
    // crowbar does nothing else; for anything but money the next tap then passes IsForCrowbar
    // above. The toast appears only if no crowbar could be selected.
    if (overrideForceBreak || item->interactionLimit.get() == ItemInteractionLimit::OnlyBreak) {
        if (!_inventoryManager->SelectTool(ToolType::CowBar))
            Refuse("Toasts.item_should_be_destroyed_not_picked");
        return;
    }
    if (CanTake(*item))
        Take(*item);
    else
        RefuseForFullBackpack();
}

// Looks for an item of the same name in the backpack, preferring one whose spawnpoint is this
// place. With his own lamp first and the lamp given for this place second, the first is chosen and
// then replaced by the second. With only his own lamp, that one is used up.
void ItemInteractableController::PutBack(nightlatch::Item& item)
{
    ModelPtr<nightlatch::Item> brought;
    for (const ModelPtr<nightlatch::Item>& each : _inventoryManager->Items()) {
        const bool isGiven = each->SpawnpointInfo.Id() == item.SpawnpointInfo.Id(); // for this place: before his own
        if (each->name.get() == item.name.get() && (!brought || isGiven))
            brought = each;
    }
    if (!brought)
        return Refuse("Toasts.no_required_items");
    // One piece is removed before anything is shown, so if this fails the place stays Missing and
    // can be tried again.
    if (!_inventoryManager->Remove(*brought, 1))
        return;
    _itemController->AnimateDrop();
    item.missingState.set(ItemMissingState::Placed);
    Send(ItemInteractionType::Place, brought);
}

// Swaps the real item for the first fake of the same name in the backpack. The fake takes over the
// position and rotation of the original.
void ItemInteractableController::ReplaceWithFake(nightlatch::Item& item)
{
    ModelPtr<nightlatch::Item> fake;
    for (const ModelPtr<nightlatch::Item>& each : _inventoryManager->Items())
        if (!fake && each->isFake.get() && each->name.get() == item.name.get())
            fake = each;
    if (!fake)
        return Refuse("Toasts.no_fake_replacement");
    // The weight after the swap, as the fake leaves when the original comes in. With 10 carried, a
    // fake of 3, an original of 6 and a capacity of 12, it is 10 - 3 + 6 = 13, and the swap is
    // refused before anything has moved.
    const int weight = _inventoryManager->ItemsWeight().get() - fake->weight.get() + item.weight.get();
    if (!IsLarge(item) && weight > _inventoryManager->GetBackpackCapacity())
        return RefuseForFullBackpack();
    // The fake goes out before the original comes in, so its weight is free by then. If it can't
    // be dropped, neither item has changed its state.
    if (!_inventoryManager->DropFromInventory(*fake, object().position(), object().rotation(), false))
        return;
    _inventoryManager->Add(item);
    _itemController->PickUpTiny();
    // The original is an ordinary item again, while the fake is marked as PlacedAsFake, which
    // makes its prompt a disabled one.
    item.replaceState.set(ItemReplaceState::Default);
    fake->replaceState.set(ItemReplaceState::PlacedAsFake);
    Send(ItemInteractionType::Replace, fake);
}

void ItemInteractableController::Take(nightlatch::Item& item)
{
    switch (item.type.get()) {
    case ItemType::Tool:
    case ItemType::PickableTiny:
    case ItemType::Money:
        // The order matters: while the item still flies, Add is not reached, so a second tap can't
        // add it twice.
        if (!_itemController->CanPickupTiny() || !_inventoryManager->Add(item))
            return;
        signalBus->Fire(ItemPickupSignal(&item));
        _itemController->PickUpTiny();
        return Send(ItemInteractionType::PickUpToInventory);
    case ItemType::PickableLarge:
        _inventoryManager->HideTool();
        if (!_itemController->PickUp())
            return;
        // Only after PickUp has succeeded, since Drop is what shows the hands again.
        if (_firstPersonHandsController)
            _firstPersonHandsController->Hide();
        return Send(ItemInteractionType::PickUp);
    default:
        return;
    }
}

void ItemInteractableController::Break(nightlatch::Item& item)
{
    _itemController->DestroyBlip();
    onBreak.invoke();
    _itemManager->MakeTrash(item);
    StopFromCurrentInteraction(); // what is left of it has its own prompt
    Send(ItemInteractionType::Destroy);
}

// Each enabled item listens to the same button, so the result of _itemController->Drop() decides
// whether this one goes on. Where it is false, the hands are left alone and no signal is sent.
void ItemInteractableController::Drop()
{
    const bool hasRoom = Global().PlayerState.get() == PlayerState::Normal; // not in a wardrobe
    if (!hasRoom || !_itemController || !_itemController->Drop())
        return;
    if (_firstPersonHandsController)
        _firstPersonHandsController->Show();
    Send(ItemInteractionType::Drop);
}

void ItemInteractableController::Send(ItemInteractionType type, const ModelPtr<nightlatch::Item>& related)
{
    SendInteractionSignal(ItemInteractionContext(type, {}, related));
}

void ItemInteractableController::Refuse(const char* text)
{
    _toastsManager->Error(LocalizedThing(text));
}

// Uses the same text as the prompt in DescribeTaking. The sound is left out where there is no
// audio manager, but the toast is shown regardless.
void ItemInteractableController::RefuseForFullBackpack()
{
    Refuse("Interaction.backpack_is_full");
    if (audioManager)
        audioManager->PlayOneShot(AudioChannel::SFX, worldConfiguration->BackpackIsFullSFX.Model());
}

} // namespace nightlatch
