/*
 * Leaves of the behaviour tree that make an NPC act. Most do their work in OnStart and succeed at
 * the next update through NPCDeed, even when an optional manager is missing and nothing happened.
 * PolicemanBackToCar and SetNPCLeftHouse can instead stay Running and so hold the tree.
 * SuspiciousNoiseInterrupter waits for a signal and leaves what it learned on the blackboard for
 * other nodes.
 */
#include "Game/Controllers/NPCs/Behaviour/Reactions.h"

#include "Configurations/NPCConfiguration.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/NPC.h"
#include "Data/World/Noise.h"
#include "Database/LocalizedThing.h"
#include "Game/Controllers/NPCs/NPCAudioController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/IAlertManager.h"
#include "Game/Interfaces/World/INoiseManager.h"
#include "Game/Interfaces/World/IPoliceCarController.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Map/InSight.h"
#include "engine/scene/motions.h"

namespace nightlatch {

namespace {

constexpr float himself = 0.1f;  // metres: what sounds here is his own voice
constexpr float turnTime = 0.4f; // seconds

} // namespace

void CallPolice::OnStart()
{
    // The house may be null, which is why the NPC goes along. The same signal fails a
    // DontCallPoliceObjective.
    signalBus->Fire(CallPoliceSignal(NPC().house.Model(), &NPC()));
}

void EmitOneShotNoise::describe(Description& d)
{
    d.authored(NAMED(noise));
}

void EmitOneShotNoise::OnStart()
{
    const ModelPtr<NoiseTemplate> cry = npcConfiguration->KidCryNoise.Model();
    if (noiseManager && cry)
        noiseManager->PlayOneShot(*cry, Controller().object().position());
    // The noise and the voice are independent: the child still cries aloud without a noise manager
    // or template.
    if (auto* const voice = Controller().object().find<NPCAudioController>())
        voice->Cry();
}

void SingleAlertTrigger::OnStart()
{
    if (alertManager)
        alertManager->SingleAlertTrigger();
}

void TriggerConstantSeeingPlayer::OnStart()
{
    if (policeManager)
        policeManager->TriggerConstantSeeingPlayer();
}

void UpdateLastSeenPlayerPosition::OnStart()
{
    if (policeManager)
        policeManager->UpdateLastSeenPlayerPosition();
}

void FacePlayer::OnStart()
{
    Object& body = Controller().object();
    // Without a player controller the way is zero, which fails the length test below, so the NPC
    // does not turn.
    const Vec3 way = playerController ? playerController->GetGroundPosition() - body.position() : Vec3();
    // Height is dropped to keep the body upright. A way of (3, 1, 4) has a flat length of 5 and
    // starts a turn; one within 0.1 gives no usable direction and is ignored.
    if (length(Vec3{way.x, 0, way.z}) > himself)
        tween(Controller(), toRotation(body, Quat::look({way.x, 0, way.z})), turnTime);
}

void PolicemanBackToCar::MarkReady(bool isReady)
{
    if (IPoliceCarController* const car = policeManager ? policeManager->ActiveCar().get().get() : nullptr)
        car->MarkReadyToLeave(NPC(), isReady);
}

void PolicemanBackToCar::OnStop()
{
    // Only an abort withdraws the readiness, so that the car does not count on a policeman who was
    // called off.
    if (IsAborting())
        MarkReady(false);
}

void PedestrianRunOverToast::OnStart()
{
    const PoliceState police = Global().PoliceState.get();
    // Police who are already leaving count as not coming.
    const bool areComing = police != PoliceState::None && police != PoliceState::Leaving;
    toastsManager->Warning(
        LocalizedThing(areComing ? "Toasts.run_over_pedestrian_short" : "Toasts.run_over_pedestrian"));
}

// ------------------------------------------------------------------------------------------------- the NPC itself

void SetAnimationState::describe(Description& d)
{
    d.authored(NAMED(animation));
}

void SetAnimationState::OnStart()
{
    Controller().AnimatorController().SetAnimationState(animation);
}

void SetHouseTransitioning::describe(Description& d)
{
    d.authored(NAMED(transitioning));
}

void SetHouseTransitioning::OnStart()
{
    // Set on the model; the blackboard learns of it when UpdateNPCProperties next runs.
    NPC().isHouseTransitioning.set(transitioning);
}

void SetIconOverride::describe(Description& d)
{
    d.authored(NAMED(iconOverride));
}

void SetIconOverride::OnStart()
{
    NPC().iconOverride.set(iconOverride);
}

void SetNavigationEnabled::describe(Description& d)
{
    d.authored(NAMED(enabled));
}

void SetNavigationEnabled::OnStart()
{
    enabled.Value() ? Controller().Agent().Enable() : Controller().Agent().Disable();
}

Tolvex::Node::State SetNPCLeftHouse::OnUpdate()
{
    Object& body = Controller().object();
    // The body must not vanish before the player's eyes, so the node fails and the tree has to try
    // again later.
    if (IsInSight(body.position()))
        return State::Failure;
    NPC().shouldLeaveHouse.set(false);
    body.setActive(false);
    // Running instead of Success keeps the tree from moving on while the resident is away.
    return State::Running;
}

void SetRunning::describe(Description& d)
{
    d.authored(NAMED(running));
}

void SetRunning::OnStart()
{
    NPC().isRunning.set(running);
}

void SetVisualAlert::describe(Description& d)
{
    d.authored(NAMED(level));
}

void SetVisualAlert::OnStart()
{
    // NPCAlertnessLevel::High is the level that CheckCryingKid and CheckAlarmedFamily look for in
    // others.
    NPC().alertnessLevel.set(level);
}

// ----------------------------------------------------------------------------------------------------------- noises

void SuspiciousNoiseInterrupter::describe(Description& d)
{
    d.authored(NAMED(noisePosition, loudness));
}

bool SuspiciousNoiseInterrupter::FilterSignal(const NPCHearSuspiciousNoiseSignal& signal)
{
    // The signal may concern any NPC, so the hearer is compared first. A noise closer than 0.1
    // metres is the NPC's own and must not alarm it.
    if (signal.npc != Controller().Model() || length(signal.position - Controller().object().position()) < himself)
        return false;
    // The place to search may differ from where the noise sounded, which served only for the
    // distance test. Both values are written before the node reports success, so the nodes that
    // follow can read them.
    noisePosition.SetValue(signal.searchPosition);
    loudness.SetValue(signal.noise ? signal.noise->loudness.get() : NoiseLoudness::None);
    return true;
}

} // namespace nightlatch
