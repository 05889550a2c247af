#pragma once

#include "Backend/Analytics/IAnalytics.h"

namespace nightlatch {

/// One of the outside services that Analytics tells, in the words of that service. It may throw.
class IAnalyticsTarget
{
public:
    virtual ~IAnalyticsTarget() = default;

    virtual void Report(EventTypes type, const std::vector<Parameter>& parameters) = 0;
    virtual void Custom(const std::string& eventName, const std::vector<Parameter>& parameters) = 0;
};

} // namespace nightlatch
