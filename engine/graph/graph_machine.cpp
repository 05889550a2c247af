/*
 * Runs a graph asset for as long as its component is enabled, and looks up the named values that
 * scene objects offer to graphs.
 */
#include "engine/graph/graph_machine.h"

#include "engine/graph/flow.h"
#include "engine/graph/graph_variables.h"
#include "engine/graph/units.h"

#include <stdexcept>

namespace engine {

void GraphMachine::onEnabled()
{
    if (!graph)
        return;
    const Asset<Graph> asset = loadAssetNow<Graph>(graph.address);
    if (!asset)
        throw std::runtime_error("there is no graph " + graph.address);
    run = std::make_shared<GraphRun>(asset, &object());
    run->listen();
}

// The run is null if no graph was set or enabling threw. The exchange empties the member before
// stop(), so anything that stop() sets off already finds no run here.
void GraphMachine::onDisabled()
{
    if (const auto ending = std::exchange(run, nullptr))
        ending->stop();
}

void GraphMachine::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(graph));
}

Value GraphVariables::get(const std::string& name) const
{
    if (const auto found = variables.find(name); found != variables.end())
        return found->second;
    // Plain variables win over objects of the same name. A listed object whose reference is empty
    // gives an empty Value; an unlisted name throws.
    if (const auto found = objects.find(name); found != objects.end())
        return found->second ? Value::of(*found->second) : Value();
    throw std::invalid_argument(object().name + " has no variable " + name);
}

void GraphVariables::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(variables, objects));
}

void registerGraphTypes(Types& types)
{
    types.add<GraphMachine, GraphVariables>();
    types.add<If, Wait, WaitUntil, ForEach, RunGraph>();
}

} // namespace engine
