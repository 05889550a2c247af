/*
 * Answers a tap on a storage lid: empty hands show the content, a large item in hand is put away
 * if there is room, and otherwise a toast says that it is full. Putting away is a coroutine that
 * opens the lid, hands the item to the child class through Store, and closes the lid again.
 * isAnimating marks that the player is held, and EnablePlayer gives him back exactly once.
 */
#include "Game/Controllers/Items/StorageInteractableController.h"

#include "Data/Items/Item.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Interfaces/Player/IFirstPersonHandsController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "engine/core/log.h"
#include "engine/scene/motions.h"

namespace nightlatch {

namespace {

constexpr float OPENED_PROCESS_TIME = 0.1f;
constexpr float ITEM_ANIMATION_TIME = 0.2f;

} // namespace

void StorageInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(centerLocal, openRotation, closedRotation, timeToOpen));
    d.runtime(NAMED(isAnimating));
}

void StorageInteractableController::onDestroyed()
{
    InteractableController::onDestroyed();
    EnablePlayer();
}

Ref<IItemController> StorageInteractableController::CarriedItem() const
{
    const Ref<IItemController> held = _itemManager->CurrentlyInUse().get();
    return held && held->Model() && held->Model()->type.get() == ItemType::PickableLarge ? held : nullptr;
}

void StorageInteractableController::OnInteract()
{
    if (!CarriedItem())
        ShowContent();
    else if (HasRoom())
        Animate().detach();
    else
        _toastsManager->Warning(LocalizedThing(FullText()));
}

Vec3 StorageInteractableController::Center() const
{
    return transformPoint(object().matrix(), centerLocal);
}

Task<> StorageInteractableController::Animate()
{
    // A second tap while the lid moves ends here, so PushDisable is not called twice for one
    // PushEnable.
    if (isAnimating)
        co_return;
    isAnimating = true;
    // Taken before the lid turns: centerLocal is meant for the closed lid, and the tween below
    // rotates this very object.
    const Vec3 center = Center();
    const Quat rotation = object().rotation();
    LockInteractor();
    if (_firstPersonController)
        _firstPersonController->PushDisable();
    tween(*this, toLocalRotation(object(), Quat::euler(openRotation)), timeToOpen);
    co_await seconds(timeToOpen);
    // If Put throws, the lid must still close and the player must still be released below.
    try {
        Put(center, rotation);
    } catch (const std::exception& error) {
        logError(error.what(), object().name);
    }
    // Shorter than the item's flight of 0.2 s, so the lid starts to close while the item is still
    // shrinking. With timeToOpen at 0.5 the waits add up to 1.1 s.
    co_await seconds(OPENED_PROCESS_TIME);
    tween(*this, toLocalRotation(object(), Quat::euler(closedRotation)), timeToOpen);
    co_await seconds(timeToOpen);
    EnablePlayer();
    UnlockInteractor();
}

void StorageInteractableController::EnablePlayer()
{
    // The exchange clears the flag as it reads it, so a call from onDestroyed after a finished
    // animation does nothing, while one in the middle of it still releases the player.
    if (std::exchange(isAnimating, false) && _firstPersonController)
        _firstPersonController->PushEnable();
}

void StorageInteractableController::Put(Vec3 center, Quat rotation)
{
    const Ref<IItemController> carried = CarriedItem();
    if (!carried || !Store(*carried->Model())) // he may have dropped it meanwhile
        return;
    _itemManager->UnregisterController(*carried); // so that he can't drop it any more
    if (_firstPersonHandsController)
        _firstPersonHandsController->Show();
    Object& thing = carried->object();
    killTweens(thing);
    thing.setParent(nullptr);
    tween(thing, toPosition(thing, center), ITEM_ANIMATION_TIME);
    tween(thing, toRotation(thing, rotation), ITEM_ANIMATION_TIME);
    // InExpo keeps the size nearly unchanged at first and lets it collapse at the end, when the
    // thing has almost arrived.
    tween(thing, toLocalScale(thing, Vec3::zero), ITEM_ANIMATION_TIME,
          {.ease = Ease::InExpo, .completed = [&thing] { thing.destroy(); }});
}

} // namespace nightlatch
