#pragma once

#include "Utils/Engine.h"
#include "engine/graph/flow.h"

namespace nightlatch {

/// A wait that can be cancelled: when the flow is stopped from outside, the unit cleans up, and the graph may have
/// steps of its own for that, at "onCancel". They run at once and cannot wait. Most waits of the game derive from this.
class CoroutineWaitUnit : public WaitUnit
{
public:
    ControlOutput onCancel;

    void define(Ports& ports) override
    {
        WaitUnit::define(ports);
        ports.add(onCancel, "onCancel", Ports::Then::End);
    }
    Task<const ControlOutput*> wait(Flow& flow, const ControlInput&) const override { return AwaitCoroutine(flow); }
    void onCancelled(Flow& flow) const final
    {
        OnCancelCoroutine(flow);
        flow.follow(onCancel);
    }

protected:
    /// Answers where the flow goes on, mostly at `exit`.
    virtual Task<const ControlOutput*> AwaitCoroutine(Flow& flow) const = 0;
    virtual void OnCancelCoroutine(Flow&) const {}
};

} // namespace nightlatch
