#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"

#include <functional>
#include <string>

namespace nightlatch {

/// Shows advertisements. Where there are none to be had it says so, and asking for one does nothing. The analytics key
/// names what the player gets for it; no report carries it.
class IAdsService
{
public:
    virtual ~IAdsService() = default;

    virtual const ReadOnlyProperty<bool>& IsRewardedAdAvailable() const = 0;
    /// `onSuccess` runs when this one was watched to its end, unless the owner has ended before.
    virtual void ShowRewardedAd(const Owner& owner, std::function<void()> onSuccess,
                                const std::string& analyticsKey) = 0;
    /// `onSuccess` runs when it was closed.
    virtual void ShowInterstitial(const Owner& owner, std::function<void()> onSuccess,
                                  const std::string& analyticsKey) = 0;
};

} // namespace nightlatch
