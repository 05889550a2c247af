#include "Game/Controllers/NPCs/OpenableNPCOpener.h"

#include "Data/World/Openable.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "engine/physics/collider.h"

namespace nightlatch {

void OpenableNPCOpener::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(openable, inside, outside, closeAfterPlayer));
    d.operation<&OpenableNPCOpener::LockDoors>();
}

IOpenableController* OpenableNPCOpener::Openable() const
{
    return openable ? openable.get() : object().findAbove<IOpenableController>();
}

void OpenableNPCOpener::LockDoors()
{
    const IOpenableController* const door = Openable();
    if (const auto model = door ? door->PropertyModel().get() : nullptr)
        model->isLocked.set(true);
}

void OpenableNPCOpener::onTriggerEntered(Collider& other)
{
    IOpenableController* const door = Openable();
    if (other.object().tag != "NPCOpenable" || !door)
        return;
    auto* const interactable = door->object().find<IInteractable>();
    if (_npcInside++ == 0 && interactable && interactable->IsSensorable()) {
        _wasSensorable = true;
        interactable->ClearSensorable();
        if (const auto* const npc = other.object().findAbove<NPCController>())
            npc->Senses().ForceOneShotVisibility(*interactable); // whoever walks into an open door notices it
    }
    door->OpenDoors(false);
}

void OpenableNPCOpener::onTriggerLeft(Collider& other)
{
    if (other.object().tag != "NPCOpenable" || _npcInside == 0 || --_npcInside > 0)
        return;
    IOpenableController* const door = Openable();
    if (!door)
        return;
    auto* const interactable = door->object().find<IInteractable>();
    if (std::exchange(_wasSensorable, false) && interactable)
        interactable->MakeSensorable();
    door->CloseDoors(false);
}

} // namespace nightlatch
