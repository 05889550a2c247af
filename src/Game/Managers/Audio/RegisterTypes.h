/*
 * Declares the function that adds the audio managers to Types.
 */
#pragma once

#include "Utils/Engine.h"

namespace engine {
class Types;
}

namespace nightlatch {

void RegisterAudioManagers(Types& types);

} // namespace nightlatch
