#pragma once

#include "Data/World/NPCEnums.h"
#include "Database/ModelPtr.h"
#include "engine/core/event.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class AssetReference;
class IInteractable;
class INPCAnimatorController;
class INPCNavigationController;
class INPCSensor;
class NPC;
class NPCPath;
class NPCWaypoint;

/// An NPC in the scene. The parts below are always there.
class INPCController
{
public:
    virtual ~INPCController() = default;

    virtual Object& object() const = 0;
    virtual ModelPtr<NPC> Model() const = 0; // none until one is bound
    virtual void Bind(NPC& npc) = 0;
    Event<const ModelPtr<NPC>&> onModelBound;

    virtual INPCNavigationController& AgentController() const = 0;
    virtual INPCAnimatorController& AnimatorController() const = 0;
    virtual INPCSensor& Sensor() const = 0;

    /// What the NPC does from now on, from its beginning.
    virtual void BindBehaviour(NPCBehaviour behaviour) = 0;
    virtual void RestartBehaviour() = 0;
    virtual void Warp(Vec3 position) = 0;
    /// Appears when it is loaded.
    virtual void SetVisual(const AssetReference& look) = 0;

    // The way that the NPC walks; the behaviour sets these on the way.
    Ref<NPCPath> Path;
    Ref<NPCWaypoint> RecentWaypoint;
};

/// An NPC's eyes, ears and skin. What is noticed comes as signals.
class INPCSensor
{
public:
    virtual ~INPCSensor() = default;

    virtual ModelPtr<NPC> Model() const = 0;

    // What is near enough to be noticed.
    virtual void AddToScan(IInteractable& interactable) = 0;
    virtual void RemoveFromScan(IInteractable& interactable) = 0;

    bool EnableSeeCone = true;     // false: sees nothing
    bool ScanInteractables = true; // notices items and doors too
    float viewDistance = 6;        // metres
    float viewAngle = 45;          // degrees from side to side
};

class INPCAnimatorController
{
public:
    virtual ~INPCAnimatorController() = default;

    /// Until it is finished, or cleared to break it off.
    virtual void SetAnimationState(NPCAnimationState state) = 0;
    virtual void FinishAnimationState() = 0;
    virtual void ClearAnimationState() = 0;
    /// Moves the NPC there smoothly.
    virtual void AnchorTo(const Object& anchor, float seconds) = 0;
};

} // namespace nightlatch
