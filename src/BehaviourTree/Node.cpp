/*
 * Drives the life of a node: Bind initializes it once, Update starts, asks and stops it, Abort
 * stops it early, and Cleanup undoes the initialization.
 */
#include "BehaviourTree/Node.h"

#include "engine/scope/scope.h"

#include <utility>

namespace nightlatch::Tolvex {

Node::State Node::Update()
{
    if (!started) {
        // A deed put off here stays unstarted, so a later Abort won't call its OnStop.
        if (context && context->isDeciding && IsDeed())
            return state = State::Running; // from the next frame on
        OnStart();
        started = true;
    }
    state = OnUpdate();
    if (state != State::Running) {
        OnStop();
        started = false;
    }
    return state;
}

void Node::Abort()
{
    if (started) {
        isAborting = true;
        OnStop();
        started = isAborting = false;
    }
    for (const auto& child : children)
        child->Abort();
}

void Node::Bind(const Context& itsContext, Blackboard& itsBlackboard)
{
    context = &itsContext;
    blackboard = &itsBlackboard;
    if (!std::exchange(isInitialized, true)) {
        // Injected before OnInit, which may already need the services.
        if (context->container)
            context->container->inject(this);
        OnInit();
    }
    for (const auto& child : children)
        child->Bind(itsContext, itsBlackboard);
}

void Node::Cleanup()
{
    // Children first, the reverse of Bind.
    for (const auto& child : children)
        child->Cleanup();
    if (std::exchange(isInitialized, false))
        OnCleanup();
}

} // namespace nightlatch::Tolvex
