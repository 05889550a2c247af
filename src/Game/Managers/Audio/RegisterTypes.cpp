/*
 * Adds the audio manager and the audio model player to the engine's type registry.
 */
#include "Game/Managers/Audio/RegisterTypes.h"

#include "Game/Managers/Audio/AudioManager.h"
#include "Game/Managers/Audio/AudioModelPlayer.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterAudioManagers(Types& types)
{
    types.add<AudioManager, AudioModelPlayer>();
}

} // namespace nightlatch
