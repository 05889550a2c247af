#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Switches the AudioModelPlayer beside it on and off.
class Radio final : public Component
{
public:
    void Use();
    void describe(Description& d);
};

} // namespace nightlatch
