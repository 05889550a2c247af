#pragma once

#include "engine/core/event.h"

#include <optional>
#include <string>

namespace engine {

/// Advertisements that fill the screen.
class Ads : public Owner
{
public:
    enum class Kind { Rewarded, Interstitial };

    virtual bool isReady(Kind kind) const = 0;
    /// Ready or Unavailable follows.
    virtual void load(Kind kind) = 0;
    /// One that is ready.
    virtual void show(Kind kind) = 0;

    struct Ad
    {
        std::string network, placement, id, segment, country;
    };
    enum class What {
        Ready,
        Unavailable, // none could be loaded, or the one there is no longer
        Opened,
        Clicked,
        Rewarded, // it was watched to its end
        Closed,
        ShowFailed,
    };
    /// The number is the reason of a failure.
    Event<Kind, What, const Ad&, int> happened;

    struct Impression
    {
        std::string network, placement, unit;
        std::optional<double> revenue; // in US dollars
    };
    Event<const Impression&> paid;
};

} // namespace engine
