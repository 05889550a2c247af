#pragma once

#include "Architecture/Signal/ISignal.h"
#include "engine/core/value.h"

/// Signals as values of graphs.
namespace nightlatch {

/// A copy, which lasts as long as somebody holds the value.
Value SignalValue(const ISignal& signal);
/// A new object of a described class, such as a signal, with these fields.
Value MakeObject(const Class& type, const Value& fields);

} // namespace nightlatch
