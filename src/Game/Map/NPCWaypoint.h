#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

class NPCPath;
class NPCPathGroup;
class NPCWaypointExtension;

/// A place that people walk to. It belongs to the path and the group above it, if there are any.
class NPCWaypoint final : public Component
{
public:
    enum class WaypointPlace { Whatever, Inside, Outside }; // of the house

    NPCPath* Path() const;                   // or none
    NPCPathGroup* Group() const;             // or none
    NPCWaypointExtension* Extension() const; // what people do here; or none
    WaypointPlace Place() const { return place; }
    bool IsPlace(WaypointPlace wanted) const { return wanted == WaypointPlace::Whatever || wanted == place; }
    bool IsStandalone() const { return !Path(); }
    /// On its path; none when it stands alone.
    NPCWaypoint* Next() const;

    void describe(Description& d);

private:
    WaypointPlace place = WaypointPlace::Whatever;
};

} // namespace nightlatch
