/*
 * Splits a flow into sub-flows, joins them again and cancels them by handle. A sub-flow carries
 * its own handle in a variable, so that the join can mark it invalid when the sub-flow arrives.
 * The join keeps, for each run, the set of entries reached, and the main flow waits there until it
 * is complete.
 */
#include "GraphUtils/Concurrency/SubFlows.h"

#include "engine/core/frame.h"
#include "engine/core/log.h"

#include <set>

namespace nightlatch {

namespace {

constexpr const char* handleVariable = "_SubFlowHandle";
constexpr int mostSubFlows = 100;

SubFlowHandle* HandleOf(Flow& flow)
{
    const Value* const handle = flow.variable(handleVariable);
    return handle ? handle->object<SubFlowHandle>() : nullptr;
}

/// The entries at which flows have come since the last time that all were there.
using Reached = std::set<const ControlInput*>;

} // namespace

void SplitCoroutineUnit::define(Ports& ports)
{
    subFlows.resize(std::size_t(std::clamp(subFlowCount, 0, mostSubFlows)));
    handles.resize(collectHandles ? subFlows.size() : 0);
    ports.add(in, "enter");
    ports.add(mainFlow, "Main Flow");
    ports.addEach(subFlows, "Sub-Flow {0}", 1, Ports::Then::End);
    ports.addEach(handles, "Handle {0}", 1);
}

const ControlOutput* SplitCoroutineUnit::enter(Flow& flow, const ControlInput&) const
{
    if (!flow.isRunning())
        throw std::logic_error("only a flow that may wait can be split");
    for (std::size_t i = 0; i < subFlows.size(); ++i) {
        const std::shared_ptr<Flow> subFlow = flow.split();
        // Cleared even when no handles are collected: a handle left over from the parent flow
        // would otherwise be marked invalid when this sub-flow reaches a join.
        Value& handle = subFlow->makeVariable(handleVariable);
        handle = {};
        if (collectHandles) {
            handle = Value::share(std::make_shared<SubFlowHandle>(SubFlowHandle{subFlow}));
            flow.set(handles[i], handle);
        }
        // Comes last, because the sub-flow runs at once up to its first wait and may need its
        // handle by then.
        subFlow->begin(subFlows[i]);
    }
    return &mainFlow;
}

void SplitCoroutineUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Split Coroutine"});
    d.authored(NAMED(subFlowCount, collectHandles));
}

void JoinCoroutineWaitUnit::define(Ports& ports)
{
    subFlows.resize(std::size_t(std::clamp(subFlowCount, 0, mostSubFlows)));
    ports.add(in, "Main Flow");
    ports.addEach(subFlows, "Sub-Flow {0}", 1);
    ports.add(exit, "exitMain");
    ports.add(onCancel, "onCancel", Ports::Then::End);
}

Task<const ControlOutput*> JoinCoroutineWaitUnit::wait(Flow& flow, const ControlInput& at) const
{
    // Being a set, it counts an entry once, however many flows come to it.
    flow.here.run->dataOf<Reached>(*this).insert(&at);
    if (&at == &in)
        return AwaitCoroutine(flow);
    if (SubFlowHandle* const handle = HandleOf(flow))
        handle->isValid = false;
    return doneTask<const ControlOutput*>(nullptr); // it ends here
}

Task<const ControlOutput*> JoinCoroutineWaitUnit::AwaitCoroutine(Flow& flow) const
{
    Reached& reached = flow.here.run->dataOf<Reached>(*this);
    // The main entry counts too: with 2 sub-flows, 3 entries must have been reached, and 2 are not
    // enough.
    const auto areAllHere = [&] { return reached.size() > subFlows.size(); };
    if (!areAllHere())
        co_await until(areAllHere);
    // Emptied so that a later pass through the same join, as in a loop, waits afresh.
    reached.clear();
    co_return &exit;
}

void JoinCoroutineWaitUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Join Coroutine"});
    d.authored(NAMED(subFlowCount));
}

void CancelCoroutineUnit::define(Ports& ports)
{
    ActionUnit::define(ports);
    ports.add(handle, "Sub-Flow Handle");
}

void CancelCoroutineUnit::act(Flow& flow) const
{
    const Value value = flow.read(handle);
    SubFlowHandle* const target = value.object<SubFlowHandle>();
    if (!target || !target->isValid) {
        logError("Trying to cancel invalid coroutine handle...");
        return;
    }
    // Marked before cancelling, so a second attempt with this handle ends in the error above.
    target->isValid = false;
    if (const auto subFlow = target->flow.lock()) // it may have ended, and what split off it go on
        subFlow->cancel();
}

} // namespace nightlatch
