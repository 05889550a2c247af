/*
 * Declares the single entry point for registering the audio controllers.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterAudioControllers(Types& types);

} // namespace nightlatch
