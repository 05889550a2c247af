/*
 * Adds nine managers around the player to the type registry in two calls; a new one needs both its
 * include and a place in one of these lists to be registered along with them.
 */
#include "Game/Managers/Player/RegisterTypes.h"

#include "Game/Managers/Player/BanManager.h"
#include "Game/Managers/Player/EnergyManager.h"
#include "Game/Managers/Player/FameManager.h"
#include "Game/Managers/Player/OutOfEnergyManager.h"
#include "Game/Managers/Player/PawnShopManager.h"
#include "Game/Managers/Player/PlayerResourcesManager.h"
#include "Game/Managers/Player/RewardsManager.h"
#include "Game/Managers/Player/RovikPowerManager.h"
#include "Game/Managers/Player/Trade.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterPlayerManagers(Types& types)
{
    types.add<PlayerResourcesManager, EnergyManager, OutOfEnergyManager, PawnShopManager, RewardsManager>();
    types.add<RovikPowerManager, FameManager, BanManager, Trade>();
}

} // namespace nightlatch
