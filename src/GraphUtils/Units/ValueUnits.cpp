/*
 * Builds lists, takes items from them, and reads or writes what stands behind a property. Three of
 * the units compute their output on demand in read; PropertySetUnit acts when the flow reaches it.
 */
#include "GraphUtils/Units/ValueUnits.h"

#include "engine/core/log.h"
#include "engine/graph/flow.h"

namespace nightlatch {

void CreateListEx::define(Ports& ports)
{
    // Clamped before the cast, as a negative count would become a huge size: -3 gives no inputs,
    // 5000 gives 1000.
    inputs.resize(std::size_t(std::clamp(elements, 0, 1000)));
    ports.addEach(inputs, "{0}", 0, Value());
    ports.add(output, "Output");
}

Value CreateListEx::read(Flow& flow, const ValueOutput&) const
{
    Value::List list;
    for (const ValueInput& input : inputs)
        list.push_back(flow.read(input));
    return list;
}

void CreateListEx::describe(Description& d)
{
    d.mark(UnitTitle{"Create List Ex"});
    d.authored(NAMED(elements));
}

void GetItemEx::define(Ports& ports)
{
    ports.add(collection, "collection");
    ports.add(index, "index", 0);
    ports.add(item, "item");
}

Value GetItemEx::read(Flow& flow, const ValueOutput&) const
{
    const Value list = flow.read(collection);
    const auto at = flow.read<std::int64_t>(index);
    // With three items, index 2 gives the last one, 3 logs an error and gives none, and -1 gives
    // none without a log.
    if (at >= std::int64_t(list.list().size()))
        logError("Provided index is outside list boundaries.");
    else if (at >= 0)
        return list.list()[std::size_t(at)];
    return {};
}

void PropertyGetUnit::define(Ports& ports)
{
    ports.add(property, "Property");
    ports.add(value, "Value");
}

Value PropertyGetUnit::read(Flow& flow, const ValueOutput&) const
{
    const Value holder = flow.read(property);
    // Plain values such as numbers or texts pass through unchanged; only references and shared
    // objects are looked into.
    if (!holder.as<Value::Reference>() && !holder.as<Value::Shared>())
        return holder;
    if (isTrue(holder))
        for (const char* name : {"Value", "Model"})
            if (const Described object = objectIn(holder); object.type.field(name))
                return liveMember(object, name);
    return {};
}

void PropertySetUnit::define(Ports& ports)
{
    ports.add(in, "Enter");
    ports.add(exit, "Exit");
    ports.add(value, "Value");
    ports.add(property, "Property");
}

void PropertySetUnit::act(Flow& flow) const
{
    // Writes through the source that feeds the input, since reading the input would only give the
    // present value. The input therefore has to be connected.
    property.source->write(flow, flow.read(value));
}

} // namespace nightlatch
