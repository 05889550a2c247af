#include "Game/Controllers/Interactions/UsableInteractable.h"

#include "Database/Model.h"
#include "engine/props/usables.h"

namespace nightlatch {

void UsableInteractable::describe(Description& d)
{
    InteractableController::describe(d);
    d.authored(NAMED(icon, description));
}

void UsableInteractable::OnInteract()
{
    if (Usable* const usable = find<Usable>())
        usable->use();
}

} // namespace nightlatch
