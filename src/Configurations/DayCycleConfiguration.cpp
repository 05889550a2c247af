/*
 * Reads the authored hours of day and night and tells which of them a moment falls in. The texts
 * are parsed anew with each call, so a wrong entry raises its exception only when it is asked for.
 */
#include "Configurations/DayCycleConfiguration.h"

#include "Architecture/States/GameException.h"
#include "Utils/Format.h"

#include <stdexcept>

namespace nightlatch {

HoursRange DayCycleConfiguration::GetHoursRange(DayLapse lapse) const
{
    const std::string name = textOf(lapse);
    const auto found = dayLapseHours.find(lapse);
    if (found == dayLapseHours.end())
        throw GameException(125, "DayCycle configuration not present for entry: " + name);
    const std::string& hours = found->second;
    const std::size_t dash = hours.find('-');
    // There must be exactly one dash: "07:00" and "07:00-12:00-21:00" both fail.
    if (dash == hours.npos || hours.find('-', dash + 1) != hours.npos)
        throw GameException(125, Format("Unable to parse hoursRange ({0}) for {1}", {hours, name}));
    const auto read = [&](const std::string& text, const char* what) {
        try {
            TimeSpan time;
            readShort(time, text);
            return time;
        } catch (const std::invalid_argument&) {
            throw GameException(125, Format("Unable to parse {0} ({1}) for {2}", {what, text, name}));
        }
    };
    const TimeSpan from = read(hours.substr(0, dash), "rangeFrom");
    return {from, read(hours.substr(dash + 1), "rangeTo")};
}

DayLapse DayCycleConfiguration::GetCurrentDayLapse(DateTime now) const
{
    const TimeSpan time = now.timeOfDay();
    // Day comes first, so it wins where both ranges overlap, and the hours of night are read only
    // when it isn't day.
    for (const DayLapse lapse : {DayLapse::Day, DayLapse::Night}) {
        const auto [from, to] = GetHoursRange(lapse);
        // The end is exclusive. 21:00-07:00 crosses midnight, so 23:00 fits by its first half and
        // 03:00 by its second; equal ends cover the whole day.
        if (from < to ? from <= time && time < to : from <= time || time < to)
            return lapse;
    }
    return DayLapse::Day;
}

} // namespace nightlatch
