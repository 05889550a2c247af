#include "Game/Controllers/NPCs/OpenableNPCOpener.h"

#include "Data/World/Openable.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "engine/physics/collider.h"

namespace nightlatch {

void OpenableNPCOpener::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(inside, outside, closeAfterPlayer));
    d.operation<&OpenableNPCOpener::LockDoors>();
}

IOpenableController* OpenableNPCOpener::Openable() const
{
    return object().findAbove<IOpenableController>();
}

void OpenableNPCOpener::LockDoors()
{
    const IOpenableController* const openable = Openable();
    if (const auto model = openable ? openable->PropertyModel().get() : nullptr)
        model->isLocked.set(true);
}

void OpenableNPCOpener::onTriggerEntered(Collider& other)
{
    IOpenableController* const openable = Openable();
    if (other.object().tag != "NPCOpenable" || !openable)
        return;
    auto* const interactable = openable->object().find<IInteractable>();
    if (_npcInside++ == 0 && interactable && interactable->IsSensorable()) {
        _wasSensorable = true;
        interactable->ClearSensorable();
        if (const auto* const npc = other.object().findAbove<NPCController>())
            npc->Senses().ForceOneShotVisibility(*interactable); // whoever walks into an open door notices it
    }
    openable->OpenDoors(false);
}

void OpenableNPCOpener::onTriggerLeft(Collider& other)
{
    if (other.object().tag != "NPCOpenable" || _npcInside == 0 || --_npcInside > 0)
        return;
    IOpenableController* const openable = Openable();
    if (!openable)
        return;
    auto* const interactable = openable->object().find<IInteractable>();
    if (std::exchange(_wasSensorable, false) && interactable)
        interactable->MakeSensorable();
    openable->CloseDoors(false);
}

} // namespace nightlatch
