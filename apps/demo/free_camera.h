#pragma once

#include "engine/scene/object.h"

namespace engine {

/// Flies through a scene: W, A, S, D, Q and E move it, and the mouse or a finger turns it while held down.
class FreeCamera : public Component
{
public:
    void describe(Description& d);

protected:
    void onUpdate() override;
};

} // namespace engine
