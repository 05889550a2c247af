/*
 * Checks that days are counted into the hours: 2 days and 309 seconds give 48h 5m 9s.
 */
#include "Game/UI/Utility/TimeLeftText.h"

#include <gtest/gtest.h>

using namespace nightlatch;

TEST(TimeLeft, TellsDaysAsHours)
{
    const engine::TimeSpan time = engine::TimeSpan::days(2) + engine::TimeSpan::seconds(309);
    EXPECT_EQ(HoursText(time), "48h 5m");
    EXPECT_EQ(HoursTextWithSeconds(time), "48h 5m 9s");
}
