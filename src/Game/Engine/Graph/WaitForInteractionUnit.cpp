/*
 * Holds a flow until an interaction signal of the chosen type is fired and, where a filter is
 * connected, accepted by it. AwaitCoroutine stores the whole signal in the flow under the name
 * output, and read takes every output from that one value when it is asked for. A signal that the
 * filter does not accept starts the wait over.
 */
#include "Game/Engine/Graph/WaitForInteractionUnit.h"

#include "Architecture.Graph/Signals/SignalValue.h"
#include "Architecture/Signal/SignalBus.h"
#include "Data/Signals/InteractionSignal.h"
#include "Database/Model.h"
#include "engine/core/content.h"
#include "engine/core/frame.h"

namespace nightlatch {

void WaitForInteractionUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Wait For Interaction"});
    d.authored(NAMED(type));
}

void WaitForInteractionUnit::define(Ports& ports)
{
    CoroutineWaitUnit::define(ports);
    ports.add(name, "name");
    // This rests on the order of the enumeration: types that come after NPC get no such ports.
    if (type <= InteractionType::NPC) {
        ports.add(model, "model");
        ports.add(interactionType, "interactionType");
        ports.add(context, "context");
    }
    ports.add(filter, "filter", Ports::Then::End);
}

Task<const ControlOutput*> WaitForInteractionUnit::AwaitCoroutine(Flow& flow) const
{
    const Task<> ready = WaitForGameInitialized(flow);
    co_await ready;
    SignalBus& bus = Inject<SignalBus>();
    for (;;) {
        Value received;
        SignalBus::Subscription subscription =
            bus.Subscribe<InteractionSignal>(flow, [&received, this](const InteractionSignal& signal) {
                if (signal.Type == type)
                    received = SignalValue(signal);
            });
        const auto isThere = [&received] { return !received.isNone(); };
        co_await until(isThere);
        // The handler writes into a local of this round, so the subscription has to end before the
        // round does. The next round makes its own.
        subscription.Dispose();

        flow.set(name, received); // the whole signal: read() takes it apart
        if (!filter.next)
            co_return &exit;
        // The filter accepts by breaking this loop. Otherwise the outer loop listens for another
        // signal.
        Flow::Loop loop(flow);
        flow.follow(filter);
        if (loop.isBroken)
            co_return &exit;
    }
}

Value WaitForInteractionUnit::read(Flow& flow, const ValueOutput& output) const
{
    const auto* const signal = flow.here.values[name.place].object<InteractionSignal>();
    // Until a signal has been stored, all outputs read as empty.
    if (!signal)
        return {};
    if (&output == &name)
        return liveValue(typeOf<StringName>, &signal->Name);
    if (&output == &model)
        return signal->Data ? Value::of(*signal->Data) : Value();
    if (!signal->Context)
        return {};
    return &output == &interactionType ? Value(signal->Context.get()->GetInteractionType())
                                       : Value::of(*signal->Context.get());
}

} // namespace nightlatch
