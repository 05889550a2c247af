/*
 * Makes values that own their object, by copying a signal or by filling a new object from fields.
 */
#include "Architecture.Graph/Signals/SignalValue.h"

#include "engine/core/content.h"

namespace nightlatch {

Value SignalValue(const ISignal& signal)
{
    const ConstDescribed whole(&signal);
    return Value::Shared{whole.type.copy(whole.start), whole.type.id};
}

Value MakeObject(const Class& type, const Value& fields)
{
    // Owned before the fields are read, so that it is destroyed if readFields() throws.
    const std::shared_ptr<void> object(type.make(), type.destroy);
    readFields({object.get(), type}, fields, "", type.name);
    return Value::Shared{object, type.id};
}

} // namespace nightlatch
