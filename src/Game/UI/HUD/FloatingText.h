#pragma once

#include "XGUI/Nametags/XAttacher3D.h"
#include "engine/core/task.h"

#include <string>

namespace nightlatch {

/// A few words that rise from a place in the world and are gone, and their object with them.
class FloatingText final : public Component
{
public:
    float height = 0.3f;   // metres that they rise
    float duration = 1.6f; // seconds that they are seen

    void Show(const std::string& text) { Rise(text).detach(); }

    void describe(Description& d);

private:
    Task<> Rise(std::string text);
};

} // namespace nightlatch
