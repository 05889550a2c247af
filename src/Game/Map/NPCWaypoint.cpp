/*
 * Looks up a waypoint's path, group and extension through the scene objects at each call instead
 * of storing them.
 */
#include "Game/Map/NPCWaypoint.h"

#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypointExtension.h"
#include "engine/scene/object.h"

namespace nightlatch {

void NPCWaypoint::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(place));
}

NPCPath* NPCWaypoint::Path() const
{
    return object().findAbove<NPCPath>();
}

NPCPathGroup* NPCWaypoint::Group() const
{
    return object().findAbove<NPCPathGroup>();
}

NPCWaypointExtension* NPCWaypoint::Extension() const
{
    return object().find<NPCWaypointExtension>();
}

NPCWaypoint* NPCWaypoint::Next() const
{
    // A waypoint below a path that does not list it gets that path's first waypoint.
    const NPCPath* const path = Path();
    return path ? path->GetNextWaypoint(*this) : nullptr;
}

} // namespace nightlatch
