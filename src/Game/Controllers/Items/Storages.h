/*
 * Declares the two concrete storages, which differ in where items go and how room is counted. Both
 * inherit the tap handling and the lid animation and override the private hooks that these call.
 */
#pragma once

#include "Game/Controllers/Items/StorageInteractableController.h"

namespace nightlatch {

class Car;
class IPlayerSafeManager;

/// The locker at the hideout.
class PlayerSafeInteractableController final : public StorageInteractableController
{
public:
    InteractionInfo GetInteractionInfo() override;
    void describe(Description& d) { StorageInteractableController::describe(d); }

private:
    bool HasRoom() const override;
    // A text key, which OnInteract wraps in LocalizedThing before showing it as a warning.
    const char* FullText() const override { return "Toasts.storage_locker_is_full"; }
    bool Store(Item& item) override;
    void ShowContent() override;

    Inject<IPlayerSafeManager> _playerSafeManager;
};

/// The trunk of the player's car. It stands below the car that it belongs to.
class CarTrunkInteractableController final : public StorageInteractableController
{
public:
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void describe(Description& d) { StorageInteractableController::describe(d); }

private:
    // The namespace is needed because inside this class the plain name Car means this method. Null
    // without a car above.
    ModelPtr<nightlatch::Car> Car() const;
    bool HasRoom() const override;
    const char* FullText() const override { return "Toasts.car_trunk_is_full"; }
    bool Store(Item& item) override;
    void ShowContent() override;
};

} // namespace nightlatch
