#pragma once

#include "Architecture/States/ILifetime.h"
#include "Backend/Analytics/IAnalyticsTarget.h"
#include "engine/core/describe.h"
#include "engine/core/inject.h"

namespace nightlatch {

/// Passes all that is reported on to every target. One that fails is logged and does not keep the others from it.
class Analytics final : public Owner, public IAnalytics, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    void Report(EventTypes type, const std::vector<Parameter>& parameters) override;
    void Custom(const std::string& eventName, const std::vector<Parameter>& parameters) override;
    void describe(Description& d);

private:
    template <class Tell>
    void TellAll(Tell tell);

    InjectAll<IAnalyticsTarget> _analyticsTargets;
};

} // namespace nightlatch
