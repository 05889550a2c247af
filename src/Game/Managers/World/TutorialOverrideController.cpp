/*
 * Turns the stages of the tutorial and its exit gate into additions to and removals from the
 * override manager. ChangeOverrides handles a whole list at once, SwitchGate swaps one override
 * for another, and describe offers the public methods as operations and the references as authored
 * values.
 */
#include "Game/Managers/World/TutorialOverrideController.h"

#include "Architecture/States/Binding.h"
#include "Data/Missions/GameOverride.h"
#include "Database/Found.h"
#include "Game/Interfaces/World/IGameOverrideManager.h"
#include "engine/core/log.h"

namespace nightlatch {

void TutorialOverrideController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    d.authored(
        NAMED(ExitGateOverrideLocked, ExitGateOverrideUnlocked, FirstStageDoorOverrides, SecondStageDoorOverrides));
    d.operation<&TutorialOverrideController::EnableFirstStage>();
    d.operation<&TutorialOverrideController::DisableFirstStage>();
    d.operation<&TutorialOverrideController::EnableSecondStage>();
    d.operation<&TutorialOverrideController::ExitSecondStage>();
    d.operation<&TutorialOverrideController::EnableExitGate>();
    d.operation<&TutorialOverrideController::DisableExitGate>();
    d.operation<&TutorialOverrideController::ChangeOverrides>();
}

void TutorialOverrideController::ChangeOverrides(const ListTemplateReference<GameOverrideTemplate>& overrides, bool add)
{
    // A list that cannot be found is logged and changes nothing, whereas SwitchGate passes over a
    // missing template silently.
    if (!overrides)
        return logError("Unable to ChangeOverrides, unable to find GameOverrideTemplate list = " + overrides.Id());
    if (add)
        overrideManager->Add(Found(overrides));
    else
        overrideManager->Remove(Found(overrides));
}

void TutorialOverrideController::SwitchGate(const OverrideReference& from, const OverrideReference& to)
{
    // The old override goes before the new one comes, so the two are not held together. Each is
    // tested by itself: with no model for the first, the second is still added.
    if (const ModelPtr<GameOverrideTemplate> model = from.Model())
        overrideManager->Remove({model});
    if (const ModelPtr<GameOverrideTemplate> model = to.Model())
        overrideManager->Add({model});
}

} // namespace nightlatch
