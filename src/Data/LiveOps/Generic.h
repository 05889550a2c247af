#pragma once

#include "Data/LiveOps/AbstractCounter.h"
#include "Database/LocalizedThing.h"
#include "engine/core/dates.h"

namespace nightlatch {

class GenericTemplate;
class ItemGroup;
class MissionNew;

/// A daily mission: "Open 5 locks". An authored one says what is counted, its templates how much of it and what that
/// pays.
class Generic : public AbstractCounter
{
public:
    Property<CounterType> Type;
    Property<int> IntParam = -1; // which level, category or mark; -1 for any

    Property<DateTime> ExpireTime;
    Property<DateTime> PlannedExpireTime; // while the clock is behind: see ITimeProvider.h

    void describe(Description& d);

    int IntType() const override { return int(Type.get()); }

    // Of its template; none when that is no longer in the content.
    ModelPtr<GenericTemplate> Template() const;
    ModelPtr<MissionNew> RequiredMission() const;
    ModelPtr<ItemGroup> DesiredItemGroup() const;
};

class GenericTemplate : public AbstractCounterTemplate<Generic>
{
public:
    LocalizedThing LocalizedDescription;
    ModelReference<ItemGroup> DesiredItemGroup; // the only items that count
    ModelReference<MissionNew> RequiredMission; // to be completed before
    int RewardPoints = -1;

    void describe(Description& d);

    CounterType Type() const { return baseModel->Type.get(); }
    ModelPtr<MissionNew> RequiredMissionModel() const { return RequiredMission.Model(); }
    bool IsRequiredMissionCompleted() const;
};

} // namespace nightlatch
