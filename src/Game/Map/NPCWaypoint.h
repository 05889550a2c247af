#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

class NPCPath;
class NPCPathGroup;

/// A place that people walk to. It belongs to the path and the group above it, if there are any.
class NPCWaypoint final : public Component
{
public:
    enum class WaypointPlace { Whatever, Inside, Outside }; // of the house

    NPCPath* Path() const;       // or none
    NPCPathGroup* Group() const; // or none
    WaypointPlace Place() const { return place; }
    bool IsPlace(WaypointPlace wanted) const { return place == WaypointPlace::Whatever || place == wanted; }
    bool IsStandalone() const { return !Path(); }
    /// On its path; none when it stands alone.
    NPCWaypoint* Next() const;

    void describe(Description& d);

private:
    WaypointPlace place = WaypointPlace::Whatever;
};

} // namespace nightlatch
