#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "engine/core/task.h"

namespace nightlatch {

class IFirstPersonHandsController;
class IItemController;
class IItemManager;
class IPlayerController;
class IToastsManager;

/// The lid of something that holds what is too large for the backpack. It opens, the thing flies in, and it closes
/// again; the player stands still meanwhile.
class StorageInteractableController : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::CarTrunk; }
    void OnInteract() override;
    /// Where things vanish: behind the lid while it is closed.
    Vec3 Center() const;
    void describe(Description& d);

protected:
    void onDestroyed() override;

    /// What he holds in both hands, or none.
    Ref<IItemController> CarriedItem() const;

private:
    virtual bool HasRoom() const = 0;
    virtual const char* FullText() const = 0;
    /// False leaves it in his hands.
    virtual bool Store(Item& item) = 0;
    virtual void ShowContent() = 0;

    Task<> Animate();
    void Put(Vec3 center, Quat rotation);
    void EnablePlayer();

    Inject<IItemManager> _itemManager;
    InjectOptional<IPlayerController> _firstPersonController;
    InjectOptional<IFirstPersonHandsController> _firstPersonHandsController;
    Inject<IToastsManager> _toastsManager;

    Vec3 centerLocal; // where things vanish, as seen from the closed lid
    Vec3 openRotation, closedRotation;
    float timeToOpen = 0.5f; // seconds
    bool isAnimating = false;
};

} // namespace nightlatch
