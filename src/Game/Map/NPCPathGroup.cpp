/*
 * Looks up paths and out waypoints in the lists authored for the group; GetRandomPath keeps its
 * last draw in _last.
 */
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

NPCWaypoint* NPCPathGroup::GetFarestOutPoint(Vec3 position, const std::function<bool(Vec3)>& isTaken) const
{
    NPCWaypoint* farthest = nullptr;
    std::pair<bool, float> best; // whether it is free, and how far away
    for (const Ref<NPCWaypoint>& waypoint : outWaypoints) {
        if (!waypoint)
            continue;
        const Vec3 place = waypoint->object().position();
        // Pairs compare the flag first, so a free waypoint 5 away beats a taken one 50 away.
        const std::pair<bool, float> its(!isTaken || !isTaken(place), length(place - position));
        // With >= even a taken waypoint at distance 0 beats the initial (false, 0), and of equals
        // the later one wins.
        if (its >= best)
            farthest = waypoint.get(), best = its;
    }
    return farthest ? farthest : ExitWaypoint();
}

} // namespace nightlatch
