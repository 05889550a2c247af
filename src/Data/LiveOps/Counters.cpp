/*
 * Adds up what the player has done for daily missions and event goals, and looks up the templates
 * behind them. AbstractCounterManager picks the counters that a CounterSignal concerns and hands
 * its count to Increment, which moves them on until they are completed. The item group or mission
 * that a counter depends on is not copied into it but read from its template at each call. The
 * describe methods sort fields into authored, saved, computed and runtime ones.
 */
#include "Data/Items/ItemGroup.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/LiveOps/Generic.h"
#include "Data/LiveOps/LiveOpsCounter.h"
#include "Data/Missions/MissionNew.h"
#include "Database/DB.h"

namespace nightlatch {

void CounterSignal::describe(Description& d)
{
    d.runtime(NAMED(IntType, Count, Context));
}

void CounterCompleteSignal::describe(Description& d)
{
    d.runtime(NAMED(Model));
}

void GenericContext::describe(Description& d)
{
    d.runtime(NAMED(Item, Param, Param2));
}

void SellingItemContext::describe(Description& d)
{
    d.runtime(NAMED(ShopType));
}

void AbstractCounter::describe(Description& d)
{
    Model::describe(d);
    d.saved(NAMED(Identifier, CountRequirement, State, Count));
    d.computed<&AbstractCounter::IntType>();
}

void AbstractCounter::Increment(std::int64_t count)
{
    if (State.get() != CounterState::InProgress)
        return;
    const std::int64_t required = CountRequirement.get();
    // Cut off at the requirement: with 4 of 5 done, 3 more give min(5, 7) = 5.
    Count.set(std::min(required, Count.get() + count));
    // The count is final before the state changes, so whoever reacts to Completed reads the full
    // count. A requirement of 0 is met by the first call, even with a count of 0.
    if (Count.get() >= required)
        State.set(CounterState::Completed);
}

// ------------------------------------------------------------------------------------------------- daily missions

void Generic::describe(Description& d)
{
    AbstractCounter::describe(d);
    d.authored(NAMED(Type, IntParam));
    d.saved(NAMED(ExpireTime, PlannedExpireTime));
    d.computed<&Generic::Template, &Generic::RequiredMission, &Generic::DesiredItemGroup>();
}

ModelPtr<GenericTemplate> Generic::Template() const
{
    return baseModel.Model().as<GenericTemplate>();
}

ModelPtr<MissionNew> Generic::RequiredMission() const
{
    const auto source = Template();
    // Null means either that the template is gone or that it names no mission; the caller cannot
    // tell which.
    return source ? source->RequiredMission.Model() : nullptr;
}

ModelPtr<ItemGroup> Generic::DesiredItemGroup() const
{
    const auto source = Template();
    return source ? source->DesiredItemGroup.Model() : nullptr;
}

void GenericTemplate::describe(Description& d)
{
    AbstractCounterTemplate::describe(d);
    d.authored(NAMED(LocalizedDescription, DesiredItemGroup, RequiredMission, RewardPoints));
}

bool GenericTemplate::IsRequiredMissionCompleted() const
{
    const ModelPtr<MissionNew> mission = RequiredMission.Model();
    // A template without a required mission passes. Otherwise the player's copy is asked, since
    // progress is kept there and not in the authored mission. ReadyToCollect is not enough.
    return !mission || ModelExtensions::Runtime(*mission)->state.get() == MissionStateNew::Completed;
}

// ---------------------------------------------------------------------------------------------- goals of an event

void LiveOpsCounter::describe(Description& d)
{
    AbstractCounter::describe(d);
    d.authored(NAMED(Type, IntParam));
    d.computed<&LiveOpsCounter::Template, &LiveOpsCounter::DesiredItemGroup>();
}

ModelPtr<LiveOpsCounterTemplate> LiveOpsCounter::Template() const
{
    return baseModel.Model().as<LiveOpsCounterTemplate>();
}

ModelPtr<ItemGroup> LiveOpsCounter::DesiredItemGroup() const
{
    const auto source = Template();
    return source ? source->DesiredItemGroup.Model() : nullptr;
}

void LiveOpsCounterTemplate::describe(Description& d)
{
    AbstractCounterTemplate::describe(d);
    d.authored(NAMED(LocalizedDescription, DesiredItemGroup, RewardPoints));
}

} // namespace nightlatch
