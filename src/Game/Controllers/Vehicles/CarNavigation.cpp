#include "Game/Controllers/Vehicles/CarNavigation.h"

#include "engine/core/describe.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"
#include "engine/physics/collider.h"

namespace nightlatch {

void CarNavigation::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(_collider, cutter));
    d.runtime(NAMED(_isMoving, _stuckTime, _arrivals));
    d.operation<&CarNavigation::MoveTo>();
    d.operation<&CarNavigation::Warp>();
}

void CarNavigation::onCreated()
{
    if (!_navigationAI)
        _navigationAI = find<NavigationAgent>();
}

void CarNavigation::SetSolid(bool isSolid)
{
    if (_collider)
        _collider->setEnabled(isSolid);
    if (cutter)
        cutter->setEnabled(isSolid);
}

void CarNavigation::Warp(Vec3 position)
{
    _navigationAI->teleport(position);
}

void CarNavigation::MoveTo(Vec3 destination)
{
    SetSolid(false);
    _navigationAI->setDestination(destination);
    _navigationAI->isStopped = false;
    _navigationAI->canMove = true;
    _isMoving = true;
    _stuckTime = 0;
}

bool CarNavigation::HasArrived()
{
    const NavigationAgent& agent = *_navigationAI;
    const bool isAtEnd = !agent.isPathPending() && agent.hasReachedEndOfPath();
    if (agent.hasReachedDestination() || !isAtEnd) {
        _stuckTime = 0;
        return agent.hasReachedDestination();
    }
    _stuckTime += the<Frame>().seconds();
    return _stuckTime > 1;
}

void CarNavigation::onUpdate()
{
    if (_isMoving && HasArrived())
        ForceReachHere();
}

void CarNavigation::ForceReachHere()
{
    SetSolid(true);
    _navigationAI->isStopped = true;
    _isMoving = false;
    ++_arrivals;
    DestinationReached.raise();
}

void CarNavigation::ForceStop()
{
    _navigationAI->isStopped = true;
    _navigationAI->canMove = false;
    _isMoving = false;
}

} // namespace nightlatch
