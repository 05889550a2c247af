/*
 * Adds the managers of loot and summary, and the two launchers, to the type registry. Which game
 * state each launcher belongs to is set in its own describe, not here.
 */
#include "Game/Managers/Heist/RegisterTypes.h"

#include "Game/Managers/Heist/CitySummaryLauncher.h"
#include "Game/Managers/Heist/DestroyedItemsManager.h"
#include "Game/Managers/Heist/StolenItemsManager.h"
#include "Game/Managers/Heist/StolenMoneyManager.h"
#include "Game/Managers/Heist/SummaryManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterHeistManagers(Types& types)
{
    types.add<StolenItemsManager, StolenMoneyManager, DestroyedItemsManager, SummaryManager>();
    types.add<CitySummaryLauncherBegin, CitySummaryLauncherShow>();
}

} // namespace nightlatch
