#include "Game/Controllers/NPCs/OpenableNPCOpener.h"

#include "Data/World/Openable.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "engine/navigation/agent.h"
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

/// Who only walks past a door, or turns round before it, leaves it alone. Where he wants to go in the end tells
/// nothing: the garden behind the house lies on the hall's side of its front door.
bool OpenableNPCOpener::IsOnHisWay(const Collider& probe) const
{
    constexpr float timeToOpen = 0.8f; // seconds until he can pass
    constexpr float inFrame = 0.25f;   // metres: he stands where the leaf shuts
    const auto* const agent = probe.object().findAbove<NavigationAgent>();
    if (!agent)
        return true;
    const auto side = [this](Vec3 place) { return dot(place - object().position(), object().forward()); };
    const Vec3 here = agent->object().position();
    return std::abs(side(here)) < inFrame || (side(here) > 0) != (side(here + agent->velocity() * timeToOpen) > 0);
}

void OpenableNPCOpener::onTriggerStayed(Collider& other)
{
    IOpenableController* const door = Openable();
    if (other.object().tag != "NPCOpenable" || !door)
        return;
    const bool goesThrough = IsOnHisWay(other);
    if (goesThrough)
        door->OpenDoors(false); // again, if somebody has closed it before his nose
    _shutsIt = _shutsIt || goesThrough || door->IsOpen();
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
    onTriggerStayed(other);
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
    if (std::exchange(_shutsIt, false))
        door->CloseDoors(false);
}

} // namespace nightlatch
