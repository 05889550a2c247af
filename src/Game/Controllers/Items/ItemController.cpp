/*
 * Carries an item's object through its life in the scene: known to the item manager, bound to its
 * model, held in both hands or taken into the backpack, and dropped. Bind lets the model drive the
 * outline and the missing look. The collider is switched off while the item is held or animated,
 * and on again once it is dropped. PickUp can be undone by Drop, whereas PickUpTiny ends with the
 * object destroyed.
 */
#include "Game/Controllers/Items/ItemController.h"

#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/World/AudioModel.h"
#include "Data/World/NoiseEnums.h"
#include "Game/Controllers/Interactions/InteractableController.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Player/IPickupController.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/core/log.h"
#include "engine/physics/collider.h"
#include "engine/render/mesh_renderer.h"

namespace nightlatch {

void ItemController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(holdingAnchor));
    d.computed<&ItemController::Model>();
    d.computed<&ItemController::SpawnpointId>();
    d.computed<&ItemController::InteractableId>();
    d.computed<&ItemController::CanPickupTiny>();
    d.operation<&ItemController::Bind, &ItemController::PickUp, &ItemController::Drop, &ItemController::PickUpTiny,
                &ItemController::AnimateDrop>();
    d.operation<&ItemController::SetHighlight>();
    d.operation<&ItemController::SetMinimapBlip>();
}

void ItemController::onCreated()
{
    itemCollider = object().findBelow<Collider>();
    // Without a collider the item goes on working, as EnableCollider then does nothing.
    if (!itemCollider)
        return logError("No collider detected for Item Controller", object().name);
    itemCollider->setTrigger(true);
}

void ItemController::onStarted()
{
    // PickUpTiny may come before the start; registering then would bring back an object that is
    // about to vanish.
    if (!_isPickingUpTiny)
        itemManager->RegisterController(*this);
}

void ItemController::onDestroyed()
{
    // Comes a second time for an item that PickUpTiny took, so the manager has to accept a repeat.
    itemManager->UnregisterController(*this);
}

// ------------------------------------------------------------------------------------------------------------ its item

StringName ItemController::SpawnpointId() const
{
    return model ? model->SpawnpointId : StringName();
}

StringName ItemController::InteractableId() const
{
    const auto* const interactable = object().find<IInteractable>();
    return interactable ? interactable->Id() : StringName();
}

void ItemController::Bind(Item& item, const ModelPtr<ItemSpawnInfo>& info)
{
    // Ends the subscriptions to an earlier item, which would otherwise go on changing this object.
    _disposables.clear();
    model = &item;
    spawnInfo = info;
    item.missingState.observe(_disposables, [this](ItemMissingState state) {
        // Unset leaves the materials alone; Missing covers them and any other state uncovers them.
        if (state != ItemMissingState::Unset)
            SetMissing(state == ItemMissingState::Missing);
    });
    item.showOutline.observe(_disposables, [this](bool isShown) { SetHighlight(isShown); });
}

void ItemController::SetHighlight(bool highlighted)
{
    if (auto* const selection = object().findBelow<ISelectionProvider>())
        selection->SetHighlight(highlighted);
}

void ItemController::SetMinimapBlip(bool isShown)
{
    auto* const interactable = object().find<InteractableController>();
    if (!interactable)
        return;
    if (isShown)
        interactable->CreateMinimapBlip();
    else
        interactable->DestroyBlip();
}

void ItemController::SetMissing(bool isMissing)
{
    // Collected at the first use and kept, so a renderer added later is not covered. One that has
    // gone since is skipped below.
    if (_renderers.empty())
        for (MeshRenderer* const renderer : object().allBelow<MeshRenderer>())
            _renderers.push_back(renderer);
    for (const Ref<MeshRenderer>& renderer : _renderers)
        if (renderer)
            renderer->coverWith(isMissing ? worldConfiguration->ItemMissingHighlightMaterial : "");
}

void ItemController::EnableCollider(bool isEnabled)
{
    if (itemCollider)
        itemCollider->setEnabled(isEnabled);
}

// ------------------------------------------------------------------------------------------------------- in both hands

bool ItemController::PickUp()
{
    // Refuses before anything has changed if an item is in use or the hands hold an object.
    if (itemManager->CurrentlyInUse().get() || pickupController->PickedObject())
        return false;
    EnableCollider(false);
    DestroyBlip();
    Pose offset;
    // The offset undoes the anchor's own pose, so that the anchor and not the object's origin
    // lands on the holding point. Unrotated at (0, 2, 0) with scale 0.5, it gives position (0, -1,
    // 0): the anchor, now 1 above the origin, ends at 0. This takes the anchor for a direct child,
    // as its local pose is used.
    if (holdingAnchor) {
        const Pose& anchor = holdingAnchor->localPose();
        const Quat turn = inverse(anchor.rotation);
        offset = {.position = turn * -(anchor.position * anchor.scale), .rotation = turn, .scale = anchor.scale};
    }
    pickupController->PickupObject(object(), offset);
    PlayPickup();
    return true;
}

bool ItemController::Drop()
{
    // Both the manager and the hands must name this very item. PickUp does not itself set
    // CurrentlyInUse.
    if (itemManager->CurrentlyInUse().get() != this || pickupController->PickedObject() != &object())
        return false;
    pickupController->DropObject();
    EnableCollider(true);
    Play(model->sfxDrop.Model());
    return true;
}

// ------------------------------------------------------------------------------------------- into the backpack and back

void ItemController::PickUpTiny()
{
    if (_isPickingUpTiny)
        return;
    // Stops a second pickup during the animation, and tells onStarted not to register.
    _isPickingUpTiny = true;
    // Whoever takes it out of the backpack within that moment gets a new object, not this one that is about to vanish.
    itemManager->UnregisterController(*this);
    DestroyBlip();
    EnableCollider(false);
    // The object has to outlive the animation, so it is destroyed in the callback.
    pickupController->AnimatePickupTiny(object(), *this, [this] { object().destroy(); });
    PlayPickup();
}

void ItemController::AnimateDrop()
{
    EnableCollider(false);
    // Uses the object's present position and rotation, so place it before calling. The collider
    // stays off until the callback, and the item cannot be hit on its way.
    pickupController->AnimateDropTiny(object(), object().position(), object().rotation(), *this,
                                      [this] { EnableCollider(true); });
    if (model)
        Play(model->sfxDrop.Model());
}

void ItemController::PlayPickup()
{
    if (!model)
        return;
    // Without a mission manager the item counts as an ordinary one and plays its own sound.
    const bool isWanted = missionManager && missionManager->GetAssociatedMissionObjective(*model);
    Play(isWanted ? worldConfiguration->PickupMissionItemSFX.Model() : model->sfxPickup.Model());
}

void ItemController::Play(const ModelPtr<AudioModel>& sound)
{
    // A missing audio manager or an unset sound means silence, not an error.
    if (audioManager && sound)
        audioManager->PlayOneShot(AudioChannel::SFX, sound);
}

} // namespace nightlatch
