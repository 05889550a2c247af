#pragma once

#include "Architecture/States/Binding.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// From here the police come: out of the player's sight.
class PoliceCarSpawnpoint final : public Component
{
public:
    void describe(Description& d)
    {
        Component::describe(d);
        d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    }
};

} // namespace nightlatch
