#pragma once

#include "Utils/Engine.h"
#include "engine/scene/component.h"

namespace nightlatch {

/// Shows what its CanvasGroup holds only to who could press it. Whoever looks around with the mouse can't, and it
/// doesn't come for as long as a window has the mouse.
class OnlyWithPointer final : public Component
{
public:
    void describe(Description& d) { Component::describe(d); }

protected:
    void onUpdate() override;
};

} // namespace nightlatch
