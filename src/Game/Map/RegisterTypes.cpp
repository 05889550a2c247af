/*
 * Registers the map components with the engine's type registry in one call, and has spawn points
 * named for graphs.
 */
#include "Game/Map/RegisterTypes.h"

#include "Game/Map/ItemSpawnpoint.h"
#include "Game/Map/ModiffableByIntel.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/NPCWaypointExtension.h"
#include "Game/Map/ParkingSpot.h"
#include "Game/Map/PoliceCarSpawnpoint.h"
#include "Game/Map/PolicePatrolArea.h"
#include "Game/Map/TrapSpawnpoint.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterMapTypes(Types& types)
{
    // NPCWaypointExtension has pure virtual methods, so no object of it can exist; its two
    // concrete kinds stand here instead.
    types.add<WaypointAnimationExtension, WaypointLookAroundExtension>();
    types.add<NPCPath, NPCPathGroup, NPCWaypoint, ParkingSpot, PoliceCarSpawnpoint, PolicePatrolArea>();
    types.add<ItemSpawnpoint, TrapSpawnpoint, ModiffableByIntel>();
    NameSpawnpointsForGraphs(types);
}

} // namespace nightlatch
