/*
 * Publishes the fields and operations of the debugging components, and runs a loop that sends a
 * NavigationAgent after a target about ten times a second. StartNavigation sets a flag, Follow
 * goes on while the flag and the target last, and StopNavigation merely clears the flag.
 */
#include "Game/UI/Utility/DebugComponents.h"

#include "engine/core/frame.h"
#include "engine/navigation/agent.h"

namespace nightlatch {

void DebugAgentFollowTarget::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(_pathfindingTarget));
    d.operation<&DebugAgentFollowTarget::StartNavigation>();
    d.operation<&DebugAgentFollowTarget::StopNavigation>();
}

void DebugAgentFollowTarget::StartNavigation()
{
    // A start while the flag is already set begins no second loop.
    if (!std::exchange(_isNavigating, true))
        Follow().detach();
}

Task<> DebugAgentFollowTarget::Follow()
{
    while (_isNavigating && _pathfindingTarget) {
        find<NavigationAgent>()->setDestination(_pathfindingTarget->position());
        co_await seconds(0.1f);
    }
    // Needed when the target has gone: with the flag still set, a later start would do nothing.
    _isNavigating = false;
}

void WireSphereDrawer::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(_gizmoRadius, _gizmoColor, _showGizmos));
}

void SendPolice::describe(Description& d)
{
    Component::describe(d);
    d.operation<&SendPolice::SendPoliceButton>();
}

void ShowOutOfEnergy::describe(Description& d)
{
    Component::describe(d);
    d.operation<&ShowOutOfEnergy::Show>();
}

} // namespace nightlatch
