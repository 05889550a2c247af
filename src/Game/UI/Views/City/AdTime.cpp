/*
 * Leaves out the part that would be zero: 59 gives "59m", 60 gives "1h" and 61 gives "1h 1m".
 */
#include "Game/UI/Views/City/AdTime.h"

#include "Utils/Engine.h"
#include "engine/core/dates.h"

namespace nightlatch {

std::string AdTime(int minutes)
{
    if (minutes < 60)
        return std::to_string(minutes) + 'm';
    if (minutes % 60 == 0)
        return std::to_string(minutes / 60) + 'h';
    return format(TimeSpan::minutes(minutes), "h'h 'm'm'");
}

} // namespace nightlatch
