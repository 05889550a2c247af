/*
 * Offers a fixed, disabled prompt and starts a minigame in training mode when interacted with.
 * OnInteract does not consult the prompt; it goes straight to RunTrainingMinigame, which is also
 * exposed as an operation of its own.
 */
#include "Game/Controllers/Interactions/TrainingStationInteractableController.h"

#include "Data/World/Openable.h"
#include "Game/Interfaces/Interactions/IMinigameManager.h"
#include "Game/Interfaces/Interactions/ISelectionProvider.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TrainingStationInteractableController::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(minigameType, Openable));
    d.operation<&TrainingStationInteractableController::RunTrainingMinigame>();
}

ModelPtr<Model> TrainingStationInteractableController::GetDataModel() const
{
    return Openable.Model();
}

InteractionInfo TrainingStationInteractableController::GetInteractionInfo()
{
    return InteractionInfo::Disabled(InteractionIcon::Locked, LocalizedThing::MakeCustom("Coming Soon"),
                                     LocalizedThing::MakeCustom("Training Station"));
}

void TrainingStationInteractableController::OnInteract()
{
    if (auto* const fill = find<IColorFill>())
        fill->StopHighlight();
    RunTrainingMinigame(minigameType);
}

void TrainingStationInteractableController::RunTrainingMinigame(Minigame minigame)
{
    // A minigame other than these three launches nothing, and neither does a station without a
    // minigame manager.
    const bool isKnown =
        minigame == Minigame::SimpleLockPick || minigame == Minigame::Hacking || minigame == Minigame::SafeCracking;
    // BindTraining takes no argument, so the authored Openable is not handed over here;
    // GetDataModel gives it out.
    if (isKnown && minigameManager)
        minigameManager->Launch(minigame, *this, [](IOpenableMinigame& game) { game.BindTraining(); });
}

} // namespace nightlatch
