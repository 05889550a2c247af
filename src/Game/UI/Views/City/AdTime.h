#pragma once

#include <string>

namespace nightlatch {

/// What an advertisement is worth in time: "24m", "2h", or "1h 30m".
std::string AdTime(int minutes);

} // namespace nightlatch
