/*
 * Two interactables that show their targetFrame in the default XFrameContainer, if there is one,
 * and send a signal either way. They differ in order: the NPC sends it without waiting for the
 * frame, the computer only after ShowFrame has been awaited.
 */
#include "Game/Controllers/Interactions/FrameInteractables.h"

#include "Data/Interactions/InteractionName.h"
#include "XGUI/Windows/XFrameContainer.h"

namespace nightlatch {

void NPCInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(targetFrame, characterName, interactionType));
}

InteractionInfo NPCInteractableController::GetInteractionInfo()
{
    return InteractionInfo::Enabled(InteractionIcon::Enter, "Interaction.tap_to_talk", characterName);
}

void NPCInteractableController::OnInteract()
{
    if (XFrameContainer* const frames = XFrameContainer::Default())
        frames->ShowFrame(targetFrame).detach();
    SendInteractionSignal(NPCInteractionContext(interactionType));
}

void ComputerInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(targetFrame));
}

InteractionInfo ComputerInteractableController::GetInteractionInfo()
{
    return InteractionInfo::Enabled(InteractionIcon::None, InteractionName::TapToOpen);
}

void ComputerInteractableController::OnInteract()
{
    // OnInteract cannot await, so the waiting is done in Use, which is detached because nobody
    // needs its result.
    Use().detach();
}

Task<> ComputerInteractableController::Use()
{
    // With no container there is nothing to await, and the signal follows directly.
    if (XFrameContainer* const frames = XFrameContainer::Default())
        co_await frames->ShowFrame(targetFrame);
    SendInteractionSignal(ComputerInteractionContext(ComputerInteractionType::Use));
}

} // namespace nightlatch
