#pragma once

#include "Utils/Engine.h"

namespace engine {
class Script;
}

namespace nightlatch {

/// Steps that open locks with the player's own mouse or finger, and see no more than he does.
///
///     dial           turns the dial of a safe until the lines above it say that this is the number, and lets go
///     dial 2         lets go two numbers beside it
///     breach         stops the pointer of a computer where it is perfect
///     breach beside  stops it where the cable is harmed
void TeachMinigames(Script& script);

} // namespace nightlatch
