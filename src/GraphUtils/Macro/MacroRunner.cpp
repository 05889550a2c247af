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
    return running && running->isRunning();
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
    std::erase_if(running, [](const CoroutineHandler& each) { return !each.isValid(); });
    running.emplace_back(flow);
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
    for (CoroutineHandler& each : std::exchange(running, {}))
        each.Dispose();
}

void MacroRunner::PreloadGraph(const AssetResource& asset)
{
    GraphOf(asset);
}

} // namespace nightlatch
