#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/dates.h"
#include "engine/core/property.h"

namespace nightlatch {

class RewardTemplate;

/// The reward that the player is offered for an advertisement now and then.
class IRewardAdManager
{
public:
    virtual ~IRewardAdManager() = default;

    /// There is a reward, and an advertisement to watch for it.
    virtual const ReadOnlyProperty<bool>& IsAdAvailable() const = 0;
    virtual const ReadOnlyProperty<ModelPtr<RewardTemplate>>& Reward() const = 0; // or none
    virtual const ReadOnlyProperty<TimeSpan>& TimeLeft() const = 0;               // that it is on offer
    /// Shows the advertisement. Nothing happens when there is none.
    virtual void Watch() = 0;
};

} // namespace nightlatch
