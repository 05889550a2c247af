#include "Game/Time/RealTimeProvider.h"

#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <gmock/gmock.h>

using namespace nightlatch;

TEST(RealTimeProvider, TheWorldIsFasterThanTheDevice)
{
    const engine::Runtime runtime;
    const Owner owner;
    RealTimeProvider clock;
    clock.Initialize().detach();
    const DateTime start = clock.Now();
    std::vector<DateTime> ticks;
    clock.onTick().connect(owner, [&](DateTime now) { ticks.push_back(now); });
    the<Clock>().offset += TimeSpan::seconds(90);
    the<Frame>().timeScale = 0;
    the<Frame>().advance(0.9f);
    the<Frame>().advance(0.2f);
    EXPECT_NEAR((clock.ScaledNow() - DateTime::of(2022, 9, 23, 7, 30)).totalSeconds(), 0, 60);
    ASSERT_EQ(ticks.size(), 1u);
    EXPECT_NEAR((ticks[0] - start).totalSeconds(), 90, 1);
}
