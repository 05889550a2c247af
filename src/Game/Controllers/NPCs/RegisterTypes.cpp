#include "Game/Controllers/NPCs/RegisterTypes.h"

#include "Game/Controllers/NPCs/Behaviour/Conditions.h"
#include "Game/Controllers/NPCs/Behaviour/Reactions.h"
#include "Game/Controllers/NPCs/Behaviour/Ways.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Controllers/NPCs/NPCVisual.h"
#include "Game/Controllers/NPCs/OpenableNPCOpener.h"

namespace nightlatch {

void RegisterNPCControllers(Types& types)
{
    types.add<NPCController, NPCVisual, NPCNavigationController, NPCAnimatorController, NPCSensor, OpenableNPCOpener>();

    using namespace Engine;
    types.add<DayLapseBlackboardKey, PoliceStateBlackboardKey, PlayerStateBlackboardKey, PlayerMovementStateBlackboardKey>();
    types.add<HouseTierStateBlackboardKey, NoiseLoudnessBlackboardKey, NoiseModeBlackboardKey, TenantTypeBlackboardKey>();
    types.add<CheckAIDifficulty, CheckCryingKid, CheckTenantType, UpdateNPCProperties>();
    types.add<AssignPath, AssignWaypoint, MoveToDestination, ProcessWaypoint>();
    types.add<CallPolice, EmitOneShotNoise, SingleAlertTrigger, TriggerConstantSeeingPlayer>();
    types.add<UpdateLastSeenPlayerPosition, PolicemanBackToCar, PedestrianRunOverToast>();
    types.add<SetAnimationState, SetHouseTransitioning, SetIconOverride, SetNavigationEnabled, SetNPCLeftHouse>();
    types.add<SetRunning, SetVisualAlert, SuspiciousNoiseInterrupter>();
}

} // namespace nightlatch
