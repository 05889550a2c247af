/*
 * Gives units their default behaviour and lets them register their ports. A unit's define() hands
 * its port members to Ports, which names them and collects pointers to them, so the ports have to
 * stay at their addresses while those lists are in use.
 */
#include "engine/graph/unit.h"

#include "engine/core/runtime.h"
#include "engine/core/types.h"
#include "engine/graph/flow.h"

#include <stdexcept>

namespace engine {

// Needs `type` to be set and its class to carry a UnitTitle mark, as neither is checked.
std::string_view Unit::title() const
{
    return type->mark<UnitTitle>()->text;
}

const ControlOutput* Unit::enter(Flow&, const ControlInput&) const
{
    throw std::logic_error("no flow can come in here");
}

Value Unit::read(Flow& flow, const ValueOutput& output) const
{
    return flow.here.values[output.place];
}

void ActionUnit::define(Ports& ports)
{
    ports.add(in, "enter");
    ports.add(exit, "exit");
}

void WaitUnit::define(Ports& ports)
{
    ports.add(in, "enter");
    ports.add(exit, "exit");
}

// Reached when a flow that cannot wait comes in, unless the class overrides this too, as RunGraph
// does.
const ControlOutput* WaitUnit::enter(Flow&, const ControlInput&) const
{
    throw std::logic_error("this takes time, but the flow has to be over at once");
}

void EventUnit::define(Ports& ports)
{
    ports.add(exit, "exit");
}

// ----------------------------------------------------------------------------------------------------------- ports

void Ports::add(ControlInput& port, std::string name)
{
    port.name = std::move(name);
    port.unit = &unit;
    controlInputs.push_back(&port);
}

void Ports::add(ControlOutput& port, std::string name, Then then)
{
    port.name = std::move(name);
    port.isBranch = then == Then::End;
    controlOutputs.push_back(&port);
}

void Ports::add(ValueInput& port, std::string name)
{
    port.name = std::move(name);
    port.isNeeded = true;
    valueInputs.push_back(&port);
}

void Ports::add(ValueInput& port, std::string name, Value fallback)
{
    struct Fallback : Expression
    {
        explicit Fallback(Value value) : value(std::move(value)) {}
        Value read(Flow&) const override { return value; }
        Value value;
    };
    // The shorter add() marks the port as needed, so isNeeded can be cleared only after it.
    add(port, std::move(name));
    port.isNeeded = false;
    port.source = std::make_unique<Fallback>(std::move(fallback));
}

void Ports::add(ValueOutput& port, std::string name)
{
    port.name = std::move(name);
    port.unit = &unit;
    valueOutputs.push_back(&port);
}

std::string Ports::numbered(std::string pattern, int number)
{
    // "Button {0}" with 3 becomes "Button 3". A pattern without "{0}" makes replace() throw
    // std::out_of_range.
    return pattern.replace(pattern.find("{0}"), 3, std::to_string(number));
}

void readShort(ClassName& name, std::string_view text)
{
    // An unknown name leaves the type null before this throws.
    name.type = the<Types>().find(text);
    if (!name.type)
        throw std::invalid_argument("no class is called " + std::string(text));
}

std::string shortOf(const ClassName& name)
{
    return name.type ? name.type->name : "";
}

} // namespace engine
