#pragma once

#include "Data/LiveOps/AbstractCounter.h"
#include "Database/AssetReferences.h"
#include "Database/LocalizedThing.h"
#include "engine/core/dates.h"

/// Events as they were once. Nothing uses them any more, but tables and saves that hold some can still be read.
namespace nightlatch {

class Reward;
class ShopItemTemplate;

class OldLiveOps : public Model
{
public:
    Property<std::string> liveOpsID;
    Property<DateTime> startDate, endDate;
    LocalizedThing liveOpsName, liveOpsDescription;
    SpriteRef liveOpsImage; // like its texts, for a page of earlier events, which no window holds

    Property<std::int64_t> pointsCollected;
    Property<LiveOpsState> State = LiveOpsState::Started;
    std::vector<ModelReference<Reward>> rewards;

    void describe(Description& d);
};

class OldLiveOpsStage : public Model
{
public:
    Property<std::string> liveOpsID, liveOpsStageID;
    Property<DateTime> startDate, endDate;
    ListTemplateReference<ShopItemTemplate> offer;

    Property<LiveOpsStageState> State;

    void describe(Description& d);
};

class OldLiveOpsCounter : public AbstractCounter
{
public:
    Property<CounterType> Type;

    Property<std::int64_t> RewardPoints;

    void describe(Description& d);

    int IntType() const override { return int(Type.get()); }
    const std::string& LiveOpsId() const { return Identifier; }
};

class OldLiveOpsCounterTemplate : public AbstractCounterTemplate<OldLiveOpsCounter>
{
};

} // namespace nightlatch
