#pragma once

#include "Utils/Engine.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_events.h"

namespace nightlatch {

/// Begins a flow each time a scene's state has started.
class InitializeEvent final : public EventUnit
{
public:
    static constexpr const char* EVENT_NAME = "_ARCH_INITIALIZE";

    void listen(GraphRun& run) const override
    {
        the<GraphEvents>()[EVENT_NAME].connect(run, [&run, this](const Value&) { run.begin(exit); });
    }
    void describe(Description& d) { d.mark(UnitTitle{"On Initialize"}); }
};

} // namespace nightlatch
