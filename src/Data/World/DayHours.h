#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"

#include <vector>

namespace nightlatch {

/// Hours of the day, such as those that somebody is at home. Content writes them as "08:00-12:00, 14:00-18:00"; one
/// that crosses midnight takes two spans: "00:00-06:00, 22:00-24:00".
struct DayHours
{
    struct Time
    {
        int hour = 0, minute = 0;

        constexpr TimeSpan TS() const { return TimeSpan::minutes(hour * 60 + minute); }
        constexpr bool operator==(const Time&) const = default;
        void describe(Description& d);
    };

    struct Span
    {
        Time start, end;

        /// The end is no longer in it.
        constexpr bool Contains(TimeSpan timeOfDay) const { return start.TS() <= timeOfDay && timeOfDay < end.TS(); }
        constexpr bool operator==(const Span&) const = default;
        void describe(Description& d);
    };

    std::vector<Span> spans; // in the order of the day, without overlaps

    struct Answer
    {
        bool contains;
        TimeSpan leftToChange;
    };
    /// Whether it is within these hours now, and how long that stays so. Without any hours it is "no" for another day.
    Answer Check(DateTime now) const;

    bool operator==(const DayHours&) const = default;
    void describe(Description& d);
};

void readShort(DayHours& hours, std::string_view text);
std::string shortOf(const DayHours& hours);

} // namespace nightlatch
