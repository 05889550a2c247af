#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

#include <string>
#include <vector>

namespace nightlatch {

class NPCPathGroup;
class NPCWaypoint;

/// A way that people walk round and round. An NPC's housePaths name those that a tenant takes at home.
class NPCPath final : public Component
{
public:
    const std::string& Id() const { return id; }
    const std::vector<Ref<NPCWaypoint>>& Waypoints() const { return waypoints; }
    NPCWaypoint* Central() const { return centralWaypoint.get(); } // or none
    NPCPathGroup* Group() const;                                   // or none

    // None on a path without waypoints.
    NPCWaypoint* GetRandomWaypoint(); // not the same twice in a row
    /// After the last one, or one of another path, comes the first.
    NPCWaypoint* GetNextWaypoint(const NPCWaypoint& waypoint) const;
    NPCWaypoint* GetNearestWaypoint(Vec3 position) const;

    void describe(Description& d);

private:
    std::string id;
    Ref<NPCWaypoint> centralWaypoint;
    std::vector<Ref<NPCWaypoint>> waypoints;
    std::size_t _last = std::size_t(-1); // that was drawn
};

} // namespace nightlatch
