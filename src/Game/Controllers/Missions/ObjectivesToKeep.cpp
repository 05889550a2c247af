/*
 * Holds the objectives that are kept by not doing something, and the factory for all kinds of
 * objective. Each listens for one sort of forbidden event and fails the objective when it happens:
 * being seen, a call to the police, touching other items, or breaking or opening an openable.
 * Except for the police call, events are ignored unless IsAtWork() holds. Make, at the end, turns
 * an ObjectiveType into its controller.
 */
#include "Game/Controllers/Missions/Objectives.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Items/Item.h"
#include "Data/Missions/MissionObjective.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/NPC.h"
#include "Data/World/Openable.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"

namespace nightlatch {

namespace {

/// He may not have noticed that anybody was there.
const char* SeenBy(const NPC& npc)
{
    switch (npc.type.get()) {
    case NPCType::Pedestrian:
        return "Toasts.seen_by_passer_by";
    case NPCType::Policeman:
        return "Toasts.seen_by_policeman";
    // Tenants and any type not named above share this text.
    default:
        return "Toasts.seen_by_tenant";
    }
}

} // namespace

void DontGetSeenObjective::OnInitialize()
{
    // Being seen directly and being seen through something are treated alike.
    signalBus->Subscribe<NPCStartSeeingPlayer>(*this, [this](const auto& seen) { StartSeeingByNPC(seen.npc); });
    signalBus->Subscribe<NPCStartSeeingPlayerThrough>(*this, [this](const auto& seen) { StartSeeingByNPC(seen.npc); });
}

void DontGetSeenObjective::StartSeeingByNPC(const ModelPtr<NPC>& npc)
{
    if (!IsAtWork())
        return;
    // The warning has to precede Fail(), because it is held back once the objective has failed; a
    // later sighting then brings no second toast. Fail() itself does not depend on there being an
    // NPC or a toasts manager.
    if (npc && toastsManager && !Is(ObjectiveState::Failed))
        toastsManager->Warning(LocalizedThing(SeenBy(*npc)));
    Fail();
}

void DontCallPoliceObjective::OnInitialize()
{
    // Neither the caller nor the place is examined, so every CallPoliceSignal fails the objective,
    // including the one fired by the CallPolice behaviour node.
    signalBus->Subscribe<CallPoliceSignal>(*this, [this](const auto&) { Fail(); });
}

void DontTouchAnythingElseObjective::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const context = signal.Context.as<ItemInteractionContext>();
    const ModelPtr<Item> item = signal.Data.as<Item>();
    if (Is(ObjectiveState::Failed) || signal.Type != InteractionType::Item || !context || !item || !IsAtWork())
        return;
    // Other item interactions, such as Place and Replace, do not count as touching.
    const bool isTouched = context->Type == ItemInteractionType::PickUp ||
                           context->Type == ItemInteractionType::PickUpToInventory ||
                           context->Type == ItemInteractionType::Destroy;
    // An item that belongs to an objective of the mission may be taken, even if that is a
    // different objective from this one.
    if (isTouched && !missionManager->GetAssociatedMissionObjective(*item))
        FailByOwnFault();
}

LocalizedThing LeaveOpenableObjective::Describe(const char* one, const char* any) const
{
    // The text for one openable needs its name; without a name the general text is used.
    const auto name = GetTargetOpenableName();
    return name ? LocalizedThing(one).SetParam("name", *name) : LocalizedThing(any);
}

void LeaveOpenableObjective::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const context = signal.Context.as<OpenableInteractionContext>();
    const ModelPtr<Openable> openable = signal.Data.as<Openable>();
    // Forbidden() is the one point where the two subclasses differ here: Break for one, Open for
    // the other.
    if (Is(ObjectiveState::Failed) || signal.Type != InteractionType::Openable || !context ||
        context->Type != Forbidden() || !openable || !IsAtWork())
        return;
    // An empty list forbids every openable. Otherwise the base model decides, so a second openable
    // built on the same base model as a named one is forbidden as well.
    const auto named = Objective()->Openables();
    if (named.empty() ||
        std::any_of(named.begin(), named.end(), [&](const auto& each) { return openable->IsSameBaseModel(*each); }))
        FailByOwnFault();
}

OpenableInteractionType DontBreakOpeanbleObjective::Forbidden() const
{
    return OpenableInteractionType::Break;
}

OpenableInteractionType DontOpenOpeanbleObjective::Forbidden() const
{
    return OpenableInteractionType::Open;
}

// ------------------------------------------------------------------------------------------------------ all kinds

std::unique_ptr<MissionObjectiveController> MissionObjectiveController::Make(ObjectiveType type)
{
    switch (type) {
    case ObjectiveType::Steal:
        return std::make_unique<StealObjective>();
    case ObjectiveType::SellOnRuzuvOda:
        return std::make_unique<SellOnRuzuvOdaObjective>();
    case ObjectiveType::Destroy:
        return std::make_unique<DestroyObjective>();
    case ObjectiveType::PutItem:
        return std::make_unique<PutItemObjective>();
    case ObjectiveType::ReplaceItem:
        return std::make_unique<ReplaceItemObjective>();
    case ObjectiveType::DontGetSeen:
        return std::make_unique<DontGetSeenObjective>();
    case ObjectiveType::DontCallPolice:
        return std::make_unique<DontCallPoliceObjective>();
    case ObjectiveType::DontTouchAnythingElse:
        return std::make_unique<DontTouchAnythingElseObjective>();
    case ObjectiveType::DontBreakOpeanble:
        return std::make_unique<DontBreakOpeanbleObjective>();
    case ObjectiveType::DontOpenOpenable:
        return std::make_unique<DontOpenOpeanbleObjective>();
    case ObjectiveType::Custom:
        return std::make_unique<CustomObjective>();
    case ObjectiveType::INTERNAL_EnterHouse:
        return std::make_unique<InternalEnterHouseObjective>();
    }
    // Reached by any type without a case above, so the caller must be ready for null. Otherwise
    // the caller owns the new controller.
    return nullptr;
}

} // namespace nightlatch
