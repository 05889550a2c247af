/*
 * Checks dates, time spans and the clock: calendar arithmetic, conversion between UTC and local
 * time, the short text form and output by pattern. Most tests are round trips, in which a value is
 * converted or written, then read back and compared with itself. Local time depends on the TZ
 * variable of the process, so the tests of it hold a Zone for as long as they convert.
 */
#include "engine/core/content.h"
#include "engine/core/dates.h"
#include "engine/core/runtime.h"

#include <cstdlib>
#include <ctime>
#include <gmock/gmock.h>

using namespace engine;

namespace {

// Sets the time zone of the whole process while it lives; tzset makes the C library read TZ again.
// The destructor removes TZ and does not bring back an earlier value, so two Zones should not
// overlap.
struct Zone
{
    explicit Zone(const char* name) { setenv("TZ", name, 1), tzset(); }
    ~Zone() { unsetenv("TZ"), tzset(); }
};

template <class T>
T read(std::string_view text)
{
    T value;
    readShort(value, text);
    return value;
}

} // namespace

TEST(Dates, KnowTheCalendar)
{
    const DateTime leapDay = DateTime::of(2024, 2, 29, 23, 59, 58);
    EXPECT_EQ(leapDay.ticks, 638448479980000000);
    EXPECT_EQ(leapDay.weekday(), Weekday::Thursday);
    // Two seconds carry through minute, hour, day and month at once, from the leap day to 1 March.
    const DateTime next = leapDay + TimeSpan::seconds(2);
    EXPECT_EQ(format(next, "d.M.yyyy H:mm"), "1.3.2024 0:00");
    EXPECT_EQ(next - leapDay, TimeSpan::seconds(2));
    // A second has 10,000,000 ticks. 0.29 has no exact binary form, but the count must still be
    // exact.
    EXPECT_EQ(TimeSpan::seconds(-0.29).ticks, -2900000);
    EXPECT_THROW(DateTime::of(2023, 2, 29), std::out_of_range);
    EXPECT_EQ(DateTime().year(), 1);
    EXPECT_EQ(DateTime().weekday(), Weekday::Monday);
    EXPECT_EQ(DateTime::max.year(), 9999);
    // Going below the first day stops at min and does not wrap around.
    EXPECT_EQ(DateTime() - TimeSpan::days(1), DateTime::min);
}

TEST(Dates, FollowTheDevicesTimeZone)
{
    // POSIX zones count the other way round: "UTC-9" is nine hours ahead of UTC. The third has
    // summer time from the last Sunday in March to the last in October.
    for (const char* name : {"UTC-9", "UTC+8", "CET-1CEST,M3.5.0,M10.5.0/3"}) {
        const Zone zone(name);
        // The second moment is exactly when the third zone's clocks go forward. The last two are
        // the ends of the range, where the shift would leave it, and still toUtc must give back
        // the same moment.
        for (const DateTime utc :
             {DateTime::of(2026, 7, 1, 12, 0, 0, DateKind::Utc), DateTime::of(2026, 3, 29, 1, 0, 0, DateKind::Utc),
              DateTime{0, DateKind::Utc}, DateTime{DateTime::max.ticks, DateKind::Utc}}) {
            const DateTime local = utc.toLocal();
            EXPECT_EQ(local.kind, DateKind::Local);
            EXPECT_EQ(local.toUtc(), utc) << name << ' ' << shortOf(utc);
            EXPECT_EQ(read<DateTime>(shortOf(local)), local) << shortOf(local);
        }
    }
    const Zone zone("CET-1CEST,M3.5.0,M10.5.0/3");
    EXPECT_EQ(shortOf(DateTime::of(2026, 7, 1, 12, 0, 0, DateKind::Utc).toLocal()), "2026-07-01T14:00:00+02:00");
}

TEST(Dates, HaveShortForms)
{
    for (const char* text : {"2026-05-01T20:30:00", "2026-05-01T20:30:00Z", "2026-05-01T20:30:00.25Z"})
        EXPECT_EQ(shortOf(read<DateTime>(text)), text);
    EXPECT_EQ(read<DateTime>("2026-05-01"), DateTime::of(2026, 5, 1));
    // Hours and minutes come first, so "20:30" is not a matter of seconds. Seconds appear only
    // when they are not zero, and days stand before a dot.
    for (const char* text : {"20:30", "00:00:05", "3.20:30", "-00:00:00.5"})
        EXPECT_EQ(shortOf(read<TimeSpan>(text)), text);
    EXPECT_EQ(read<TimeSpan>("8:05"), TimeSpan::minutes(485));

    for (const char* text : {"", "2026", "2026-13-01", "2026-05-01T", "2026-05-01T24:00", "2026-05-01Zzz",
                             "2026-05-01T10:00+", "2026-05-01T10:00:00."})
        EXPECT_THROW(read<DateTime>(text), std::invalid_argument) << text;
    // Among these are a lone number, an hour of 24, a count of hours too large to hold and a
    // minute with one digit.
    for (const char* text : {"", "20", "24:00", "20:60", "20:30x", "99999999999:00", "1.2.3", "20:3"})
        EXPECT_THROW(read<TimeSpan>(text), std::invalid_argument) << text;

    DateTime date;
    readValue(typeOf<DateTime>, &date, "2026-05-01", "f", "p");
    EXPECT_EQ(writeValue(typeOf<DateTime>, &date).text(), "2026-05-01T00:00:00");
}

TEST(Dates, AreWrittenByPatterns)
{
    // 31 hours and 309 seconds are 1 day, 7:05:09. The hour patterns show the 7 left over, not 31.
    const TimeSpan span = TimeSpan::hours(31) + TimeSpan::seconds(5 * 60 + 9);
    EXPECT_EQ(format(span, "hh\\:mm\\:ss"), "07:05:09");
    EXPECT_EQ(format(span, "h'h 'm'm 's's'"), "7h 5m 9s");
    // The pattern writes no sign, so a negative span looks like its positive twin.
    EXPECT_EQ(format(-span, "d'd 'hh"), "1d 07");
}

TEST(Clock, CanBeTurned)
{
    Runtime runtime;
    const DateTime before = the<Clock>().utcNow();
    the<Clock>().offset = TimeSpan::days(2);
    // 0.01 days are about 14 minutes, ample for the time that passes between the two readings.
    EXPECT_NEAR((the<Clock>().utcNow() - before).totalDays(), 2, 0.01);
    EXPECT_EQ(the<Clock>().now().kind, DateKind::Local);
}
