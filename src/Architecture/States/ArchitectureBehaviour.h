#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// A behaviour in a scene that takes part in its state: it is injected before it is first enabled, hears signals, and
/// is enabled when the state's services run.
class ArchitectureBehaviour : public Component
{
};

} // namespace nightlatch
