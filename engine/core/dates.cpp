/*
 * Reckons with dates and spans as counts of ticks, and writes and reads them as text. Calendar
 * parts come from std::chrono and the shift of the device's zone from localtime_r, with results
 * kept between DateTime::min and max. The clock gives real or played time. For texts, format fills
 * a pattern letter by letter, while shortOf and readShort are a pair: what the first writes, the
 * second has to be able to read.
 */
#include "engine/core/dates.h"

#include "engine/core/describe.h"

#include <chrono>
#include <ctime>
#include <stdexcept>

namespace engine {

namespace {

constexpr std::int64_t epoch = 621'355'968'000'000'000; // 1970-01-01

std::chrono::year_month_day calendar(DateTime date)
{
    // Division rounds towards zero, so a remainder below zero takes one more day: one tick before
    // 1970 gives 0 - 1, which is 1969-12-31.
    return std::chrono::sys_days(
        std::chrono::days((date.ticks - epoch) / TimeSpan::perDay - ((date.ticks - epoch) % TimeSpan::perDay < 0)));
}

DateTime clamped(std::int64_t ticks, DateKind kind)
{
    return {std::min(std::max(ticks, DateTime::min.ticks), DateTime::max.ticks), kind};
}

/// How far the device's zone is ahead of UTC at that moment of UTC.
TimeSpan zoneAt(std::int64_t utcTicks)
{
    const std::time_t time = (utcTicks - epoch) / TimeSpan::perSecond;
    std::tm parts{};
    // If the system cannot tell the zone, the shift is zero and local time equals UTC.
    return localtime_r(&time, &parts) ? TimeSpan::seconds(double(parts.tm_gmtoff)) : TimeSpan();
}

} // namespace

DateTime DateTime::of(int year, int month, int day, int hour, int minute, int second, DateKind kind)
{
    const auto date = std::chrono::year(year) / month / day;
    // date.ok() knows the length of months and leap years. A part of -1, which the Scanner gives
    // for a missing number, fails here as well, and readShort counts on that.
    if (year < 1 || year > 9999 || !date.ok() || hour < 0 || hour > 23 || minute < 0 || minute > 59 || second < 0 ||
        second > 59)
        throw std::out_of_range("no such date");
    const std::int64_t days = std::chrono::sys_days(date).time_since_epoch().count();
    return {epoch + days * TimeSpan::perDay + (hour * 3600 + minute * 60 + second) * TimeSpan::perSecond, kind};
}

int DateTime::year() const
{
    return int(calendar(*this).year());
}
int DateTime::month() const
{
    return int(unsigned(calendar(*this).month()));
}
int DateTime::day() const
{
    return int(unsigned(calendar(*this).day()));
}

DateTime DateTime::toUtc() const
{
    // The two ends are relabelled but not shifted, so they stay recognizable as ends. A date that
    // is not marked Utc is taken as local.
    if (kind == DateKind::Utc || *this == min || *this == max)
        return {ticks, DateKind::Utc};
    // The zone is known by UTC only: guess, and look again, since a change of the clocks may lie between.
    TimeSpan zone = zoneAt(ticks);
    // Say the zone goes from +1 to +2 at 01:00 UTC. Local 01:30 that day, looked up as if it were
    // UTC, gives +2; looking again at 23:30 the day before gives +1, and the result is 00:30 UTC.
    zone = zoneAt(ticks - zone.ticks);
    return clamped(ticks - zone.ticks, DateKind::Utc);
}

DateTime DateTime::toLocal() const
{
    // The reverse of toUtc: whatever is not marked Local is taken as UTC.
    if (kind == DateKind::Local || *this == min || *this == max)
        return {ticks, DateKind::Local};
    return clamped(ticks + zoneAt(ticks).ticks, DateKind::Local);
}

DateTime operator+(DateTime date, TimeSpan span)
{
    std::int64_t ticks;
    // A sum overflows only if both parts have the same sign, so the sign of the span tells which
    // end was passed.
    if (__builtin_add_overflow(date.ticks, span.ticks, &ticks))
        ticks = span.ticks < 0 ? DateTime::min.ticks : DateTime::max.ticks;
    return clamped(ticks, date.kind);
}

DateTime Clock::utcNow() const
{
    // Played time replaces the system's clock, but the offset counts for both.
    if (played)
        return *played + offset;
    using Ticks = std::chrono::duration<std::int64_t, std::ratio<1, TimeSpan::perSecond>>;
    const auto now = std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch());
    return DateTime{epoch + now.count(), DateKind::Utc} + offset;
}

