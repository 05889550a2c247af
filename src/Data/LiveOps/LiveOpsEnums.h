#pragma once

/// Events of a few days, and the counters behind their goals and the daily missions.
namespace nightlatch {

/// What a counter counts.
enum class CounterType {
    None,
    Hacking,
    Breaking,
    BreakingItemValue,
    Opening,
    Stealing,
    StealingValue,
    StealingMoney,
    StealingValueHeist,
    Selling,
    SellingValue,
    Destroying,
    Lockpicking,
    LearnSkill,
    SafeCracking,
    SummaryMarkAbove,
    OpenableOpenCategory,
    OpenableOpenLevel,
    UsableUse,
    PoliceEscape,
};

enum class CounterState {
    Completed,
    InProgress, // the only one that counts
    Claimed,
    Failed,
    Planned,
};

enum class LiveOpsState { InFuture, Started, Completed, Claimed, Missed };

enum class LiveOpsStageState { InFuture, Started, Ended };

} // namespace nightlatch
