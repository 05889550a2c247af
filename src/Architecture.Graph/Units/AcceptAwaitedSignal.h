#pragma once

#include "Utils/Engine.h"
#include "engine/graph/flow.h"

namespace nightlatch {

/// In the filter of a wait: takes the signal that is being looked at, always, or if an input says so:
///
///     { "Accept Awaited Signal": true, "input": "{entered.house.isOwned}" }
class AcceptAwaitedSignal final : public Unit
{
public:
    bool whenTrue = false;
    ControlInput in;
    ValueInput input;

    void define(Ports& ports) override
    {
        ports.add(in, "enter");
        if (whenTrue)
            ports.add(input, "input");
    }
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override
    {
        if (!whenTrue || isTrue(flow.read(input)))
            flow.breakLoop();
        return nullptr;
    }
    void describe(Description& d)
    {
        d.mark(UnitTitle{"Accept Awaited Signal"});
        d.authored(NAMED(whenTrue));
    }
};

} // namespace nightlatch
