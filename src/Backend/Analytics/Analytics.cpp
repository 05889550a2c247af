/*
 * Hands each report and custom event to the injected targets, one after another and before the
 * call returns. Report and Custom differ only in the lambda they give to TellAll, which holds the
 * loop and the error handling.
 */
#include "Backend/Analytics/Analytics.h"

#include "Architecture/States/Binding.h"
#include "engine/core/log.h"

namespace nightlatch {

void Analytics::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.mark(Order{2});
}

template <class Tell>
void Analytics::TellAll(Tell tell)
{
    for (IAnalyticsTarget* const target : _analyticsTargets)
        try {
            // The try is inside the loop so that a throw ends one target's turn only, and callers
            // get the promise of IAnalytics that nothing is thrown.
            tell(*target);
        } catch (...) {
            logError("Analytics:Report:Error " + textOfException());
        }
}

void Analytics::Report(EventTypes type, const std::vector<Parameter>& parameters)
{
    TellAll([&](IAnalyticsTarget& target) { target.Report(type, parameters); });
}

void Analytics::Custom(const std::string& eventName, const std::vector<Parameter>& parameters)
{
    TellAll([&](IAnalyticsTarget& target) { target.Custom(eventName, parameters); });
}

} // namespace nightlatch
