/*
 * Turns the saved progress and the player's button presses into values that other elements and
 * graphs can read. One component mirrors a saved flag, the other writes graph variables through
 * Set.
 */
#include "Game/UI/Tutorial/TutorialHelpers.h"

#include "Data/Variables/Saved.h"
#include "engine/graph/graph_variables.h"

namespace nightlatch {

void TutorialTitleController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.runtime(NAMED(IsInTutorial));
}

void TutorialTitleController::onStarted()
{
    // The property is the opposite of the saved flag and follows it when it changes.
    Saved().HasFinishedTutorial5Part.observe(*this, [this](bool hasFinished) { IsInTutorial.set(!hasFinished); });
}

void HideoutTutorialController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(variables));
    d.operation<&HideoutTutorialController::SetRuzuvOdaClicked>();
    d.operation<&HideoutTutorialController::SetShopClicked>();
    d.operation<&HideoutTutorialController::SetTools4RoviksClicked>();
    d.operation<&HideoutTutorialController::SetAssignementsButtonClicked>();
    d.operation<&HideoutTutorialController::SetRuzuvOdaExitButtonClicked>();
    d.operation<&HideoutTutorialController::SetSkillTreeButtonClicked>();
}

void HideoutTutorialController::Set(const char* variable)
{
    // Without variables the press is dropped. Only true is written, so a press stays recorded
    // here.
    if (variables)
        variables->set(variable, Value(true));
}

} // namespace nightlatch
