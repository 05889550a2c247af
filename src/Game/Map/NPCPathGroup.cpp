#include "Game/Map/NPCPathGroup.h"

#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/PickAnother.h"
#include "engine/scene/object.h"

namespace nightlatch {

void NPCPathGroup::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(paths, exitWaypoint, outWaypoints, searchWaypoints));
}

NPCPath* NPCPathGroup::GetRandomPath()
{
    return PickAnother(paths, _last);
}

NPCPath* NPCPathGroup::GetPath(std::string_view id) const
{
    for (const Ref<NPCPath>& path : paths)
        if (path && path->Id() == id)
            return path.get();
    return nullptr;
}

NPCWaypoint* NPCPathGroup::GetFarestOutPoint(Vec3 position) const
{
    NPCWaypoint* farthest = nullptr;
    float distance = 0;
    for (const Ref<NPCWaypoint>& waypoint : outWaypoints) {
        const float itsDistance = waypoint ? length(waypoint->object().position() - position) : 0;
        if (waypoint && itsDistance >= distance)
            farthest = waypoint.get(), distance = itsDistance;
    }
    return farthest ? farthest : ExitWaypoint();
}

} // namespace nightlatch
