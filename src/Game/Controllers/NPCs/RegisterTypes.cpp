/*
 * Makes the NPC code known to two registries in one call. The components go into the registry that
 * the caller hands over, while the nodes and blackboard keys of the behaviour trees go into the
 * shared Tolvex::NodeTypes. A new class has to be added to the list of its own kind, and its
 * header included above.
 */
#include "Game/Controllers/NPCs/RegisterTypes.h"

#include "BehaviourTree/BehaviourTree.h"
#include "Game/Controllers/NPCs/Behaviour/Conditions.h"
#include "Game/Controllers/NPCs/Behaviour/Reactions.h"
#include "Game/Controllers/NPCs/Behaviour/Ways.h"
#include "Game/Controllers/NPCs/CharacterLook.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCAudioController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Controllers/NPCs/NPCVisual.h"
#include "Game/Controllers/NPCs/OpenableNPCOpener.h"
#include "Game/Controllers/NPCs/Stroller.h"
#include "engine/core/runtime.h"

namespace nightlatch {

void RegisterNPCControllers(Types& types)
{
    // These stand on objects of the scene, so they belong to the caller's registry.
    types.add<NPCController, NPCVisual, NPCNavigationController, NPCAnimatorController, NPCSensor, OpenableNPCOpener>();
    types.add<NPCAudioController, CharacterLook, Stroller, Voice>();

    // Fetched from the runtime and not passed in, so it must be available there before this
    // function is called.
    Types& nodes = the<Tolvex::NodeTypes>();
    using namespace Engine;
    // Keys share the registry with the nodes that follow.
    nodes.add<DayLapseBlackboardKey, PoliceStateBlackboardKey, PlayerStateBlackboardKey,
              PlayerMovementStateBlackboardKey>();
    nodes.add<HouseTierStateBlackboardKey, NoiseLoudnessBlackboardKey, NoiseModeBlackboardKey,
              TenantTypeBlackboardKey>();
    nodes.add<CheckAIDifficulty, CheckCryingKid, CheckAlarmedFamily, CheckTrespasser, CheckTenantType>();
    nodes.add<UpdateNPCProperties>();
    nodes.add<AssignPath, AssignWaypoint, MoveToDestination, BackAway, ProcessWaypoint, AwaitHome, Sleep>();
    nodes.add<CallPolice, EmitOneShotNoise, SingleAlertTrigger, TriggerConstantSeeingPlayer>();
    nodes.add<UpdateLastSeenPlayerPosition, PolicemanBackToCar, PedestrianRunOverToast>();
    nodes.add<SetAnimationState, SetHouseTransitioning, SetIconOverride, SetNavigationEnabled, SetNPCLeftHouse>();
    nodes.add<SetRunning, SetVisualAlert, SuspiciousNoiseInterrupter, FacePlayer>();
}

} // namespace nightlatch
