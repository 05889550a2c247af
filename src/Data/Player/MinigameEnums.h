#pragma once

namespace nightlatch {

enum class Minigame { None, SimpleLockPick, Hacking, SafeCracking };

/// Of a lock that is picked layer by layer.
enum class LockpickLayerState { Active, Unlocked, Locked, None };

} // namespace nightlatch
