/*
 * Implements the basic steps of a graph: choosing, waiting, repeating and calling another graph.
 * Each step registers its ports in define(), reads its inputs through the flow that comes by, and
 * answers with the output where that flow goes on. Steps that take time do so as coroutines, which
 * answer once their wait is over.
 */
#include "engine/graph/units.h"

#include "engine/graph/flow.h"

#include <stdexcept>

namespace engine {

void If::define(Ports& ports)
{
    ports.add(in, "enter");
    ports.add(condition, "condition");
    ports.add(yes, "then");
    ports.add(no, "else");
}

const ControlOutput* If::enter(Flow& flow, const ControlInput&) const
{
    return isTrue(flow.read(condition)) ? &yes : &no;
}

void Wait::define(Ports& ports)
{
    WaitUnit::define(ports);
    ports.add(time, "seconds");
    ports.add(real, "real", false);
}

Task<const ControlOutput*> Wait::wait(Flow& flow, const ControlInput&) const
{
    // Both inputs are read once, before the wait begins, so later changes to them do not alter a
    // wait under way.
    const Pace pace = flow.read<bool>(real) ? Pace::Real : Pace::Game;
    const float length = flow.read<float>(time);
    co_await seconds(length, pace);
    co_return &exit;
}

void WaitUntil::define(Ports& ports)
{
    WaitUnit::define(ports);
    ports.add(condition, "condition");
}

Task<const ControlOutput*> WaitUntil::wait(Flow& flow, const ControlInput&) const
{
    // An exception in the condition is kept and counts as the end of the wait, so that it leaves
    // through this coroutine and not through whoever polls the condition.
    std::exception_ptr failure; // ends the wait
    const auto isOver = [&] {
        try {
            return isTrue(flow.read(condition));
        } catch (...) {
            failure = std::current_exception();
            return true;
        }
    };
    if (!isOver())
        co_await until(isOver);
    if (failure)
        std::rethrow_exception(failure);
    co_return &exit;
}

void ForEach::define(Ports& ports)
{
    ports.add(in, "enter");
    ports.add(list, "list");
    ports.add(element, "element");
    // As a branch, the body ends after its own steps. Otherwise each round would also run the
    // steps that follow the loop.
    ports.add(body, "do", Ports::Then::End);
    ports.add(exit, "exit");
}

const ControlOutput* ForEach::enter(Flow& flow, const ControlInput&) const
{
    const Value elements = flow.read(list);
    for (const Value& each : elements.list()) {
        // The element is set before the body that reads it. An empty list sets nothing and goes
        // straight to `exit`.
        flow.set(element, each);
        flow.follow(body);
    }
    return &exit;
}

void RunGraph::define(Ports& ports)
{
    WaitUnit::define(ports);
    ports.add(graph, "graph");
    ports.add(input, "Input", {});
    ports.add(result, "Result");
}

static std::shared_ptr<const Graph> graphAt(const std::string& address)
{
    if (const Asset<Graph> found = loadAssetNow<Graph>(address))
        return found;
    throw std::runtime_error("there is no graph " + address);
}

Task<const ControlOutput*> RunGraph::wait(Flow& flow, const ControlInput&) const
{
    Value value = flow.read(input);
    const auto called = graphAt(flow.read<std::string>(graph));
    // The same local goes in as the input and is stored afterwards as the result, so it has to
    // outlive the awaited call.
    const Task<> call = flow.call(called, value);
    co_await call;
    flow.set(result, std::move(value));
    co_return &exit;
}

// Calls the graph to its end within this step, on behalf of the same scene object, and stores what
// it returns.
const ControlOutput* RunGraph::enter(Flow& flow, const ControlInput&) const
{
    const auto called = graphAt(flow.read<std::string>(graph));
    flow.set(result, callGraph(called, flow.read(input), flow.here.run->object.get()));
    return &exit;
}

} // namespace engine
