/*
 * Runs graphs either to their end for a value or as flows that go on over many frames. The list of
 * running flows holds weak pointers, so it keeps no flow alive and may contain expired entries.
 * Being in that list is what makes a flow stoppable, both by StopAllMacroCoroutines and through
 * its handler.
 */
#include "GraphUtils/Macro/MacroRunner.h"

#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/graph/flow.h"

namespace nightlatch {

namespace {

std::shared_ptr<const Graph> GraphOf(const AssetResource& asset)
{
    if (auto graph = asset.GetAs<Graph>())
        return graph;
    throw std::runtime_error("there is no macro " + asset.guid);
}

} // namespace

bool CoroutineHandler::isValid() const
{
    const auto running = flow.lock();
    // An unregistered flow counts as invalid even while it runs, so Dispose leaves it alone.
    return running && running->isRunning() && the<MacroRunner>().IsRegistered(*running);
}

void CoroutineHandler::Dispose()
{
    if (isValid())
        flow.lock()->cancel();
}

Value MacroRunner::GetValue(const AssetResource& asset, const Value& input)
try {
    return callGraph(GraphOf(asset), input);
} catch (...) {
    logError("Problem with running macro " + asset.guid);
    throw;
}

void MacroRunner::DoCall(const AssetResource& asset, const Value& input)
{
    GetValue(asset, input);
}

CoroutineHandler MacroRunner::DoCallCoroutine(const AssetResource& asset, const Value& input)
try {
    const std::shared_ptr<const Graph> graph = GraphOf(asset);
    const auto flow = std::make_shared<Flow>(std::make_shared<GraphRun>(graph));
    flow->here.input = input;
    std::erase_if(running, [](const auto& each) { return each.expired(); });
    // Listed before it starts, so that the graph can unregister itself in its very first steps.
    // Adding it afterwards would undo that.
    running.push_back(flow);
    flow->start(graph->start);
    return CoroutineHandler(flow);
} catch (...) {
    logError("Problem with calling coroutine macro " + asset.guid);
    throw;
}

CoroutineHandler MacroRunner::CallCoroutine(const AssetResource& asset, const Value& input)
{
    return the<MacroRunner>().DoCallCoroutine(asset, input);
}

void MacroRunner::StopAllMacroCoroutines()
{
    // The list is emptied first, so whatever a cancelled flow does to it cannot disturb this loop.
    for (const std::weak_ptr<Flow>& each : std::exchange(running, {}))
        if (const auto flow = each.lock(); flow && flow->isRunning())
            flow->cancel();
}

void MacroRunner::Register(Flow& flow)
{
    if (!flow.isRunning())
        throw std::logic_error("It must be a coroutine!");
    // Takes out an earlier entry, so registering twice still leaves the flow in the list once.
    Unregister(flow);
    running.push_back(flow.weak_from_this());
}

void MacroRunner::Unregister(const Flow& flow)
{
    // Clears out expired entries along the way.
    std::erase_if(running, [&](const auto& each) { return each.expired() || each.lock().get() == &flow; });
}

bool MacroRunner::IsRegistered(const Flow& flow) const
{
    return std::ranges::any_of(running, [&](const auto& each) { return each.lock().get() == &flow; });
}

void MacroRunner::PreloadGraph(const AssetResource& asset)
{
    GraphOf(asset);
}

} // namespace nightlatch
