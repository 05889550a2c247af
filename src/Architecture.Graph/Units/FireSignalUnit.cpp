/*
 * Turns its input into a signal and triggers it as a graph event, which GraphSignalPropagator
 * passes on to the bus.
 */
#include "Architecture.Graph/Units/FireSignalUnit.h"

#include "Architecture.Graph/Signals/SignalValue.h"
#include "engine/graph/flow.h"
#include "engine/graph/graph_events.h"

#include <stdexcept>

namespace nightlatch {

void FireSignalUnit::define(Ports& ports)
{
    ActionUnit::define(ports);
    ports.add(signal, "signal", Value::Map());
}

void FireSignalUnit::act(Flow& flow) const
{
    Value value = flow.read(signal);
    // A map holds the fields of a new signal and needs a class; another value is taken as the
    // signal itself, and the class is ignored.
    if (value.as<Value::Map>()) {
        if (!type.type)
            throw std::invalid_argument("say which class of signal to fire");
        value = MakeObject(*type.type, value);
    }
    if (!value.isNone())
        the<GraphEvents>().trigger(EVENT_NAME, value);
}

void FireSignalUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Fire Signal"});
    d.authored(NAMED(type));
}

} // namespace nightlatch
