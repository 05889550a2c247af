#pragma once

#include "Database/ModelPtr.h"

#include <string>
#include <vector>

namespace nightlatch {

class LiveOps;
class OldLiveOps;

/// The events of these days.
class ILiveOpsManager
{
public:
    virtual ~ILiveOpsManager() = default;

    /// The events that ran when the player came to this place, with his progress, also those that have ended meanwhile.
    virtual const std::vector<ModelPtr<LiveOps>>& CurrentOps() const = 0;
};

/// Events of the old kind.
class IOldLiveOpsManager
{
public:
    virtual ~IOldLiveOpsManager() = default;

    virtual std::vector<ModelPtr<OldLiveOps>> GetCurrentLiveOps() const = 0;
    virtual void ClaimRewards(OldLiveOps& liveOps) = 0;
    virtual ModelPtr<OldLiveOps> GetLiveOpsByID(const std::string& id) const = 0; // or none
};

} // namespace nightlatch
