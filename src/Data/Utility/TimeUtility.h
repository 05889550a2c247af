#pragma once

namespace nightlatch {

/// Stops the world while a minigame or a popup wants all of the player's attention. It stands still until everybody who
/// stopped it has let go; the interface and real time go on.
struct TimeUtility
{
    static void PushFreeze();
    static void PopFreeze();
    /// Lets it run, whoever holds it.
    static void ResetFreeze();
};

} // namespace nightlatch
