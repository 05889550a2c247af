/*
 * Builds a localized text from a table entry and named parameters, whose number is fixed when the
 * ports are defined.
 */
#include "GraphUtils/Localization/LocalizedThingUnit.h"

#include "engine/graph/flow.h"

#include <set>

namespace nightlatch {

void LocalizedThingUnit::define(Ports& ports)
{
    // Kept within 0 to 100: -3 gives no parameters, 250 gives 100. Both lists get the same size
    // because read pairs them by index.
    names.resize(std::size_t(std::clamp(paramCount, 0, 100)));
    values.resize(names.size());
    ports.addEach(names, "Param Name {0}", 0, Value(""));
    ports.addEach(values, "Param Value {0}", 0, Value(""));
    ports.add(output, "Output");
}

Value LocalizedThingUnit::read(Flow& flow, const ValueOutput&) const
{
    const auto thing = std::make_shared<LocalizedThing>(entry.table, entry.key);
    std::set<std::string> known;
    for (std::size_t i = 0; i < names.size(); ++i) {
        const std::string name = flow.read<std::string>(names[i]);
        // Names must differ, and two left at the default "" clash too.
        if (!known.insert(name).second)
            throw std::invalid_argument("two parameters are called \"" + name + '"');
        thing->SetParam(name, flow.read(values[i]));
    }
    return Value::share(thing);
}

void LocalizedThingUnit::describe(Description& d)
{
    d.mark(UnitTitle{"Localized Thing"});
    d.authored(NAMED(entry, paramCount));
}

} // namespace nightlatch
