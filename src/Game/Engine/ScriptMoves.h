#pragma once

#include "Utils/Engine.h"

namespace engine {
class Script;
}

namespace nightlatch {

/// Steps that play with the player's own controls: keys and mouse, or two thumbs on a phone.
///
///     walk 4.9 12            goes there, as far as nothing is in the way; on a phone too
///     walk 4.9 12 LeftShift  while this is held; on a phone he runs
///     look Room/Door         turns to a thing, or to a place: look 1.2 0.8 3
///     use Room/Door          looks there, and does what the prompt says
///     drive 2.7 40           steers the car there, and brakes
///     fidget 12              four fingers tap and slide anywhere for so long; then nothing may still be held
///     dismiss                closes the windows that lie over the game, be they many or none
///
/// Whoever gets nowhere fails.
void TeachMoves(Script& script);

} // namespace nightlatch
