/*
 * Passes on the state of a single child after changing it, repeating it or limiting it in time.
 * UpdateChild() supplies the state; counters and times live in the node from frame to frame.
 */
#include "BehaviourTree/Nodes/Decorators.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch::Tolvex {

Node::State Failure::OnUpdate()
{
    const State result = UpdateChild();
    return result == State::Success ? State::Failure : result;
}

Node::State Succeed::OnUpdate()
{
    const State result = UpdateChild();
    // Without a child its result passes unchanged, here and in the inverter.
    return result == State::Failure && Child() ? State::Success : result;
}

Node::State Inverter::OnUpdate()
{
    const State result = UpdateChild();
    if (!Child() || result == State::Running)
        return result;
    return result == State::Success ? State::Failure : State::Success;
}

void Repeat::describe(Description& d)
{
    d.authored(NAMED(restartOnSuccess, restartOnFailure, maxRepeats));
}

Node::State Repeat::OnUpdate()
{
    const State result = UpdateChild();
    const bool isRepeated = result == State::Success ? restartOnSuccess : restartOnFailure;
    if (result == State::Running || !Child() || !isRepeated)
        return result;
    ++iterationCount;
    // Successes and failures that are repeated count alike. With maxRepeats at 3, the first two
    // rounds return Running and the third returns its own result.
    return maxRepeats > 0 && iterationCount >= maxRepeats ? result : State::Running;
}

void Timeout::describe(Description& d)
{
    d.authored(NAMED(duration));
}

void Timeout::OnStart()
{
    startTime = the<Frame>().time();
}

Node::State Timeout::OnUpdate()
{
    if (Child() && the<Frame>().time() - startTime > duration.Value()) {
        Child()->Abort();
        return State::Failure;
    }
    return UpdateChild();
}

void MinTimeNode::describe(Description& d)
{
    d.authored(NAMED(time, otherwise));
}

Node::State MinTimeNode::OnUpdate()
{
    const State result = UpdateChild();
    if (result != doubted || !Child()) {
        _time = 0;
        return result;
    }
    // With a time of 1 and frames of 0.4 seconds, the sums 0.4 and 0.8 still give otherwise, and
    // 1.2 gives the doubted result. A different result starts the sum again.
    _time += the<Frame>().seconds();
    return _time > time.Value() ? doubted : otherwise;
}

void MinTimeNode::OnStop()
{
    if (IsAborting())
        _time = 0; // else what goes on like this is believed at once the next time
}

} // namespace nightlatch::Tolvex
