#pragma once

#include "Architecture/States/Binding.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Residents who leave go round it, and may come back from there: out of the player's sight.
class StreetCorner final : public Component
{
public:
    void describe(Description& d)
    {
        Component::describe(d);
        d.mark(AutoSceneBind(this, AutoBindingMode::SelfOnly));
    }
};

} // namespace nightlatch
