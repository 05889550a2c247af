/*
 * Lets graphs hold a name as a value, pick a value by name or branch by name. The select and
 * switch units share one scheme: define turns their list into ports named after the entries, and
 * at run time Choose compares the selector's text with those port names. What matches no port goes
 * to "default".
 */
#include "GraphUtils/Strings/StringNameUnits.h"

#include "Configurations/StringNameDatabase.h"
#include "engine/graph/flow.h"

namespace nightlatch {

namespace {

/// A port for each name that is not blank, and one where names repeat.
template <class Port>
void AddPorts(Ports& ports, const std::vector<StringName>& names, std::vector<Port>& named)
{
    // Keeps the order of first appearance: "Safe", " ", "Door", "Safe" give two ports, Safe and
    // Door.
    std::vector<std::string> keys;
    for (const StringName& name : names)
        if (name.Value().find_first_not_of(" \t\n") != std::string::npos &&
            std::find(keys.begin(), keys.end(), name.Value()) == keys.end()) {
            StringNameDatabase::Check(name);
            keys.push_back(name.Value());
        }
    // Sized once before the loop, so that no port moves in memory after it was handed to
    // ports.add.
    named.resize(keys.size());
    for (std::size_t i = 0; i < keys.size(); ++i)
        ports.add(named[i], keys[i]);
}

// Returns a reference to one of its arguments, never a copy, since SwitchOnStringNameUnit::enter
// passes the address on.
template <class Port>
const Port& Choose(const std::vector<Port>& named, const std::string& key, const Port& otherwise)
{
    const auto found = std::find_if(named.begin(), named.end(), [&](const Port& port) { return port.name == key; });
    return found == named.end() ? otherwise : *found;
}

} // namespace

void StringNameUnit::define(Ports& ports)
{
    StringNameDatabase::Check(data);
    // The port exists only for a custom name, so read has to test IsCustom() too before it uses
    // customInput.
    if (data.IsCustom())
        ports.add(customInput, "customInput", data.Value());
    ports.add(output, outputAsStringValue ? "String Value" : "String Name");
}

Value StringNameUnit::read(Flow& flow, const ValueOutput&) const
{
    const std::string name = data.IsCustom() ? flow.read<std::string>(customInput) : data.Value();
    // The custom flag goes into the new StringName again, because the text from customInput is the
    // bare name and does not tell its kind.
    return outputAsStringValue ? name : shortOf(StringName(name, data.IsCustom()));
}

void StringNameUnit::describe(Description& d)
{
    d.mark(UnitTitle{"String Name"});
    d.authored(NAMED(data, outputAsStringValue));
}

void SelectOnStringNameUnit::define(Ports& ports)
{
    ports.add(selector, "selector");
    AddPorts(ports, list, values);
    ports.add(otherwise, "default");
    ports.add(selection, "selection");
}

Value SelectOnStringNameUnit::read(Flow& flow, const ValueOutput&) const
{
    return flow.read(Choose(values, flow.read<StringName>(selector).Value(), otherwise));
}

void SelectOnStringNameUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Select On String Name"});
    d.authored(NAMED(list));
}

void SwitchOnStringNameUnit::define(Ports& ports)
{
    ports.add(in, "enter");
    ports.add(selector, "selector");
    AddPorts(ports, list, steps);
    ports.add(otherwise, "default");
}

const ControlOutput* SwitchOnStringNameUnit::enter(Flow& flow, const ControlInput&) const
{
    return &Choose(steps, flow.read<StringName>(selector).Value(), otherwise);
}

void SwitchOnStringNameUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Switch On String Name"});
    d.authored(NAMED(list));
}

} // namespace nightlatch
