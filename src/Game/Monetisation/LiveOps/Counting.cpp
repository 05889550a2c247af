/*
 * Compares a signal's context with a counter's two conditions, both of which must hold.
 */
#include "Game/Monetisation/LiveOps/Counting.h"

#include "Data/Items/Item.h"
#include "Data/Items/ItemGroup.h"

namespace nightlatch {

bool MatchesCounter(const CounterSignal& signal, int param, const ModelPtr<ItemGroup>& group, bool orBetter)
{
    const auto* const context = signal.Context.as<GenericContext>();
    // With orBetter a param of 3 also takes 1 or 2; a context's -1 is refused first, though it is
    // less.
    if (param != -1 &&
        !(context && context->Param != -1 && (context->Param == param || (orBetter && context->Param < param))))
        return false;
    return !group || (context && context->Item && group->Contains(*context->Item));
}

} // namespace nightlatch
