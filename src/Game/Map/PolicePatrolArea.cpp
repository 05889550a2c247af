/*
 * Gives the patrol area its box, centred on the object.
 */
#include "Game/Map/PolicePatrolArea.h"

#include "Architecture/States/Binding.h"
#include "engine/scene/object.h"

namespace nightlatch {

void PolicePatrolArea::describe(Description& d)
{
    Component::describe(d);
    d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    d.authored(NAMED(path, size));
}

Bounds PolicePatrolArea::Bounds() const
{
    const Vec3 centre = object().position();
    // At (100, 0, 50) the default size gives (90, -10, 40) to (110, 10, 60).
    return {centre - size / 2, centre + size / 2};
}

} // namespace nightlatch
