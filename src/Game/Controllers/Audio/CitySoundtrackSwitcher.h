#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"

namespace nightlatch {

class AudioModelPlayer;
class House;
class IHouseManager;
class IPlayerController;

/// The music of the street, and another one in somebody's house. There one hears the house in place of the street.
/// The police are heard everywhere, from the call on.
class CitySoundtrackSwitcher final : public ArchitectureBehaviour
{
public:
    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;

private:
    /// The house whose rooms the player is in: its garden belongs to the street.
    const House* HouseAround() const;
    void Play(const House* house);

    Inject<IHouseManager> houseManager;
    InjectOptional<IPlayerController> playerController;
    Ref<AudioModelPlayer> normalSoundtrack, inhouseSoundtrack;
    Ref<Object> streetAir;
    Ref<AudioModelPlayer> poorAir, richAir;
    Ref<AudioModelPlayer> farSiren;
    Vec3 roomsCenter, roomsSize;   // seen from the house
    const House* _heard = nullptr; // only compared
};

} // namespace nightlatch
