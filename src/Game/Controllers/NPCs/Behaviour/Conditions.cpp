/*
 * Decorators that steer the behaviour tree of an NPC. A condition asks Holds() on every update and
 * either runs its child or returns the authored otherwise state. UpdateNPCProperties has no such
 * test: it copies the present state of the NPC, the player and the police to the blackboard and
 * then runs its child. Managers are optional, and each node has its own answer for a missing one.
 */
#include "Game/Controllers/NPCs/Behaviour/Conditions.h"

#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Time/RealTimeProvider.h"
#include "engine/scene/object.h"

namespace nightlatch {

// A condition with settings of its own has to call this from its describe, or otherwise could no
// longer be authored for it.
void NPCCondition::describe(Description& d)
{
    d.authored(NAMED(otherwise));
}

void CheckAIDifficulty::describe(Description& d)
{
    NPCCondition::describe(d);
    d.authored(NAMED(difficulty, mode));
}

bool CheckAIDifficulty::Holds() const
{
    // The present difficulty stands on the left: Less holds when the game is set below the
    // authored difficulty. The order of the enumerators therefore matters.
    const AIDifficulty present = Global().AIDifficulty.get();
    switch (mode) {
    case CheckMode::Equal:
        return present == difficulty;
    case CheckMode::Not:
        return present != difficulty;
    case CheckMode::Less:
        return present < difficulty;
    case CheckMode::Greater:
        return present > difficulty;
    }
    return false;
}

// Looks once, at the start, and Holds() repeats that answer until the node starts again, even if
// the child calms down or moves away meanwhile.
void CheckCryingKid::OnStart()
{
    _isCryingKid = false;
    if (!npcManager)
        return;
    const Vec3 here = Controller().object().position();
    const float reach = NPC().touchDistance.get();
    for (const Ref<INPCController>& other : npcManager->Controllers()) {
        // Inside a node, plain NPC means the method of NPCNode, so the type needs its namespace.
        // Inactive people are skipped, such as residents whom SetNPCLeftHouse has sent away.
        const ModelPtr<nightlatch::NPC> kid = other && other->object().isActiveInHierarchy() ? other->Model() : nullptr;
        if (kid && kid->type.get() == NPCType::Tenant && kid->tenantType.get() == TenantType::Kid &&
            kid->alertnessLevel.get() == NPCAlertnessLevel::High &&
            length(other->object().position() - here) <= reach) {
            _isCryingKid = true;
            return;
        }
    }
}

// Unlike CheckCryingKid, this looks afresh on every update, so the answer can change while the
// child runs.
bool CheckAlarmedFamily::Holds() const
{
    const ModelPtr<House> home = NPC().house.Model();
    if (!npcManager || !home)
        return false;
    const auto& people = npcManager->Controllers();
    return std::any_of(people.begin(), people.end(), [&](const Ref<INPCController>& other) {
        const ModelPtr<nightlatch::NPC> model =
            other && other->object().isActiveInHierarchy() ? other->Model() : nullptr;
        // The NPC itself is left out, or its own alarm would count as that of a relative.
        return model && model != &NPC() && model->house.Model() == home &&
               model->alertnessLevel.get() == NPCAlertnessLevel::High;
    });
}

bool CheckTrespasser::Holds() const
{
    // A missing house manager counts as trespassing; otherwise any entered house does.
    return !houseManager || bool(houseManager->EnteredHouse().get());
}

void CheckTenantType::describe(Description& d)
{
    NPCCondition::describe(d);
    d.authored(NAMED(tenantType));
}

bool CheckTenantType::Holds() const
{
    return NPC().tenantType.get() == tenantType;
}

void UpdateNPCProperties::describe(Description& d)
{
    d.authored(NAMED(isSeeingPlayer, isSeeingPlayerThrough, isCollidingPlayer, isCollidingPlayerCar, isSpottedInHouse));
    d.authored(NAMED(isConstantSeeing, playerState, policeState, lastPlayerSeenTime, shouldLeaveHouse));
    d.authored(NAMED(isHouseTransitioning, isBedtime, tenantType));
}

Tolvex::Node::State UpdateNPCProperties::OnUpdate()
{
    const nightlatch::NPC& npc = NPC();
    isSeeingPlayer.SetValue(npc.isSeeingPlayer.get());
    isSeeingPlayerThrough.SetValue(npc.isSeeingPlayerThrough.get());
    isCollidingPlayer.SetValue(npc.isCollidingPlayer.get());
    isCollidingPlayerCar.SetValue(npc.isCollidingPlayerCar.get());
    playerState.SetValue(Global().PlayerState.get());
    policeState.SetValue(Global().PoliceState.get());
    shouldLeaveHouse.SetValue(npc.shouldLeaveHouse.get());
    isHouseTransitioning.SetValue(npc.isHouseTransitioning.get());
    // Without a time provider it is not bedtime.
    isBedtime.SetValue(timeProvider && npc.bedHours.Check(timeProvider->ScaledNow()).contains);
    tenantType.SetValue(npc.tenantType.get());
    // Without a police manager these three keep whatever value they had.
    if (policeManager) {
        isSpottedInHouse.SetValue(bool(policeManager->TargetHouse().get()));
        isConstantSeeing.SetValue(policeManager->ConstantSeeingPlayer().get());
        lastPlayerSeenTime.SetValue(policeManager->LastSeenPlayerTime().get());
    }
    return UpdateChild();
}

} // namespace nightlatch
