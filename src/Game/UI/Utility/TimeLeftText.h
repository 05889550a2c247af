#pragma once

#include "engine/core/dates.h"

namespace nightlatch {

enum class ZeroHours { Told, LeftOut };

/// Counts down in whole hours, behind a sign: "<sprite name=timer> 26h 5m". When the time is over, only the sign is
/// left.
std::string TimeLeftText(engine::TimeSpan left, const std::string& sign = "timer", ZeroHours zero = ZeroHours::Told);

/// "26h 5m", or "26h 5m 9s". Days are told as hours.
std::string HoursText(engine::TimeSpan time);
std::string HoursTextWithSeconds(engine::TimeSpan time);

} // namespace nightlatch
