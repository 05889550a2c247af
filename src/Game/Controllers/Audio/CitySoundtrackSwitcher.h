#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"

namespace nightlatch {

class AudioModelPlayer;
class IHouseManager;

/// The music of the street, and another one in somebody's house.
class CitySoundtrackSwitcher final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;

private:
    Inject<IHouseManager> houseManager;
    Ref<AudioModelPlayer> normalSoundtrack, inhouseSoundtrack;
};

} // namespace nightlatch
