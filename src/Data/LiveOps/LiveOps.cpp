/*
 * Describes events, their days and point rewards, and checks that the authored ones can be played.
 * An event holds its days and rewards, a day its goals, and the goals earn the points that rewards
 * ask for, so the check of an event walks through all three. Each day checks its own dates
 * separately. The models of old events follow at the end, with descriptions but no logic.
 */
#include "Data/LiveOps/LiveOps.h"

#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/LiveOps/OldLiveOps.h"
#include "Data/Shops/Reward.h"
#include "Data/Shops/ShopOffer.h"
#include "Database/Found.h"

namespace nightlatch {

void LiveOps::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(LocalizedName, LocalizedDescription, Banner, SmallBanner, StartDate, EndDate, Days, PointsRewards,
                     OfferCategory));
    d.saved(NAMED(CurrentPoints, RunsUntil));
}

int LiveOps::TotalPoints() const
{
    int points = 0;
    for (const ModelPtr<PointsReward>& reward : Found(PointsRewards))
        points += reward->RequiredPoints;
    return points;
}

void LiveOps::CheckContent() const
{
    // Equal dates are refused as well: the end is exclusive, so IsActive would never be true.
    if (EndDate <= StartDate)
        throw std::invalid_argument("it ends before it begins");
    int points = 0;
    for (const ModelPtr<LiveOpsDay>& day : Found(Days)) {
        // Sharing a boundary is allowed: in an event from the 1st to the 4th, a day may run from
        // the 1st to the 2nd or from the 3rd to the 4th.
        if (day->StartDate < StartDate || day->EndDate > EndDate)
            throw std::invalid_argument('"' + day->name.get() + "\" begins before it or ends after it");
        for (const ModelPtr<LiveOpsCounterTemplate>& goal : Found(day->Goals))
            points += goal->RewardPoints;
    }
    // This needs the points of all days, hence a loop of its own after them. Each reward is held
    // against the whole sum: goals of 10, 20 and 30 points allow a reward at 60 but not one at 61.
    for (const ModelPtr<PointsReward>& reward : Found(PointsRewards))
        if (reward->RequiredPoints > points)
            throw std::invalid_argument("nobody gets \"" + reward->name.get() + "\": all goals together give only " +
                                        std::to_string(points) + " points");
}

void LiveOpsDay::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(LocalizedName, StartDate, EndDate, Goals));
    // Goals are content and name templates; the counters with the player's progress are saved
    // apart from them.
    d.saved(NAMED(activeCounters));
}

std::vector<ModelPtr<LiveOpsCounter>> LiveOpsDay::ActiveCounters() const
{
    return Found(activeCounters);
}

void LiveOpsDay::CheckContent() const
{
    if (EndDate <= StartDate)
        throw std::invalid_argument("it ends before it begins");
}

void PointsReward::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(LocalizedTitle, LocalizedDescription, Image, Order, RequiredPoints, Reward, Rewards));
}

std::vector<ModelPtr<RewardTemplate>> PointsReward::TotalRewards() const
{
    return Found(Reward, Rewards);
}

// ----------------------------------------------------------------------------------------------------- old events

void OldLiveOps::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(liveOpsID, startDate, endDate, liveOpsName, liveOpsDescription, liveOpsImage));
    d.saved(NAMED(pointsCollected, State, rewards));
}

void OldLiveOpsStage::describe(Description& d)
{
    Model::describe(d);
    d.authored(NAMED(liveOpsID, liveOpsStageID, startDate, endDate, offer));
    d.saved(NAMED(State));
}

void OldLiveOpsCounter::describe(Description& d)
{
    // This brings in the Identifier, which LiveOpsId returns. The points are saved in the counter
    // itself here, while a LiveOpsCounter leaves them to its template.
    AbstractCounter::describe(d);
    d.authored(NAMED(Type));
    d.saved(NAMED(RewardPoints));
}

} // namespace nightlatch
