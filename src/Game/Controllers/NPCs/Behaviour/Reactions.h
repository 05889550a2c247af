#pragma once

#include "BehaviourTree/Nodes/SignalInterrupterNode.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/NPCEnums.h"
#include "Data/World/NoiseEnums.h"
#include "Game/Controllers/NPCs/Behaviour/NPCNode.h"

/// What people do about what they notice. Most of it happens at once.
namespace nightlatch {

class IAlertManager;
class INoiseManager;
class IPlayerController;
class IPoliceManager;
class IToastsManager;
class NPCConfiguration;

struct NPCDeed : NPCActionNode
{
protected:
    bool IsDeed() const override { return true; }
    State OnUpdate() override { return State::Success; }
};

// ------------------------------------------------------------------------------------------- police and neighbours

/// To the caller's house, or to the caller when there is none.
struct CallPolice final : NPCDeed
{
protected:
    void OnStart() override;
};

class EmitOneShotNoise final : public NPCDeed
{
public:
    enum class Noise { KidCry };
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    Noise noise = Noise::KidCry;
    InjectOptional<INoiseManager> noiseManager;
    Inject<NPCConfiguration> npcConfiguration;
};

class SingleAlertTrigger final : public NPCDeed
{
protected:
    void OnStart() override;

private:
    InjectOptional<IAlertManager> alertManager;
};

class PoliceDeed : public NPCDeed
{
protected:
    InjectOptional<IPoliceManager> policeManager;
};

struct TriggerConstantSeeingPlayer final : PoliceDeed
{
protected:
    void OnStart() override;
};

struct UpdateLastSeenPlayerPosition final : PoliceDeed
{
protected:
    void OnStart() override;
};

/// Turns to the player.
struct FacePlayer final : NPCDeed
{
protected:
    void OnStart() override;

private:
    InjectOptional<IPlayerController> playerController;
};

/// Sits in the car and waits for the other policemen, until called off.
struct PolicemanBackToCar final : PoliceDeed
{
protected:
    void OnStart() override { MarkReady(true); }
    State OnUpdate() override { return State::Running; }
    void OnStop() override;

private:
    void MarkReady(bool isReady);
};

/// Tells the player what he has done.
class PedestrianRunOverToast final : public NPCDeed
{
protected:
    void OnStart() override;

private:
    Inject<IToastsManager> toastsManager;
};

// ------------------------------------------------------------------------------------------------- the NPC itself

class SetAnimationState final : public NPCDeed
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    NPCAnimationState animation = NPCAnimationState::None;
};

/// The resident is on the way into the house or out of it.
class SetHouseTransitioning final : public NPCDeed
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    bool transitioning = false;
};

class SetIconOverride final : public NPCDeed
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    NPCIconOverride iconOverride = NPCIconOverride::Default;
};

class SetNavigationEnabled final : public NPCDeed
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    Tolvex::NodePropertyOf<bool> enabled = true;
};

/// The resident is away, and the behaviour rests until the return. Fails while the player looks on.
struct SetNPCLeftHouse final : NPCDeed
{
protected:
    void OnStart() override {}
    State OnUpdate() override;
};

class SetRunning final : public NPCDeed
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    bool running = false;
};

class SetVisualAlert final : public NPCDeed
{
public:
    void describe(Description& d);

protected:
    void OnStart() override;

private:
    NPCAlertnessLevel level = NPCAlertnessLevel::None;
};

// ----------------------------------------------------------------------------------------------------------- noises

/// Succeeds when the NPC has heard something that should not be.
class SuspiciousNoiseInterrupter final : public Tolvex::SignalInterrupterNode<NPCHearSuspiciousNoiseSignal>,
                                         public NPCNode
{
public:
    SuspiciousNoiseInterrupter() : NPCNode(context) {}
    void describe(Description& d);

protected:
    bool FilterSignal(const NPCHearSuspiciousNoiseSignal& signal) override;

private:
    Tolvex::NodePropertyOf<Vec3> noisePosition; // where to look
    Tolvex::NodePropertyOf<NoiseLoudness> loudness;
};

} // namespace nightlatch
