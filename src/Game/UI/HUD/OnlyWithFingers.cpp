/*
 * Switches its object off once, at creation, if isMobile equals isOpposite; the default of false
 * thus keeps it on mobile only.
 */
#include "Game/UI/HUD/OnlyWithFingers.h"

#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"

namespace nightlatch {

void OnlyWithFingers::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(isOpposite));
}

void OnlyWithFingers::onCreated()
{
    if (the<Input>().isMobile == isOpposite)
        object().setActive(false);
}

} // namespace nightlatch