// For measuring, so the offset is left out. The steady clock starts at an arbitrary moment and
// does not jump when the system time is set; only differences between two calls mean something.
double Clock::seconds() const
{
    if (played)
        return double(played->ticks) / TimeSpan::perSecond;
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

DateTime Clock::now() const
{
    return utcNow().toLocal();
}

// --------------------------------------------------------------------------------------------------------- texts

namespace {

// Pads with zeros but never cuts: 7 with two digits gives "07", 2026 with two digits stays "2026".
void appendNumber(std::string& text, std::int64_t number, std::size_t digits)
{
    const std::string plain = std::to_string(number);
    text.append(digits > plain.size() ? digits - plain.size() : 0, '0');
    text += plain;
}

// partOf gives the number for a letter, or -1 if the letter stands for itself. A run of the same
// letter is one number with that many digits at least: "hh:mm" at five past seven gives "07:05".
// Text in single quotes and a letter after a backslash are copied as they are.
template <class PartOf>
std::string fillPattern(std::string_view pattern, PartOf partOf)
{
    std::string text;
    for (std::size_t i = 0; i < pattern.size();) {
        const char letter = pattern[i];
        if (letter == '\'') {
            // A quote that is not closed reaches to the end of the pattern.
            const std::size_t end = std::min(pattern.find('\'', i + 1), pattern.size());
            text += pattern.substr(i + 1, end - i - 1);
            i = end + 1;
        } else if (letter == '\\' && i + 1 < pattern.size()) {
            text += pattern[i + 1];
            i += 2;
        } else if (const int part = partOf(letter); part >= 0) {
            const std::size_t end = std::min(pattern.find_first_not_of(letter, i), pattern.size());
            appendNumber(text, part, end - i);
            i = end;
        } else {
            text += letter;
            ++i;
        }
    }
    return text;
}

/// Reads numbers of a fixed form from the front of a text.
struct Scanner
{
    std::string_view rest;
    const char* expected;

    [[noreturn]] void fail(std::string_view whole) const
    {
        throw std::invalid_argument("expected " + std::string(expected) + ", found " +
                                    std::string(whole.substr(0, 80)));
    }

    bool skip(char letter)
    {
        if (!rest.starts_with(letter))
            return false;
        rest.remove_prefix(1);
        return true;
    }

    /// -1 if there is no number of so many digits.
    int number(std::size_t least, std::size_t most)
    {
        int value = 0;
        std::size_t count = 0;
        // Stops after `most` digits and leaves the rest in place, where the caller's next skip or
        // its test for an empty rest finds them. No caller asks for more than 8, which fits an
        // int.
        for (; count < most && count < rest.size() && rest[count] >= '0' && rest[count] <= '9'; ++count)
            value = value * 10 + (rest[count] - '0');
        rest.remove_prefix(count);
        return count < least ? -1 : value;
    }

    /// What follows a point: part of a second.
    std::int64_t fraction()
    {
        const std::size_t before = rest.size();
        std::int64_t ticks = number(1, 7);
        // Fills up to seven digits: ".5" reads 5 and becomes 5'000'000 ticks. Without a digit the
        // -1 is multiplied too but stays negative, which the callers test for.
        for (std::size_t digits = before - rest.size(); digits < 7; ++digits)
            ticks *= 10;
        return ticks;
    }
};

void appendFraction(std::string& text, std::int64_t ticks)
{
    if (ticks == 0)
        return;
    text += '.';
    appendNumber(text, ticks, 7);
    // 50'000 ticks are ".0050000" and become ".005". Zero has returned above, so a digit is left
    // after the point.
    text.erase(text.find_last_not_of('0') + 1);
}

} // namespace

// The parts are written without a sign, so whoever needs one has to put it in front, as both
// shortOf do.
std::string format(TimeSpan span, std::string_view pattern)
{
    const auto part = [span](char letter) {
        switch (letter) {
        case 'd':
            return std::abs(span.wholeDays());
        case 'h':
            return std::abs(span.hour());
        case 'm':
            return std::abs(span.minute());
        case 's':
            return std::abs(span.second());
        default:
            return -1;
        }
    };
    return fillPattern(pattern, part);
}

std::string format(DateTime date, std::string_view pattern)
{
    const auto part = [date](char letter) {
        switch (letter) {
        case 'y':
            return date.year();
        case 'M':
            return date.month();
        case 'd':
            return date.day();
        case 'H':
            return date.hour();
        case 'm':
            return date.minute();
        case 's':
            return date.second();
        default:
            return -1;
        }
    };
    return fillPattern(pattern, part);
}

void describe(TimeSpan& span, Description& d)
{
    d.authored(NAMED(span.ticks));
}
void describe(DateTime& date, Description& d)
{
    d.authored(NAMED(date.ticks, date.kind));
}

void readShort(TimeSpan& span, std::string_view text)
{
    Scanner scan{text, "a time like 20:30, 20:30:15 or 3.20:30"};
    const bool isNegative = scan.skip('-');
    int days = 0, hours = scan.number(1, 8);
    // The first number is taken for hours until a point follows: in "3.20:30" the 3 moves to the
    // days and 20 are the hours.
    if (scan.skip('.')) {
        days = hours;
        hours = scan.number(1, 2);
    }
    const int minutes = scan.skip(':') ? scan.number(2, 2) : -1;
    const int seconds = scan.skip(':') ? scan.number(2, 2) : 0;
    const std::int64_t part = scan.skip('.') ? scan.fraction() : 0;
    // Missing parts are -1, so one test at the end catches them along with numbers out of range
    // and leftover text. Ten million days are about 8.6e18 ticks, which still fits 64 bits.
    if (days < 0 || days > 10'000'000 || hours < 0 || hours > 23 || minutes < 0 || minutes > 59 || seconds < 0 ||
        seconds > 59 || part < 0 || !scan.rest.empty())
        scan.fail(text);
    const std::int64_t total =
        days * TimeSpan::perDay + (hours * 3600 + minutes * 60 + seconds) * TimeSpan::perSecond + part;
    span.ticks = isNegative ? -total : total;
}

std::string shortOf(const TimeSpan& span)
{
    std::string text = span.ticks < 0 ? "-" : "";
    if (span.wholeDays())
        text += format(span, "d\\.");
    text += format(span, "hh:mm");
    const std::int64_t part = std::abs(span.ticks % TimeSpan::perSecond);
    // A fraction needs the seconds before it even if they are zero: half a second is "00:00:00.5",
    // which readShort can read.
    if (span.second() || part)
        text += format(span, ":ss");
    appendFraction(text, part);
    return text;
}

void readShort(DateTime& date, std::string_view text)
{
    Scanner scan{text, "a date like 2026-05-01, 2026-05-01T20:30 or 2026-05-01T20:30:00Z"};
    const int year = scan.number(4, 4), month = scan.skip('-') ? scan.number(2, 2) : -1,
              day = scan.skip('-') ? scan.number(2, 2) : -1;
    int hour = 0, minute = 0, second = 0;
    std::int64_t part = 0;
    if (scan.skip('T') || scan.skip(' ')) {
        hour = scan.number(2, 2);
        minute = scan.skip(':') ? scan.number(2, 2) : -1;
        second = scan.skip(':') ? scan.number(2, 2) : 0;
        part = scan.skip('.') ? scan.fraction() : 0;
    }
    DateTime result;
    try {
        result = DateTime::of(year, month, day, hour, minute, second);
    } catch (const std::out_of_range&) {
        scan.fail(text);
    }
    // The fraction is added last because DateTime::of knows whole seconds only. fail does not
    // return; the 0 is there to give the expression a type.
    result.ticks += part < 0 ? (scan.fail(text), 0) : part;
    const bool isAhead = scan.rest.starts_with('+');
    if (scan.skip('Z'))
        result.kind = DateKind::Utc;
    else if (isAhead || scan.rest.starts_with('-')) {
        TimeSpan zone;
        // The zone is read as a span, which insists on using up the whole text; that is why the
        // rest can be emptied afterwards.
        readShort(zone, scan.rest.substr(1));
        scan.rest = {};
        result.kind = DateKind::Utc;
        // A zone ahead of UTC is subtracted: 20:30+02:00 is 18:30 UTC, which then becomes the
        // local time of this device.
        result = (isAhead ? result - zone : result + zone).toLocal();
    }
    if (!scan.rest.empty())
        scan.fail(text);
    // Assigned at the very end, so a text that fails leaves the date as it was.
    date = result;
}

std::string shortOf(const DateTime& date)
{
    std::string text = format(date, "yyyy-MM-ddTHH:mm:ss");
    appendFraction(text, date.ticks % TimeSpan::perSecond);
    if (date.kind == DateKind::Utc)
        text += 'Z';
    else if (date.kind == DateKind::Local) {
        // The shift is what local time is ahead of the same moment in UTC. With it the text means
        // the same moment in another zone; a date of neither kind gets no ending.
        const TimeSpan zone = date - date.toUtc();
        text += (zone.ticks < 0 ? '-' : '+') + format(zone, "hh:mm");
    }
    return text;
}

} // namespace engine
