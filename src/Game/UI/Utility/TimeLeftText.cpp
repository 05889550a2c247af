/*
 * Formats time spans as short texts, taking the hours from the whole span and the minutes and
 * seconds from its parts.
 */
#include "Game/UI/Utility/TimeLeftText.h"

#include "Utils/Engine.h"

namespace nightlatch {

std::string TimeLeftText(TimeSpan left, const std::string& sign, ZeroHours zero)
{
    std::string text = "<sprite name=" + sign + "> ";
    if (left <= TimeSpan())
        return text;
    // With LeftOut, five minutes read 5m instead of 0h 5m.
    if (const int hours = int(left.totalHours()); hours > 0 || zero == ZeroHours::Told)
        text += std::to_string(hours) + "h ";
    if (left.minute() > 0)
        text += std::to_string(left.minute()) + 'm';
    return text;
}

std::string HoursText(TimeSpan time)
{
    // One day, two hours and five minutes give 26, to which the format adds "h 5m".
    return std::to_string(int(time.totalHours())) + format(time, "'h 'm'm'");
}

std::string HoursTextWithSeconds(TimeSpan time)
{
    return HoursText(time) + format(time, "' 's's'");
}

} // namespace nightlatch
