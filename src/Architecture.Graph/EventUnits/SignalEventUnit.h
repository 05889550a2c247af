#pragma once

#include "Utils/Engine.h"
#include "engine/graph/flow.h"

namespace nightlatch {

/// Begins a flow when a signal of exactly this class is fired: { "Signal Event": "LevelUpSignal", "as": "levelUp" }
class SignalEventUnit final : public EventUnit
{
public:
    static constexpr const char* EVENT_NAME = "_ARCH_RECEIVE_SIGNAL";

    ClassName type;
    ValueOutput signal;

    void define(Ports& ports) override;
    void listen(GraphRun& run) const override;
    void describe(Description& d);
};

} // namespace nightlatch
