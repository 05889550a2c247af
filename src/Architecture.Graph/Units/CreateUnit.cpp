/*
 * Makes an object of the chosen class when its output is read, and fills it from the fields input
 * through MakeObject().
 */
#include "Architecture.Graph/Units/CreateUnit.h"

#include "Architecture.Graph/Signals/SignalValue.h"
#include "engine/graph/flow.h"

#include <stdexcept>

namespace nightlatch {

void CreateUnit::define(Ports& ports)
{
    // With nothing connected, an empty map leaves the object as its class makes it.
    ports.add(fields, "fields", Value::Map());
    ports.add(object, "Object");
}

Value CreateUnit::read(Flow& flow, const ValueOutput&) const
{
    if (!type.type)
        throw std::invalid_argument("say of which class");
    return MakeObject(*type.type, flow.read(fields));
}

void CreateUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Create"});
    d.authored(NAMED(type));
}

} // namespace nightlatch
