/*
 * Chooses a waypoint from the path's authored list at random, by order or by distance, and finds
 * the group above the path in the scene.
 */
#include "Game/Map/NPCPath.h"

#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/Nearest.h"
#include "Game/Map/PickAnother.h"
#include "engine/scene/object.h"

namespace nightlatch {

void NPCPath::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(id, centralWaypoint, waypoints));
}

NPCPathGroup* NPCPath::Group() const
{
    return object().findAbove<NPCPathGroup>();
}

NPCWaypoint* NPCPath::GetRandomWaypoint()
{
    return PickAnother(waypoints, _last);
}

NPCWaypoint* NPCPath::GetNextWaypoint(const NPCWaypoint& waypoint) const
{
    if (waypoints.empty())
        return nullptr;
    const auto found = std::find(waypoints.begin(), waypoints.end(), &waypoint);
    // With A, B and C in the list, B gives C, while C and a stranger both give A. The test for
    // end() comes first because found + 1 is not valid there.
    const bool isLast = found == waypoints.end() || found + 1 == waypoints.end();
    return isLast ? waypoints.front().get() : (found + 1)->get();
}

NPCWaypoint* NPCPath::GetNearestWaypoint(Vec3 position) const
{
    return Nearest(waypoints, position);
}

} // namespace nightlatch
