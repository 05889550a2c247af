/*
 * Changes a component's own flag and lets the running scenes settle what follows. The flag is
 * stored first, and setting the value it already has does nothing.
 */
#include "engine/scene/component.h"

#include "engine/core/runtime.h"
#include "engine/scene/running.h"

namespace engine {

Component::~Component() = default;

void Component::setEnabled(bool isEnabled)
{
    if (enabled == isEnabled)
        return;
    enabled = isEnabled;
    if (enabled || isOn) // disabling creates nobody
        the<Scenes>().running->settle(*this);
}

void Component::describe(Description& d)
{
    d.computed<&Component::isEnabled, &Component::object>();
    d.operation<&Component::setEnabled>();
}

} // namespace engine
