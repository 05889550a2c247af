/*
 * Hands the manager and controller types of the world to the engine's type registry in one call.
 * The templates take the classes themselves, so their full definitions have to be included here.
 */
#include "Game/Managers/World/RegisterTypes.h"

#include "Game/Managers/World/AlertManager.h"
#include "Game/Managers/World/CarManager.h"
#include "Game/Managers/World/CityManager.h"
#include "Game/Managers/World/GameOverrideController.h"
#include "Game/Managers/World/GameOverrideManager.h"
#include "Game/Managers/World/GateManager.h"
#include "Game/Managers/World/HouseController.h"
#include "Game/Managers/World/HouseManager.h"
#include "Game/Managers/World/IntelManager.h"
#include "Game/Managers/World/MinimapManager.h"
#include "Game/Managers/World/NPCManager.h"
#include "Game/Managers/World/NoiseManager.h"
#include "Game/Managers/World/PedestrianManager.h"
#include "Game/Managers/World/PoliceManager.h"
#include "Game/Managers/World/TrapManager.h"
#include "Game/Managers/World/TutorialOverrideController.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterWorldManagers(engine::Types& types)
{
    // A new manager needs its definition included above as well as its name in one of these lists.
    // PremiumEstatePassManager has no include of its own name; its declaration arrives through one
    // of the other headers.
    types.add<AlertManager, CarManager, CityManager, GateManager, PremiumEstatePassManager, HouseManager>();
    types.add<HouseController, IntelManager, MinimapManager, NPCManager, PedestrianManager, NoiseManager>();
    types.add<PoliceManager, TrapManager, GameOverrideManager, GameOverrideController, TutorialOverrideController>();
}

} // namespace nightlatch
