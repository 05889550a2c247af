#pragma once

#include "Database/ITimeProvider.h"
#include "engine/core/event.h"

namespace nightlatch {

/// Stands still until the test turns it; each turn is a tick.
struct TestClock final : Owner, ITimeProvider
{
    DateTime now = DateTime::of(2026, 5, 1, 20);
    Event<DateTime> tick;
    DateTime Now() const override { return now; }
    Event<DateTime>& onTick() override { return tick; }
    void pass(TimeSpan time) { tick.raise(now += time); }
    void describe(Description&) {}
};

} // namespace nightlatch
