#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/component.h"

namespace nightlatch {

class NPCPath;
class NPCWaypoint;

/// A part of the city, and the way that a police car takes through it.
class PolicePatrolArea final : public Component
{
public:
    NPCPath* Path() const { return path.get(); }
    /// Around the object, whichever way that is turned.
    engine::Bounds Bounds() const;

    /// To which the car that patrols here goes next.
    Ref<NPCWaypoint> CurrentWaypoint;

    void describe(Description& d);

private:
    Ref<NPCPath> path;
    Vec3 size{20, 20, 20}; // metres
};

} // namespace nightlatch
