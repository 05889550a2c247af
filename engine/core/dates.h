#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// Dates, times of day and spans of time, in ticks of 100 ns.
namespace engine {

class Description;

struct TimeSpan
{
    static constexpr std::int64_t perSecond = 10'000'000, perDay = 86'400 * perSecond;
    static constexpr TimeSpan seconds(double count)
    {
        return {std::int64_t(count * perSecond + (count < 0 ? -0.5 : 0.5))};
    }
    static constexpr TimeSpan minutes(double count) { return seconds(count * 60); }
    static constexpr TimeSpan hours(double count) { return seconds(count * 3600); }
    static constexpr TimeSpan days(double count) { return seconds(count * 86400); }

    std::int64_t ticks = 0;

    constexpr double totalSeconds() const { return double(ticks) / perSecond; }
    constexpr double totalHours() const { return totalSeconds() / 3600; }
    constexpr double totalDays() const { return totalSeconds() / 86400; }

    // The parts of a clock's face; all are negative in a negative span.
    constexpr int wholeDays() const { return int(ticks / perDay); }
    constexpr int hour() const { return int(ticks / (3600 * perSecond) % 24); }
    constexpr int minute() const { return int(ticks / (60 * perSecond) % 60); }
    constexpr int second() const { return int(ticks / perSecond % 60); }

    constexpr auto operator<=>(const TimeSpan&) const = default;
};
constexpr TimeSpan operator+(TimeSpan a, TimeSpan b)
{
    return {a.ticks + b.ticks};
}
constexpr TimeSpan operator-(TimeSpan a, TimeSpan b)
{
    return {a.ticks - b.ticks};
}
constexpr TimeSpan operator-(TimeSpan a)
{
    return {-a.ticks};
}
constexpr TimeSpan operator*(TimeSpan a, double factor)
{
    return {std::int64_t(double(a.ticks) * factor)};
}
constexpr TimeSpan& operator+=(TimeSpan& a, TimeSpan b)
{
    return a = a + b;
}
constexpr TimeSpan& operator-=(TimeSpan& a, TimeSpan b)
{
    return a = a - b;
}

enum class DateKind : std::uint8_t { Unspecified, Utc, Local };
enum class Weekday : std::uint8_t { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

/// A moment of the calendar, from the year 1, which also stands for "never", to 9999. Two are compared by what the
/// clock shows, whatever their kinds.
struct DateTime
{
    std::int64_t ticks = 0; // since 0001-01-01 00:00
    DateKind kind = DateKind::Unspecified;

    static const DateTime min, max;
    /// Throws std::out_of_range for a day that is not in the calendar.
    static DateTime of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                       DateKind kind = DateKind::Unspecified);

    int year() const;
    int month() const;
    int day() const;
    constexpr int hour() const { return timeOfDay().hour(); }
    constexpr int minute() const { return timeOfDay().minute(); }
    constexpr int second() const { return timeOfDay().second(); }
    constexpr Weekday weekday() const { return Weekday((ticks / TimeSpan::perDay + 1) % 7); }
    constexpr TimeSpan timeOfDay() const { return {ticks % TimeSpan::perDay}; }
    constexpr DateTime date() const { return {ticks - ticks % TimeSpan::perDay, kind}; }

    // By the device's time zone. Unspecified counts as local in toUtc() and as UTC in toLocal(). "Never" stays never.
    DateTime toUtc() const;
    DateTime toLocal() const;

    constexpr bool operator==(const DateTime& other) const { return ticks == other.ticks; }
    constexpr auto operator<=>(const DateTime& other) const { return ticks <=> other.ticks; }
};
inline constexpr DateTime DateTime::min{}, DateTime::max{3'155'378'975'999'999'999};

/// Stops at the ends of the calendar.
DateTime operator+(DateTime date, TimeSpan span);
inline DateTime operator-(DateTime date, TimeSpan span)
{
    return date + -span;
}
inline DateTime& operator+=(DateTime& date, TimeSpan span)
{
    return date = date + span;
}
constexpr TimeSpan operator-(DateTime a, DateTime b)
{
    return {a.ticks - b.ticks};
}

/// The device's clock. Tests and scripts turn it by an offset.
struct Clock
{
    DateTime now() const; // local
    DateTime utcNow() const;
    /// Measures how long something takes. A played clock stands still within a frame: so the course of a game doesn't
    /// depend on how busy the machine is.
    double seconds() const;
    TimeSpan offset;
    std::optional<DateTime> played; // UTC, in place of the device's time
};

/// By a pattern of numbers, one letter for a plain one and two for two digits: d days, h hours, m minutes, s seconds.
/// Anything in 'quotes' or after a backslash stands as it is: format(left, "h'h 'm'm'") gives "7h 5m". The sign is
/// dropped.
std::string format(TimeSpan span, std::string_view pattern);
/// The same with yyyy, M, d, H, m and s: format(now, "HH:mm").
std::string format(DateTime date, std::string_view pattern);

// As fields: dates read 2026-05-01T20:30:00, with a Z for UTC or an offset such as +02:00 for local time, and may end
// after the day or the minutes; spans read 20:30, 20:30:15, or 3.20:30 with days.
void describe(TimeSpan&, Description&);
void describe(DateTime&, Description&);
void readShort(TimeSpan&, std::string_view text);
std::string shortOf(const TimeSpan&);
void readShort(DateTime&, std::string_view text);
std::string shortOf(const DateTime&);

} // namespace engine
