#pragma once

#include "Utils/Engine.h"
#include "engine/core/owner.h"

#include <string>

namespace nightlatch {

/// What an advertisement is worth in time: "24m", "2h", or "1h 30m".
std::string AdTime(int minutes);

/// Tells the player, once he has watched one, what it has given him.
void ShowAdReward(const Owner& owner, const std::string& textKey);

} // namespace nightlatch
