/*
 * Starts and removes events of the old kind as their dates pass, driven by the tick of the time
 * provider. Check deletes the records that have ended, then marks those that run now as started;
 * the lookups and the claiming work on these records. The manager of the stages only registers
 * itself.
 */
#include "Game/Monetisation/LiveOps/OldLiveOpsManagers.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Data/LiveOps/OldLiveOps.h"
#include "Database/DB.h"
#include "Database/Found.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Player/IRewardsManager.h"

namespace nightlatch {

void OldOldLiveOpsManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
}

void OldLiveOpsStagesManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
}

Task<> OldOldLiveOpsManager::Initialize()
{
    _timeProvider->onTick().connect(_disposable, [this](DateTime now) { Check(now); });
    return doneTask();
}

void OldOldLiveOpsManager::Check(DateTime now)
{
    // Ticks within a minute of the last check do nothing, so an event may start or end up to about
    // a minute late.
    if (now - _lastCheckedTime < TimeSpan::minutes(1))
        return;
    _lastCheckedTime = now;
    // The list is a copy, so deleting records doesn't disturb the loop.
    for (const ModelPtr<OldLiveOps>& liveOps : GetCurrentLiveOps())
        if (liveOps->endDate.get() <= now)
            DB::Dynamic().Delete(*liveOps);
    // The end is exclusive here and inclusive in the loop above: at exactly endDate the record is
    // deleted and not made again.
    for (const ModelPtr<OldLiveOps>& liveOps : DB::Static().GetModels<OldLiveOps>())
        if (liveOps->startDate.get() <= now && now < liveOps->endDate.get())
            ModelExtensions::Runtime(*liveOps)->State.set(LiveOpsState::Started);
}

std::vector<ModelPtr<OldLiveOps>> OldOldLiveOpsManager::GetCurrentLiveOps() const
{
    return DB::Dynamic().GetModels<OldLiveOps>();
}

void OldOldLiveOpsManager::ClaimRewards(OldLiveOps& liveOps)
{
    _rewardsManager->GiveRewards(Found(liveOps.rewards), AnalyticsEnums::ResourceOriginDefault, liveOps.name.get());
}

ModelPtr<OldLiveOps> OldOldLiveOpsManager::GetLiveOpsByID(const std::string& id) const
{
    // Searches only the player's records, so an authored event that hasn't started gives null.
    for (const ModelPtr<OldLiveOps>& liveOps : GetCurrentLiveOps())
        if (liveOps->liveOpsID.get() == id)
            return liveOps;
    return nullptr;
}

} // namespace nightlatch
