/*
 * Adds the six audio component types listed below to the Types it is given, in a single call. A
 * new audio component has to join that list as well as the includes.
 */
#include "Game/Controllers/Audio/RegisterTypes.h"

#include "Game/Controllers/Audio/AudioModelPlayer.h"
#include "Game/Controllers/Audio/CitySoundtrackSwitcher.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/Audio/Ground.h"
#include "Game/Controllers/Audio/Radio.h"
#include "Game/Controllers/Audio/StreetAir.h"

namespace nightlatch {

void RegisterAudioControllers(Types& types)
{
    types.add<AudioModelPlayer, CitySoundtrackSwitcher, FootstepAudioController, Ground, Radio, StreetAir>();
}

} // namespace nightlatch
