#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Monetisation/ILiveOpsManager.h"
#include "engine/core/dates.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IRewardsManager;
class ITimeProvider;

/// Keeps the events of the old kind by their dates.
class OldOldLiveOpsManager final : public Owner, public IOldLiveOpsManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _disposable.clear(); }

    std::vector<ModelPtr<OldLiveOps>> GetCurrentLiveOps() const override;
    /// Gives those that are available.
    void ClaimRewards(OldLiveOps& liveOps) override;
    ModelPtr<OldLiveOps> GetLiveOpsByID(const std::string& id) const override;
    void describe(Description& d);

private:
    void Check(DateTime now);

    Inject<ITimeProvider> _timeProvider;
    Inject<IRewardsManager> _rewardsManager;
    DateTime _lastCheckedTime; // once a minute is enough
    Subscriptions _disposable{*this};
};

/// The stages of those events have nothing to do on their own.
class ILiveOpsStagesManager
{
public:
    virtual ~ILiveOpsStagesManager() = default;
};
class OldLiveOpsStagesManager final : public Owner, public ILiveOpsStagesManager, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}
    void describe(Description& d);
};

} // namespace nightlatch
