#include "Game/Controllers/Audio/RegisterTypes.h"

#include "Game/Controllers/Audio/CitySoundtrackSwitcher.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"

namespace nightlatch {

void RegisterAudioControllers(Types& types)
{
    types.add<CitySoundtrackSwitcher, FootstepAudioController>();
}

} // namespace nightlatch
