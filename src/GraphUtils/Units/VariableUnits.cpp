/*
 * Reads, sets and watches variables that graphs name by text. All three units resolve the name
 * with FindVariable, which gives the owning object and the field, and then work on the live
 * member. Reading and setting look the name up on each use, while the event does it once, when it
 * begins to listen.
 */
#include "GraphUtils/Units/VariableUnits.h"

#include "GraphUtils/Variables/Config.h"
#include "engine/core/frame.h"
#include "engine/graph/flow.h"

namespace nightlatch {

namespace {

Value ReadVariable(const FoundVariable& variable)
{
    return liveMember(variable.owner, variable.field.name);
}

} // namespace

void GetConstantUnit::define(Ports& ports)
{
    ports.add(name, "name", "");
    ports.add(output, "output");
}

Value GetConstantUnit::read(Flow& flow, const ValueOutput&) const
{
    const auto found = FindVariable("Constants", flow.read<std::string>(name));
    return found ? ReadVariable(*found) : Value();
}

void SetReactiveVariableUnit::define(Ports& ports)
{
    ports.add(assign, "assign");
    ports.add(assigned, "assigned");
    ports.add(name, "name", "");
    ports.add(input, "input");
    ports.add(output, "output");
}

const ControlOutput* SetReactiveVariableUnit::enter(Flow& flow, const ControlInput&) const
{
    // The text of `kind` has to equal a name that NameVariablesForGraphs adds, here "Global" or
    // "Saved".
    const auto found = FindVariable(textOf(kind), flow.read<std::string>(name));
    if (!found)
        return nullptr;
    // Read only after the variable was found, so a wrong name leaves the input unevaluated.
    Value value = flow.read(input);
    setMember(found->owner, found->field.name, value);
    flow.set(output, std::move(value));
    return &assigned;
}

void SetReactiveVariableUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Set Reactive Variable"});
    d.authored(NAMED(kind));
}

void OnReactivePropertyChanged::define(Ports& ports)
{
    EventUnit::define(ports);
    ports.add(name, "name", "");
    ports.add(output, "output");
}

void OnReactivePropertyChanged::listen(GraphRun& run) const
{
    // A flow of its own, needed just to read the name. A name that changes later has no effect,
    // and an unknown one means that the event never begins.
    Flow flow(run.shared_from_this());
    const auto found = FindVariable(textOf(kind), flow.read<std::string>(name));
    if (!found)
        return;
    // `last` starts as none, so the first look only remembers: values 2, 2, 5 begin one flow, with
    // 5. A value that follows none is likewise stored without a flow. The callback refers to `run`
    // and `this`, which have to outlive it.
    const auto look = [&run, this, found = *found, last = Value()]() mutable {
        Value now = ReadVariable(found);
        const bool hasChanged = !last.isNone() && !(last == now);
        last = now;
        if (hasChanged)
            run.begin(exit, &output, std::move(now));
    };
    the<Frame>().on(Phase::Update, run, look);
}

void OnReactivePropertyChanged::describe(Description& d)
{
    d.mark(UnitTitle{"On Reactive Property Changed"});
    d.authored(NAMED(kind));
}

} // namespace nightlatch
