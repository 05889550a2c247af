/*
 * Answers whether a time falls within a list of daily spans, and converts such lists from and to
 * their short text. Check relies on the order that readShort enforces for that text: spans ascend
 * and do not overlap.
 */
#include "Data/World/DayHours.h"

#include "Database/ModelProcessor.h"
#include "engine/core/content.h"
#include "engine/core/describe.h"

#include <cstdio>
#include <stdexcept>

namespace nightlatch {

void DayHours::Time::describe(Description& d)
{
    d.authored(NAMED(hour, minute));
}

void DayHours::Span::describe(Description& d)
{
    d.authored(NAMED(start, end));
}

void DayHours::describe(Description& d)
{
    d.mark(WholeInRows());
    d.authored(NAMED(spans));
}

DayHours::Answer DayHours::Check(DateTime now) const
{
    const TimeSpan time = now.timeOfDay();
    // The first span that has not ended decides. With 08:00-12:00 and 14:00-18:00, 13:00 gives
    // "no" for one hour.
    for (const Span& span : spans) {
        if (time < span.start.TS())
            return {false, span.start.TS() - time};
        if (time < span.end.TS())
            return {true, span.end.TS() - time};
    }
    const TimeSpan day = TimeSpan::days(1);
    // After the last span the wait runs past midnight to the first one: at 20:00, with 08:00 as
    // the first start, 24 - 20 + 8 = 12 hours.
    return {false, spans.empty() ? day : day - time + spans.front().start.TS()};
}

void readShort(DayHours& hours, std::string_view text)
{
    if (text.starts_with('{'))
        return readFields(&hours, parseJson(text), "", "hours");
    std::vector<DayHours::Span> spans;
    for (std::string rest(text); !rest.empty();) {
        DayHours::Time start, end;
        int length = 0;
        if (std::sscanf(rest.c_str(), " %2d:%2d - %2d:%2d %n", &start.hour, &start.minute, &end.hour, &end.minute,
                        &length) < 4)
            length = 0;
        const auto isTime = [](DayHours::Time time) {
            // 24:00 passes as the end of the day, 24:01 does not.
            return time.hour >= 0 && time.minute >= 0 && time.minute < 60 && time.TS() <= TimeSpan::days(1);
        };
        const bool isLast = std::size_t(length) == rest.size();
        if (length == 0 || (!isLast && rest[length] != ',') || !isTime(start) || !isTime(end))
            throw std::invalid_argument("expected hours such as \"08:00-12:00, 14:00-18:00\"");
        // Spans may touch: 12:00-14:00 can follow 08:00-12:00.
        if (start.TS() >= end.TS() || (!spans.empty() && start.TS() < spans.back().end.TS()))
            throw std::invalid_argument("hours go from early to late, and one across midnight takes two: "
                                        "\"00:00-06:00, 22:00-24:00\"");
        spans.push_back({start, end});
        // Takes the comma along, unless this was the last span: "08:00-12:00, 14:00-18:00" loses
        // 11 + 1 characters.
        rest.erase(0, length + !isLast);
    }
    // Assigned only after the whole text is read, so a throw leaves the old hours in place.
    hours.spans = std::move(spans);
}

std::string shortOf(const DayHours& hours)
{
    std::string text;
    for (const auto& [start, end] : hours.spans) {
        char span[64];
        std::snprintf(span, sizeof(span), "%s%02d:%02d-%02d:%02d", text.empty() ? "" : ", ", start.hour, start.minute,
                      end.hour, end.minute);
        text += span;
    }
    return text;
}

} // namespace nightlatch
