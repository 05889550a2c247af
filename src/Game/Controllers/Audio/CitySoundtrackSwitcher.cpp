#include "Game/Controllers/Audio/CitySoundtrackSwitcher.h"

#include "Data/World/House.h"
#include "Game/Controllers/Audio/AudioModelPlayer.h"
#include "Game/Interfaces/World/IHouseManager.h"

namespace nightlatch {

void CitySoundtrackSwitcher::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(normalSoundtrack, inhouseSoundtrack));
}

void CitySoundtrackSwitcher::onStarted()
{
    houseManager->EnteredHouse().observe(*this, [this](const ModelPtr<House>& house) {
        normalSoundtrack->setEnabled(!house);
        inhouseSoundtrack->setEnabled(bool(house));
    });
}

} // namespace nightlatch
