#include "Game/Controllers/Audio/RegisterTypes.h"

#include "Game/Controllers/Audio/CitySoundtrackSwitcher.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/Audio/StreetAir.h"

namespace nightlatch {

void RegisterAudioControllers(Types& types)
{
    types.add<CitySoundtrackSwitcher, FootstepAudioController, StreetAir>();
}

} // namespace nightlatch
