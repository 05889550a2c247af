/*
 * Joins the states of several children into one result for their parent. Progress is kept in the
 * node between frames: OnStart() sets it and OnUpdate() goes on from it, so the two must run in
 * that order. Children still running are aborted when another takes over or a failure settles the
 * outcome.
 */
#include "BehaviourTree/Nodes/Composites.h"

#include "engine/core/random.h"
#include "engine/core/runtime.h"

namespace nightlatch::Tolvex {

Node::State Sequencer::OnUpdate()
{
    // Children that succeed are passed within one call, while a running one keeps current in place
    // for the next frame. Without children this succeeds.
    for (; current < children.size(); ++current)
        if (const State result = children[current]->Update(); result != State::Success)
            return result;
    return State::Success;
}

Node::State Selector::OnUpdate()
{
    for (; current < children.size(); ++current)
        if (const State result = children[current]->Update(); result != State::Failure)
            return result;
    return State::Failure;
}

Node::State InterruptSelector::OnUpdate()
{
    // With three children and the third running, previous is 2. If the first now returns Running,
    // the loop ends with current at 1, the decrement makes it 0, and child 2 is aborted.
    const std::size_t previous = current;
    const bool isRunning = previous < children.size() && children[previous]->IsStarted() &&
                           children[previous]->LastState() == State::Running;
    const bool wasDeciding = context && context->isDeciding;
    State result = State::Failure;
    for (current = 0; current < children.size() && result == State::Failure; ++current) {
        // The flag is raised only for children before the running one; an outer selector's value
        // stays in force and is put back afterwards.
        if (context)
            context->isDeciding = wasDeciding || (isRunning && current < previous);
        result = children[current]->Update();
    }
    if (context)
        context->isDeciding = wasDeciding;
    if (result != State::Failure)
        --current;
    if (previous != current && isRunning)
        children[previous]->Abort();
    return result;
}

void RandomSelector::OnStart()
{
    current = std::size_t(the<Random>().below(int(children.size())));
}

Node::State RandomSelector::OnUpdate()
{
    return current < children.size() ? children[current]->Update() : State::Failure;
}

Node::State Parallel::OnUpdate()
{
    bool isRunning = false;
    for (std::size_t i = 0; i < children.size(); ++i) {
        // A finished child is not updated again while the others go on.
        if (childrenLeftToExecute[i] != State::Running)
            continue;
        childrenLeftToExecute[i] = children[i]->Update();
        if (childrenLeftToExecute[i] == State::Failure) {
            for (std::size_t other = 0; other < children.size(); ++other)
                if (childrenLeftToExecute[other] == State::Running)
                    children[other]->Abort();
            return State::Failure;
        }
        isRunning |= childrenLeftToExecute[i] == State::Running;
    }
    return isRunning ? State::Running : State::Success;
}

void Switch::describe(Description& d)
{
    d.authored(NAMED(index, interruptable));
}

Node::State Switch::OnUpdate()
{
    const auto chosen = [this] {
        // A number outside the children, such as -1, chooses none, and the node fails.
        return currentIndex >= 0 && std::size_t(currentIndex) < children.size()
                   ? children[std::size_t(currentIndex)].get()
                   : nullptr;
    };
    if (interruptable && index.Value() != currentIndex) {
        if (Node* const before = chosen())
            before->Abort();
        currentIndex = index.Value();
    }
    Node* const child = chosen();
    return child ? child->Update() : State::Failure;
}

} // namespace nightlatch::Tolvex
