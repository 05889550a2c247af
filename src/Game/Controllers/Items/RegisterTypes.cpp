/*
 * Adds the concrete item controllers of this folder to the type registry it is given.
 * StorageInteractableController is absent because its pure virtual methods keep it from being
 * created; its two children stand in the second call.
 */
#include "Game/Controllers/Items/RegisterTypes.h"

#include "Game/Controllers/Items/ItemController.h"
#include "Game/Controllers/Items/ItemInteractableController.h"
#include "Game/Controllers/Items/ItemInventoryPicker.h"
#include "Game/Controllers/Items/PickupController.h"
#include "Game/Controllers/Items/Storages.h"
#include "Game/Controllers/Items/TrunkItemInteractableController.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterItemControllers(Types& types)
{
    types.add<PickupController, ItemController, ItemInteractableController, ItemInventoryPicker>();
    types.add<PlayerSafeInteractableController, CarTrunkInteractableController, TrunkItemInteractableController>();
}

} // namespace nightlatch
