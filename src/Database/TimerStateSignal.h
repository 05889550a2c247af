#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Database/Timer.h"

namespace nightlatch {

/// A timer has another state. For graphs that fire it and wait for it.
struct TimerStateSignal : ISignal
{
    explicit TimerStateSignal(TimerState state = {}, ModelPtr<nightlatch::Timer> timer = {})
        : State(state), Timer(std::move(timer))
    {
    }
    void describe(Description& d) { d.runtime(NAMED(State, Timer)); }

    TimerState State;
    ModelPtr<nightlatch::Timer> Timer;
};

} // namespace nightlatch
