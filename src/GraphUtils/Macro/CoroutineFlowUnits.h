#pragma once

#include "GraphUtils/Macro/MacroRunner.h"
#include "engine/core/runtime.h"
#include "engine/graph/flow.h"

namespace nightlatch {

/// "Register Coroutine Flow": whoever stops macros also stops this flow. That of a macro is registered from the start.
class CoroutineFlowRegisterUnit final : public ActionUnit
{
public:
    void act(Flow& flow) const override { the<MacroRunner>().Register(flow); }
    void describe(Description& d) { d.mark(UnitTitle{"Register Coroutine Flow"}); }
};

/// "Unregister Coroutine Flow": nobody stops it any more. The rest of a mission's script goes on after the mission.
class CoroutineFlowUnregisterUnit final : public ActionUnit
{
public:
    void act(Flow& flow) const override { the<MacroRunner>().Unregister(flow); }
    void describe(Description& d) { d.mark(UnitTitle{"Unregister Coroutine Flow"}); }
};

} // namespace nightlatch
