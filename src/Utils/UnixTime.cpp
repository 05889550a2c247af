/*
 * Converts both ways with the same epoch and the same ticks per unit.
 */
#include "Utils/UnixTime.h"

#include <algorithm>
#include <limits>

namespace nightlatch {

namespace {

constexpr DateTime epoch{621'355'968'000'000'000, DateKind::Utc};

constexpr std::int64_t ticksOf(bool isInMilliseconds)
{
    return isInMilliseconds ? TimeSpan::perSecond / 1000 : TimeSpan::perSecond;
}

} // namespace

DateTime UnixTime::FromUnixTime(std::int64_t value, bool localize, bool isInMilliseconds)
{
    // The largest count whose ticks still fit 64 bits; without the clamp the product could
    // overflow.
    const std::int64_t ticks = ticksOf(isInMilliseconds), most = std::numeric_limits<std::int64_t>::max() / ticks;
    const DateTime date = epoch + TimeSpan{std::clamp(value, -most, most) * ticks}; // stops at the ends of the calendar
    return localize ? date.toLocal() : date;
}

std::int64_t UnixTime::ToUnixTime(DateTime date, bool isInMilliseconds)
{
    // The division cuts towards zero: 1.5 seconds before the epoch gives -1.
    return (date.toUtc() - epoch).ticks / ticksOf(isInMilliseconds);
}

} // namespace nightlatch
