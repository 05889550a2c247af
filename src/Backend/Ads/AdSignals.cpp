/*
 * Describes the fields once, for the base and its derived signals.
 */
#include "Backend/Ads/AdSignals.h"

#include "engine/core/describe.h"

namespace nightlatch {

void AdBaseSignal::describe(Description& d)
{
    d.runtime(NAMED(Type, Placement, Id));
}

} // namespace nightlatch
