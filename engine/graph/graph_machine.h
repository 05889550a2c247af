#pragma once

#include "engine/graph/graph.h"
#include "engine/scene/component.h"

namespace engine {

/// Lets a graph work in a scene: while this is enabled, the graph hears its events, and flows go through it.
class GraphMachine : public Component
{
public:
    AssetRef<Graph> graph;

    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;

private:
    std::shared_ptr<GraphRun> run;
};

void registerGraphTypes(Types& types);

} // namespace engine
