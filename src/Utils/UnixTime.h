#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"

namespace nightlatch {

/// Dates as counts since 1970-01-01 00:00 UTC, the form in which the database stores them.
struct UnixTime
{
    static DateTime FromUnixTime(std::int64_t value, bool localize, bool isInMilliseconds = false);
    /// Anything but UTC counts as local time. Parts of a unit are dropped.
    static std::int64_t ToUnixTime(DateTime date, bool isInMilliseconds = false);
};

} // namespace nightlatch
