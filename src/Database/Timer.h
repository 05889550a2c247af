#pragma once

#include "Database/Model.h"
#include "engine/core/dates.h"

namespace nightlatch {

enum class TimerType : std::int32_t { Single, Interval };
enum class TimerState : std::int32_t { None, Paused, Stopped, Running, Completed };

/// Comes due once, or again and again, and lasts with the player's progress: while the program does not run, time goes
/// on. It is made and brought back by the ITimerManager.
class Timer : public Model
{
public:
    /// By this and the model that it belongs to, if any, its owner finds it again.
    std::string key;
    Property<TimerType> type;
    Property<TimerState> state;
    Property<DateTime> endTime, pauseTime;
    ModelReference<Model> model;
    Property<TimeSpan> duration;

    /// With the number of times that it came due since the last call.
    Event<int> onTick;
    Event<> onCancel;

    /// Due in `duration` from now.
    void Start(DateTime now);
    void Restart(DateTime now, TimeSpan offset = {});
    /// Makes it come due earlier.
    void Advance(TimeSpan amount);
    /// By one whole duration.
    void Skip() { Advance(duration.get()); }
    void Pause(DateTime now);
    /// Due later by the length of the pause.
    void Resume(DateTime now);

    /// How often it came due by now.
    int CalculateOverflowTicks(DateTime now) const;
    /// Tells and moves on if it is running and due.
    void Update(DateTime now);
    /// After a time in which nobody updated it: moves on, tells nobody, and gives how often it came due.
    int CatchUp(DateTime now);

    void describe(Description& d);

private:
    void SetEndTime(DateTime time);
};

} // namespace nightlatch
