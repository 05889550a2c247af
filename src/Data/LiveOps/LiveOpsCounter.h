#pragma once

#include "Data/LiveOps/AbstractCounter.h"
#include "Database/LocalizedThing.h"

namespace nightlatch {

class ItemGroup;
class LiveOpsCounterTemplate;

/// A goal of a day of an event.
class LiveOpsCounter : public AbstractCounter
{
public:
    Property<CounterType> Type;
    Property<int> IntParam = -1; // which level, category or mark; -1 for any

    void describe(Description& d);

    int IntType() const override { return int(Type.get()); }

    // Of its template; none when that is no longer in the content.
    ModelPtr<LiveOpsCounterTemplate> Template() const;
    ModelPtr<ItemGroup> DesiredItemGroup() const;
};

class LiveOpsCounterTemplate : public AbstractCounterTemplate<LiveOpsCounter>
{
public:
    LocalizedThing LocalizedDescription;
    ModelReference<ItemGroup> DesiredItemGroup; // the only items that count
    int RewardPoints = -1;                      // for the event

    void describe(Description& d);
};

} // namespace nightlatch
