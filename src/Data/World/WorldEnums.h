#pragma once

/// The city, its houses and what watches them.
namespace nightlatch {

enum class DayLapse { Day, Night };

/// How well the player is known in a city.
enum class FameRank { Unknown, Suspicious, Wanted };

/// How wealthy a house is; 0 for a house of no class.
enum class HouseTier { Vacant = 1, Poor, Ordinary, Wealthy, Fancy };

enum class TrapType { Crackable, SecurityCamera };

enum class PoliceState { None, Called, Driving, Searching, Leaving, Patrol };

} // namespace nightlatch
