/*
 * Gives each outcome of an advertisement a signal type of its own, with fields and constructor
 * from a common base, so that listeners choose by type.
 */
#pragma once

#include "Architecture/Signal/ISignal.h"

#include <string>

/// What becomes of advertisements, for whoever wants to know.
namespace nightlatch {

enum class AdType { RewardedVideo, Interstitial };

struct AdBaseSignal : ISignal
{
    // Without arguments the type is RewardedVideo, the first value.
    explicit AdBaseSignal(AdType type = {}, std::string placement = "", std::string id = "")
        : Type(type), Placement(std::move(placement)), Id(std::move(id))
    {
    }
    void describe(Description& d);

    AdType Type;
    std::string Placement, Id;
};

struct AdAvailable : AdBaseSignal
{
    using AdBaseSignal::AdBaseSignal;
};
struct AdCompleted : AdBaseSignal
{
    using AdBaseSignal::AdBaseSignal;
};
struct AdFailed : AdBaseSignal
{
    using AdBaseSignal::AdBaseSignal;
};

} // namespace nightlatch
