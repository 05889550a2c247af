/*
 * Marks a place for a car with a flag, authored and open to change by other code, and reads the
 * position from the object at each call.
 */
#pragma once

#include "Architecture/States/Binding.h"
#include "engine/scene/component.h"
#include "engine/scene/object.h"

namespace nightlatch {

/// Where a car may stop.
class ParkingSpot final : public Component
{
public:
    bool IsAvailable = true;
    Vec3 WorldPosition() const { return object().position(); }

    void describe(Description& d)
    {
        Component::describe(d);
        d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
        d.authored(NAMED(IsAvailable));
    }
};

} // namespace nightlatch
