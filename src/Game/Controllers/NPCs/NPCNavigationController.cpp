/*
 * Takes somebody to a destination through the NavigationAgent on his object and decides when the
 * trip is over. MoveTo starts a trip, onUpdate watches it, and Arrive ends it and raises
 * DestinationReached; after that onUpdate rests until the next MoveTo. A trip that gets nowhere is
 * ended as well, so whoever waits for the event is not kept waiting by a blocked way.
 */
#include "Game/Controllers/NPCs/NPCNavigationController.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr float standing = 0.25f;                // metres that he may be pushed about without getting anywhere
constexpr float patienceAtEnd = 1, patience = 5; // seconds

} // namespace

void NPCNavigationController::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(DestinationReached));
    d.computed<&NPCNavigationController::CurrentSpeed>();
    d.computed<&NPCNavigationController::HasReachedDestination>();
    d.operation<&NPCNavigationController::MoveTo>();
    d.operation<&NPCNavigationController::Warp>();
    d.operation<&NPCNavigationController::ForceReachHere>();
}

NavigationAgent& NPCNavigationController::Agent() const
{
    if (!_ai)
        _ai = find<NavigationAgent>();
    return _ai ? *_ai : throw std::logic_error(object().name + " has no NavigationAgent");
}

float NPCNavigationController::CurrentSpeed() const
{
    // Capped by the mode: with a walkSpeed of 1, somebody shoved along at 3 still reports 1.
    return std::min(ModeSpeed(), length(Agent().velocity()));
}

void NPCNavigationController::MoveTo(Vec3 destination)
{
    _destination = destination;
    _hasReachedDestination = false;
    _stuckTime = 0;
    Agent().setDestination(destination);
}

void NPCNavigationController::Warp(Vec3 position)
{
    Agent().teleport(position);
}

void NPCNavigationController::ForceReachHere()
{
    // His own place becomes the destination, so that the agent no longer pulls towards the old
    // one.
    _destination = object().position();
    Agent().setDestination(_destination);
    Arrive();
}

void NPCNavigationController::Enable()
{
    setEnabled(true);
    Agent().isStopped = false;
}

void NPCNavigationController::Disable()
{
    setEnabled(false);
    Agent().isStopped = true;
}

void NPCNavigationController::Arrive()
{
    _stuckTime = 0;
    // Set before the event, because a listener may call MoveTo at once, and its new trip must not
    // be marked as reached afterwards.
    _hasReachedDestination = true;
    DestinationReached.invoke();
}

void NPCNavigationController::onUpdate()
{
    if (_hasReachedDestination)
        return;
    NavigationAgent& agent = Agent();
    agent.maxSpeed = ModeSpeed();
    const float seconds = the<Frame>().seconds();
    if (agent.hasReachedDestination())
        Arrive();
    else if (agent.hasReachedEndOfPath()) {
        // The path ends short of the destination; he waits a second there before it counts as
        // reached.
        _stuckTime += seconds;
        if (_stuckTime > patienceAtEnd)
            Arrive();
    } else if (length(object().position() - _stuckPlace) < standing) {
        // _stuckPlace moves only once he is 0.25 metres away from it, so jostling on the spot
        // counts as standing. At 0.1 metres a second he gets clear in 2.5 seconds and goes on; at
        // 0.04 he has made 0.2 metres after 5 seconds and gives up.
        _stuckTime += seconds;
        if (_stuckTime > patience)
            ForceReachHere();
    } else {
        _stuckTime = 0;
        _stuckPlace = object().position();
    }
}

} // namespace nightlatch
