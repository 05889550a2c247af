/*
 * Adds the item managers to the type registry in a single call, so a new manager of this folder
 * has to be put in that list too.
 */
#include "Game/Managers/Items/RegisterTypes.h"

#include "Game/Managers/Items/InventoryManager.h"
#include "Game/Managers/Items/ItemManager.h"
#include "Game/Managers/Items/ItemPickupNameManager.h"
#include "Game/Managers/Items/ItemSpawnpointManager.h"
#include "Game/Managers/Items/PlayerSafeManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterItemManagers(engine::Types& types)
{
    types.add<InventoryManager, ItemManager, ItemSpawnpointManager, PlayerSafeManager, ItemPickupNameManager>();
}

} // namespace nightlatch
