/*
 * Overrides the minimap manager's projector when the player enters this object's trigger, and
 * takes the override away when he leaves.
 */
#include "Game/Controllers/Minimap/TutorialHouseMinimapSwitcher.h"

#include "Game/Interfaces/World/IMinimapManager.h"
#include "engine/physics/collider.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TutorialHouseMinimapSwitcher::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(projector));
}

void TutorialHouseMinimapSwitcher::onTriggerEntered(Collider& other)
{
    // Colliders with another tag change nothing, and neither does the player where no minimap
    // manager exists.
    if (minimapManager && other.object().tag == "Player")
        minimapManager->SetOverrideProjector(projector.get());
}

void TutorialHouseMinimapSwitcher::onTriggerLeft(Collider& other)
{
    if (minimapManager && other.object().tag == "Player")
        minimapManager->SetOverrideProjector(nullptr);
}

} // namespace nightlatch
