/*
 * Moves the device's clock by hand over the start of summer time and checks what RealTimeProvider
 * makes of it.
 */
#include "Game/Time/RealTimeProvider.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <gmock/gmock.h>

using namespace nightlatch;

TEST(RealTimeProvider, TheWorldIsFasterThanTheDevice)
{
    const engine::Runtime runtime;
    const Owner owner;
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1), tzset();
    the<Clock>().played = DateTime::of(2026, 3, 29, 0, 59); // summer time begins a minute later
    RealTimeProvider clock;
    clock.Initialize().detach();
    const DateTime start = clock.Now();
    std::vector<DateTime> ticks;
    clock.onTick().connect(owner, [&](DateTime now) { ticks.push_back(now); });
    the<Clock>().offset += TimeSpan::seconds(90);
    the<Frame>().timeScale = 0;
    // Together 1.1 seconds, enough for one tick, which must come although the time scale is 0.
    the<Frame>().advance(0.9f);
    the<Frame>().advance(0.2f);
    EXPECT_EQ(clock.ScaledNow(), DateTime::of(2022, 9, 23, 7, 30));
    ASSERT_EQ(ticks.size(), 1u);
    // From 1:59:00 the 90 seconds lead to 3:00:30 local time, as the hour from two to three is
    // skipped.
    EXPECT_EQ(ticks[0] - start, TimeSpan::hours(1) + TimeSpan::seconds(90));
    unsetenv("TZ"), tzset();
}
