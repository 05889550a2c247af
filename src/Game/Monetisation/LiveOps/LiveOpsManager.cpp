/*
 * Turns the authored events that are active now into records of the player, with days and goals,
 * and lets only those goals count. Initialize first clears out old runs, then begins or continues
 * each active event, which fills the list of running events and the list of their goals. Counter
 * signals are checked against that second list, while claims search the saved runs and add points
 * to the one that owns the goal. RunsUntil on the saved run tells a continued run from a new one.
 */
#include "Game/Monetisation/LiveOps/LiveOpsManager.h"

#include "Architecture/States/Binding.h"
#include "Data/Factories/LiveOpsCounterFactory.h"
#include "Data/LiveOps/LiveOps.h"
#include "Data/Shops/ShopOffer.h"
#include "Data/Signals/MissionSignals.h"
#include "Database/Found.h"
#include "Database/ITimeProvider.h"
#include "Game/Monetisation/LiveOps/Counting.h"

namespace nightlatch {

static constexpr std::size_t mostPast = 5; // that are remembered: the clock may be wrong, and they may still run

void LiveOpsManager::describe(Description& d)
{
    AbstractCounterManager::describe(d);
    d.mark(RegisterInState(this, walkingStates));
    d.mark(Order{-1}); // knows its goals before the others tell how the night went
    d.on<&LiveOpsManager::OnCounterClaimed>();
    d.computed<&LiveOpsManager::CurrentOps>();
}

/// With its goals.
static void Forget(const LiveOpsDay& day)
{
    for (const ModelPtr<LiveOpsCounter>& counter : day.ActiveCounters())
        DB::Dynamic().Delete(*counter);
    DB::Dynamic().Delete(day);
}

// The run's days are found through the authored ones, so a day that is no longer authored stays
// behind here; ForgetPast looks for such days by themselves.
static void Forget(const LiveOps& liveOps)
{
    for (const ModelPtr<LiveOpsDay>& authored : Found(liveOps.Days))
        if (const ModelPtr<LiveOpsDay> day = DB::Dynamic().GetUniqueModelFromBaseModel(*authored))
            Forget(*day);
    DB::Dynamic().Delete(liveOps);
}

static void ForgetPast(DateTime now)
{
    const auto isUnknown = [](const Model& record) { return !DB::Static().GetModelByGuid(record.baseModel.Id()); };
    std::vector<ModelPtr<LiveOps>> past = DB::Dynamic().GetModels<LiveOps>();
    std::erase_if(past, [&](const ModelPtr<LiveOps>& run) { return run->IsActive(now); });
    // Latest end first, so that pop_back takes the run that ended longest ago. Of 7 past runs the
    // 2 with the earliest ends are forgotten.
    std::ranges::stable_sort(past, std::greater(), [](const ModelPtr<LiveOps>& run) { return run->RunsUntil; });
    for (; past.size() > mostPast; past.pop_back())
        Forget(*past.back());
    // Asked after the cut above, so only runs that are still remembered can hold back the removal
    // of days without authored content.
    const bool isOneUnknown = std::ranges::any_of(past, [&](const auto& run) { return isUnknown(*run); });
    for (const ModelPtr<LiveOpsDay>& day : DB::Dynamic().GetModels<LiveOpsDay>())
        if (!isOneUnknown && isUnknown(*day)) // else its content may come back
            Forget(*day);
}

Task<> LiveOpsManager::Initialize()
{
    const DateTime now = _timeProvider->Now();
    ForgetPast(now);
    for (const ModelPtr<LiveOps>& liveOps : DB::Static().GetModels<LiveOps>())
        if (liveOps->IsActive(now))
            _activeLiveOps.push_back(Begin(*liveOps));
    return doneTask();
}

/// Several events may sell the same, each as often as it says.
void LiveOpsManager::ForgetPurchases(const LiveOps& liveOps)
{
    // Purchases are matched by category, so those of other categories stay. An event without a
    // category deletes nothing.
    if (const ModelPtr<ShopOfferCategory> category = liveOps.OfferCategory.Model())
        for (const ModelPtr<ShopOffer>& record : DB::Dynamic().GetModels<ShopOffer>())
            if (record->Category() == category)
                DB::Dynamic().Delete(*record);
}

/// Progress ends only with the next run of the event. The player's clock may be wrong for a while: that neither takes
/// anything nor pays twice.
ModelPtr<LiveOps> LiveOpsManager::Begin(LiveOps& liveOps)
{
    ModelPtr<LiveOps> last = DB::Dynamic().GetUniqueModelFromBaseModel(liveOps);
    // A saved run that ended by the time this one starts belongs to an earlier run: saved end on
    // the 10th, new start on the 20th, and it goes. With a start on the 5th the same record is
    // continued. DateTime::min counts as no known end and keeps the record.
    if (last && last->RunsUntil != DateTime::min && last->RunsUntil <= liveOps.StartDate) {
        Forget(*last);
        last = nullptr;
    }
    // Must follow the check above, which also empties last when the earlier run was forgotten. A
    // continued run keeps its purchases.
    if (!last)
        ForgetPurchases(liveOps);
    for (const ModelPtr<LiveOpsDay>& authored : Found(liveOps.Days)) {
        const ModelPtr<LiveOpsDay> day = ModelExtensions::Runtime(*authored);
        // Goals are made only for a day that has none, so a continued run keeps the counters with
        // their progress.
        if (day->activeCounters.empty())
            for (const ModelPtr<LiveOpsCounterTemplate>& goal : Found(day->Goals))
                day->activeCounters.emplace_back(_counterFactory->Runtime(*goal));
        std::ranges::copy(day->ActiveCounters(), std::back_inserter(_goals));
    }
    const ModelPtr<LiveOps> run = ModelExtensions::Runtime(liveOps);
    // Written on each start, so a changed end date reaches the saved run and the next comparison
    // uses it.
    run->RunsUntil = liveOps.EndDate;
    return run;
}

bool LiveOpsManager::CanIncrement(LiveOpsCounter& counter, const CounterSignal& signal)
{
    // Compared by address: goals of remembered past runs are still in the database but not in this
    // list, and must not count.
    return std::ranges::find(_goals, &counter, &ModelPtr<LiveOpsCounter>::get) != _goals.end() &&
           MatchesCounter(signal, counter.IntParam.get(), counter.DesiredItemGroup());
}

void LiveOpsManager::OnCounterClaimed(const LiveOpsCounterClaimed& signal)
{
    // Only Completed pays. The state becomes Claimed below, so a second signal for the same goal
    // ends here.
    if (!signal.Model || signal.Model->State.get() != CounterState::Completed)
        return;
    const DateTime now = _timeProvider->Now();
    for (const ModelPtr<LiveOps>& liveOps : DB::Dynamic().GetModels<LiveOps>())
        for (const ModelPtr<LiveOpsDay>& authored : Found(liveOps->Days)) {
            const ModelPtr<LiveOpsDay> day = ModelExtensions::Runtime(*authored);
            // Once the day is over nothing is paid and the goal stays Completed.
            if (!day->IsActive(now))
                continue;
            const auto counters = day->ActiveCounters();
            if (std::ranges::find(counters, signal.Model) == counters.end())
                continue;
            if (const auto goal = signal.Model->Template())
                liveOps->CurrentPoints.set(liveOps->CurrentPoints.get() + goal->RewardPoints);
            signal.Model->State.set(CounterState::Claimed);
            return;
        }
}

} // namespace nightlatch
