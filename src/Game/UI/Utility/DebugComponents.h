#pragma once

#include "Architecture/States/Binding.h"
#include "Architecture/States/ILifetime.h"
#include "engine/core/task.h"
#include "engine/core/values.h"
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

/// The viewer shows a ball of wire around the object, to see how far something reaches. The game shows nothing.
struct WireSphereDrawer final : Component
{
    float _gizmoRadius = 1;
    Color _gizmoColor{1, 0, 0, 1};
    bool _showGizmos = true;
    void describe(Description& d);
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
