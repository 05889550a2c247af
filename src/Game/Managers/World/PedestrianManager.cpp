/*
 * Populates the streets once, when the component starts. It walks the path groups in order, tosses
 * a coin for each path while there is room, and puts a temporary NPC at a random waypoint of each
 * chosen path. The NPC manager does the spawning; this class only adds the path and the pedestrian
 * behaviour.
 */
#include "Game/Managers/World/PedestrianManager.h"

#include "Architecture/States/Binding.h"
#include "Configurations/NPCConfiguration.h"
#include "Data/World/NPC.h"
#include "Game/Interfaces/World/INPCController.h"
#include "Game/Interfaces/World/INPCManager.h"
#include "Game/Managers/World/NPCManager.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "engine/core/random.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

void PedestrianManager::describe(Description& d)
{
    Component::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(pathGroups, MaxNPCCount));
}

void PedestrianManager::onStarted()
{
    int count = 0;
    for (const Ref<NPCPathGroup>& group : pathGroups) {
        if (!group)
            continue;
        // The limit holds across all groups together. With the default of 5, eight paths give
        // about four people, while twenty would give about ten and are therefore cut off at five.
        for (const Ref<NPCPath>& path : group->Paths())
            if (path && count < MaxNPCCount && the<Random>().below(2) == 1) {
                CreatePedestrian(*path);
                ++count;
            }
    }
}

void PedestrianManager::CreatePedestrian(NPCPath& path)
{
    const NPCWaypoint* const waypoint = path.GetRandomWaypoint();
    if (!waypoint)
        return;
    const ModelPtr<NPC> pedestrian = MakeTemporaryNPC(*_configuration->PedestrianBaseModel);
    INPCController& controller = _npcManager->Spawn(*pedestrian, waypoint->object().position());
    // The path is set first, so it is already in place when the behaviour is bound.
    controller.Path = &path;
    controller.BindBehaviour(NPCBehaviour::Pedestrian);
}

} // namespace nightlatch
