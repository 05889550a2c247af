#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

#include <functional>
#include <string_view>
#include <vector>

namespace nightlatch {

class NPCPath;
class NPCWaypoint;

/// All ways of a house, or of a part of the street.
class NPCPathGroup final : public Component
{
public:
    const std::vector<Ref<NPCPath>>& Paths() const { return paths; }
    NPCWaypoint* ExitWaypoint() const { return exitWaypoint.get(); }                   // by which residents leave
    const std::vector<Ref<NPCWaypoint>>& OutWaypoints() const { return outWaypoints; } // to which they go then
    const std::vector<Ref<NPCWaypoint>>& SearchWaypoints() const { return searchWaypoints; }

    // None where there is no such thing.
    NPCPath* GetRandomPath(); // not the same twice in a row
    NPCPath* GetPath(std::string_view id) const;
    /// The out waypoint that is farthest away, if possible of those that are not taken; the exit when there is none.
    NPCWaypoint* GetFarestOutPoint(Vec3 position, const std::function<bool(Vec3)>& isTaken = {}) const;

    void describe(Description& d);

private:
    std::vector<Ref<NPCPath>> paths;
    Ref<NPCWaypoint> exitWaypoint;
    std::vector<Ref<NPCWaypoint>> outWaypoints, searchWaypoints;
    std::size_t _last = std::size_t(-1); // that was drawn
};

} // namespace nightlatch
