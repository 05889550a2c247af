#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "engine/core/task.h"

namespace nightlatch {

/// Somebody to talk to, such as the man in the pawn shop: a full-screen window opens.
class NPCInteractableController final : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::NPC; }
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void describe(Description& d);

private:
    std::string targetFrame;
    LocalizedThing characterName;
    NPCInteractionType interactionType = NPCInteractionType::PawnShop;
};

/// The computer at the hideout.
class ComputerInteractableController final : public InteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::Computer; }
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void describe(Description& d);

private:
    Task<> Use();

    std::string targetFrame;
};

} // namespace nightlatch
