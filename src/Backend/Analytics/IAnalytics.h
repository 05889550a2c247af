#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace nightlatch {

enum class EventTypes { Transaction, Resource, Progress, Ads, Impression, Design, UI };

enum class AnalyticsFlowType { Undefined, Source, Sink }; // gained, spent
enum class AnalyticsProgressionStatus { Undefined, Start, Complete, Fail };

struct Parameter
{
    std::string Name;
    std::variant<std::string, std::int64_t, double, AnalyticsFlowType, AnalyticsProgressionStatus> Value;
};

/// Tells the outside services what happens in the game, for those who want to improve it. Names of events are in
/// AnalyticsEnums. Never throws.
///
///     analytics->Custom(AnalyticsEnums::HouseEntered, {{ParametersName::IntValue1, 12}});
class IAnalytics
{
public:
    virtual ~IAnalytics() = default;

    virtual void Report(EventTypes type, const std::vector<Parameter>& parameters) = 0;
    virtual void Custom(const std::string& eventName, const std::vector<Parameter>& parameters = {}) = 0;
};

} // namespace nightlatch
