/*
 * Exposes the icon, texts and event that the header's inline methods use.
 */
#include "Game/Controllers/Interactions/UsableInteractable.h"

namespace nightlatch {

void UsableInteractable::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(icon, description, caption, onUse));
}

} // namespace nightlatch
