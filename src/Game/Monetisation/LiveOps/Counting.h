#pragma once

#include "Data/LiveOps/CounterSignals.h"
#include "Database/ModelPtr.h"

namespace nightlatch {

class ItemGroup;

/// Whether what happened is what a counter asks for beyond its type: `param` is the level, shop, tool or mark that it
/// wants, or -1, and `group` the only items that count, or none. What a signal does not tell does not match.
bool MatchesCounter(const CounterSignal& signal, int param, const ModelPtr<ItemGroup>& group, bool orBetter = false);

} // namespace nightlatch
