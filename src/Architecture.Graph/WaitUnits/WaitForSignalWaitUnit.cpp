/*
 * Waits for a signal by subscribing to the bus, copying what arrives and asking until() for the
 * end of the wait. A filter may refuse the copy, which starts another round with a new
 * subscription.
 */
#include "Architecture.Graph/WaitUnits/WaitForSignalWaitUnit.h"

#include "Architecture.Graph/Signals/SignalValue.h"
#include "Architecture/Signal/SignalBus.h"
#include "engine/core/frame.h"

namespace nightlatch {

void WaitForSignalWaitUnit::define(Ports& ports)
{
    CoroutineWaitUnit::define(ports);
    ports.add(signal, "signal");
    if (timeoutTime > 0)
        ports.add(timeout, "timeout");
    ports.add(filter, "filter", Ports::Then::End);
    ports.add(timeoutResetOnFilter, "timeoutResetOnFilter", true);
}

Task<const ControlOutput*> WaitForSignalWaitUnit::AwaitCoroutine(Flow& flow) const
{
    // Without a class there is nothing to wait for, and the flow goes straight on.
    if (!type.type)
        co_return &exit;
    const Task<> ready = WaitForGameInitialized(flow);
    co_await ready;

    // Only now, as Inject() throws while no state runs.
    SignalBus& bus = Inject<SignalBus>();
    const bool useTimeout = timeoutTime > 0, withFilter = filter.next;
    const bool resetTimeout = useTimeout && withFilter && flow.read<bool>(timeoutResetOnFilter);
    float timer = timeoutTime;
    Value received;
    while (received.isNone()) {
        SignalBus::Subscription subscription =
            bus.Subscribe(*type.type, flow, [&received](const ISignal& fired) { received = SignalValue(fired); });
        // Each check takes the time of one frame off the timer, so it must run once a frame. A
        // signal that comes in the frame in which the time runs out still counts.
        const auto isOver = [&] {
            if (useTimeout)
                timer -= the<Frame>().realSeconds();
            return !received.isNone() || (useTimeout && timer <= 0);
        };
        co_await until(isOver);
        // Ended before the filter runs, so that a signal fired by the filter's own steps cannot
        // replace the one it looks at.
        subscription.Dispose();
        if (received.isNone())
            break;

        // The filter accepts by breaking the loop; otherwise the copy is dropped and the wait goes
        // on. With 30 seconds and a refusal after 20, the next round has 30 again, or 10 without
        // the reset.
        if (withFilter) {
            flow.set(signal, received);
            Flow::Loop loop(flow);
            flow.follow(filter);
            if (!loop.isBroken)
                received = {};
            if (resetTimeout)
                timer = timeoutTime;
        }
    }
    const bool isTimeout = received.isNone();
    flow.set(signal, std::move(received));
    co_return isTimeout ? &timeout : &exit;
}

void WaitForSignalWaitUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Wait For Signal"});
    d.authored(NAMED(type, timeoutTime));
}

} // namespace nightlatch
