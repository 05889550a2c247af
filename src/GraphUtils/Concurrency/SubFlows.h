#pragma once

#include "Architecture.Graph/Units/AbstractArchitectureUnit.h"

/// Several things at once within one flow: while the player looks for the key, a hint waits for its time.
///
///     { "Split Coroutine": 1, "as": "hints", "collectHandles": true,
///       "Sub-Flow 1": [{ "Wait": 30 }, "screen.SetTip('Tutorial.look_under_the_mat')",
///                      { "Go To": "both", "entry": "Sub-Flow 1" }] },
///     { "Wait For Signal": "HouseAreaEnterSignal" },
///     { "Join Coroutine": 1, "as": "both" }
namespace nightlatch {

/// To stop a sub-flow. It is valid until that has reached a join or was cancelled.
struct SubFlowHandle
{
    std::weak_ptr<Flow> flow;
    bool isValid = true;
    void describe(Description& d) { d.runtime(NAMED(isValid)); }
};

/// Starts sub-flows, each up to its first wait, and goes on.
class SplitCoroutineUnit final : public AbstractArchitectureUnit
{
public:
    int subFlowCount = 1;
    bool collectHandles = false;
    ControlInput in;
    ControlOutput mainFlow;
    std::vector<ControlOutput> subFlows;
    std::vector<ValueOutput> handles;

    void define(Ports& ports) override;
    const ControlOutput* enter(Flow& flow, const ControlInput&) const override;
    void describe(Description& d);
};

/// Sub-flows end here, each at an entry of its own. The main flow waits until all of them have come.
class JoinCoroutineWaitUnit final : public AbstractArchitectureWaitUnit
{
public:
    int subFlowCount = 1;
    std::vector<ControlInput> subFlows;

    void define(Ports& ports) override;
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput& at) const override;
    void describe(Description& d);

protected:
    Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const override;
};

/// Stops a sub-flow and those that split off it; the wait that it is in is cancelled.
class CancelCoroutineUnit final : public ActionUnit
{
public:
    ValueInput handle;

    void define(Ports& ports) override;
    void act(Flow& flow) const override;
    void describe(Description& d) { d.mark(UnitTitle{"Cancel Coroutine"}); }
};

} // namespace nightlatch
