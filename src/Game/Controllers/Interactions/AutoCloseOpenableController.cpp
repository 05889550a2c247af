/*
 * Switches the linked door to closed when a collider with the player's tag leaves the trigger. A
 * missing door or one that is not open is left alone, so leaving twice does no more.
 */
#include "Game/Controllers/Interactions/AutoCloseOpenableController.h"

#include "Data/Utility/TagHelper.h"
#include "Game/Controllers/Interactions/OpenableInteractableController.h"
#include "engine/physics/collider.h"

namespace nightlatch {

void AutoCloseOpenableController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(_openableInteractableController));
}

void AutoCloseOpenableController::onTriggerLeft(Collider& other)
{
    if (other.object().tag == TagHelper::Player && _openableInteractableController &&
        _openableInteractableController->IsOpen())
        _openableInteractableController->SwitchDoorStateOpenClosed(false, false);
}

} // namespace nightlatch
