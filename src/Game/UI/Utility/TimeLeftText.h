#pragma once

#include "engine/core/dates.h"

namespace nightlatch {

enum class ZeroHours { Told, LeftOut };

/// Counts down in whole hours, behind a sign: "<sprite name=timer> 26h 5m". When the time is over, only the sign is
/// left. Other forms are patterns of format().
std::string TimeLeftText(engine::TimeSpan left, const std::string& sign = "timer", ZeroHours zero = ZeroHours::Told);

} // namespace nightlatch
