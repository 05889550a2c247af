#pragma once

#include "Architecture/States/Binding.h"
#include "Architecture/States/ILifetime.h"
#include "engine/core/task.h"
#include "engine/scene/component.h"

/// Small helpers for trying things out, and names that content may hold though nothing comes of them any more.
namespace nightlatch {

/// Makes the NavigationAgent beside it follow something.
class DebugAgentFollowTarget final : public Component
{
public:
    void StartNavigation();
    void StopNavigation() { _isNavigating = false; }
    void describe(Description& d);

private:
    Task<> Follow();
    Ref<Object> _pathfindingTarget;
    bool _isNavigating = false;
};

struct TargetFrameRate final : Component
{
    void describe(Description& d) { Component::describe(d); }
};

struct SkillTooltipView final : Component
{
    void describe(Description& d) { Component::describe(d); }
};

struct SendPolice final : Component
{
    void SendPoliceButton() {}
    void describe(Description& d);
};

struct ShowOutOfEnergy final : Component
{
    void Show() {}
    void describe(Description& d);
};

struct EmptyController final : Owner, ILifetime
{
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}
    void describe(Description& d) { d.mark(RegisterInState(this, GameState::MainMenu)); }
};

} // namespace nightlatch
