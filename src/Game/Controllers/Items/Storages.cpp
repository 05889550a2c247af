/*
 * Supplies what the shared lid logic asks of its children, once for the player's locker and once
 * for a car trunk. The locker reads its limit from the saved player and leaves storing to the safe
 * manager. The trunk finds its car through the scene objects above it and writes to that car's
 * model itself, then reports what was put in.
 */
#include "Game/Controllers/Items/Storages.h"

#include "Binder/ModelPopup.h"
#include "Data/Interactions/InteractionName.h"
#include "Data/Items/Item.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/DB.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "Game/Interfaces/Items/IPlayerSafeManager.h"
#include "Game/Interfaces/World/ICarController.h"
#include "XGUI/Names/XPopupNames.h"

namespace nightlatch {

// ------------------------------------------------------------------------------------------------------------ the locker

InteractionInfo PlayerSafeInteractableController::GetInteractionInfo()
{
    return InteractionInfo::Enabled(InteractionIcon::Open, InteractionName::TapToOpen);
}

bool PlayerSafeInteractableController::HasRoom() const
{
    const ModelPtr<Player> player = savegameManager->Player();
    // Strictly less: with a capacity of 3, two items leave room and three do not.
    return int(player->safeItems.size()) < player->safeCapacity.get();
}

bool PlayerSafeInteractableController::Store(Item& item)
{
    return _playerSafeManager->Add(item);
}

void PlayerSafeInteractableController::ShowContent()
{
    XPopup::Create(*this, XPopupNames::StoragePopup).AddToQueue();
}

// ------------------------------------------------------------------------------------------------------------- the trunk

ModelPtr<Car> CarTrunkInteractableController::Car() const
{
    // Looked up on each call, so no pointer to the car is kept here. The result is null if no car
    // controller stands above, and callers have to check it.
    const auto* const car = object().findAbove<ICarController>();
    return car ? car->Model() : nullptr;
}

ModelPtr<Model> CarTrunkInteractableController::GetDataModel() const
{
    return Car();
}

InteractionInfo CarTrunkInteractableController::GetInteractionInfo()
{
    // Asks the same question as OnInteract, so the prompt names what a tap will try: putting away
    // with a large item in hand, opening without one.
    return CarriedItem() ? InteractionInfo::Enabled(InteractionIcon::TrunkPutItem, InteractionName::TapToHideItem,
                                                    "Item.car_trunk")
                         : InteractionInfo::Enabled(InteractionIcon::TrunkTakeItem, InteractionName::TapToOpenTrunk,
                                                    "Item.car_trunk");
}

bool CarTrunkInteractableController::HasRoom() const
{
    const ModelPtr<nightlatch::Car> car = Car();
    // No car counts as no room.
    return car && int(car->trunkItems.size()) < car->capacity.get();
}

bool CarTrunkInteractableController::Store(Item& item)
{
    const ModelPtr<nightlatch::Car> car = Car();
    // Leaves before anything is changed; Put then keeps the item registered and in his hands.
    if (!car)
        return false;
    // The list takes a reference to the item, not the item itself. A temporal item is also handed
    // to the dynamic database.
    car->trunkItems.add(ModelReference<Item>(item));
    if (item.isTemporal)
        DB::Dynamic().SaveTemporal(item);
    SendInteractionSignal(CarTrunkInteractionContext(CarTrunkInteractionType::ItemPut, &item));
    SendAnalytics(EnviroInteractionEvent::PutInTrunk, car->name.get());
    return true;
}

void CarTrunkInteractableController::ShowContent()
{
    CreatePopup(*this, XPopupNames::Trunk, Car()).AddToQueue();
}

} // namespace nightlatch
