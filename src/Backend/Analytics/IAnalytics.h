#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

namespace nightlatch {

enum class EventTypes { Transaction, Resource, Progress, Ads, Impression, Design, UI };

enum class AnalyticsFlowType { Undefined, Source, Sink }; // gained, spent
enum class AnalyticsProgressionStatus { Undefined, Start, Complete, Fail };
enum class AnalyticsAdType { Undefined, Video, RewardedVideo, Playable, Interstitial, OfferWall, Banner };
enum class AnalyticsAdAction { Undefined, Clicked, Show, FailedShow, RewardReceived, Request, Loaded, Hide };
enum class AnalyticsAdError { Undefined, Unknown, Offline, NoFill, InternalError, InvalidRequest, UnableToPrecache };

struct Parameter
{
    std::string Name;
    std::variant<std::string, std::int64_t, double, AnalyticsFlowType, AnalyticsProgressionStatus, AnalyticsAdType,
                 AnalyticsAdAction, DateTime, std::monostate>
        Value;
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
