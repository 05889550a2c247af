#pragma once

#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "Database/Model.h"
#include "engine/core/dates.h"

namespace nightlatch {

class LiveOpsCounter;
class LiveOpsCounterTemplate;
class LiveOpsDay;
class PointsReward;
class RewardTemplate;
class ShopOfferCategory;

/// An event of a few days. Each day has goals, which earn points, and points unlock rewards. The player's progress is
/// in the one event that is made from the authored one.
///
/// Events and days run from their start up to, but not including, their end.
class LiveOps : public Model
{
public:
    LocalizedThing LocalizedName, LocalizedDescription;
    RemoteSpriteRef Banner, SmallBanner;
    DateTime StartDate, EndDate;
    ListModelReference<LiveOpsDay> Days;
    ListModelReference<PointsReward> PointsRewards;
    ModelReference<ShopOfferCategory> OfferCategory; // shown only with events; each sells all of it anew

    Property<int> CurrentPoints;
    DateTime RunsUntil; // the end of the run in which he got them

    void describe(Description& d);

    bool IsActive(DateTime currentTime) const { return currentTime >= StartDate && currentTime < EndDate; }
    /// The sum of what its rewards require.
    int TotalPoints() const;
    void CheckContent() const override;
};

class LiveOpsDay : public Model
{
public:
    LocalizedThing LocalizedName;
    DateTime StartDate, EndDate;
    ListTemplateReference<LiveOpsCounterTemplate> Goals;

    std::vector<ModelReference<LiveOpsCounter>> activeCounters; // one for each goal

    void describe(Description& d);

    bool IsActive(DateTime now) const { return now >= StartDate && now < EndDate; }
    std::vector<ModelPtr<LiveOpsCounter>> ActiveCounters() const;
    void CheckContent() const override;
};

/// What the player gets for so many points of an event.
class PointsReward : public Model
{
public:
    LocalizedThing LocalizedTitle, LocalizedDescription;
    RemoteSpriteRef Image;
    int Order = 0;
    int RequiredPoints = 0;
    TemplateReference<RewardTemplate> Reward;
    ListTemplateReference<RewardTemplate> Rewards;

    void describe(Description& d);

    /// The single reward, then those of the list.
    std::vector<ModelPtr<RewardTemplate>> TotalRewards() const;
};

} // namespace nightlatch
