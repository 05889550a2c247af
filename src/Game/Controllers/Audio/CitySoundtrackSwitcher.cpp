/*
 * Switches music and background sounds between the street and the house the player is in. onUpdate
 * looks for that house and calls Play only when it differs from _heard. The siren is apart from
 * this and follows the police state alone.
 */
#include "Game/Controllers/Audio/CitySoundtrackSwitcher.h"

#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Game/Controllers/Audio/AudioModelPlayer.h"
#include "Game/Interfaces/Player/IPlayerController.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Interfaces/World/IHouseManager.h"
#include "engine/scene/object.h"

namespace nightlatch {

void CitySoundtrackSwitcher::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(
        NAMED(normalSoundtrack, inhouseSoundtrack, streetAir, poorAir, richAir, farSiren, roomsCenter, roomsSize));
}

void CitySoundtrackSwitcher::onStarted()
{
    // _heard begins as null, so onUpdate would not call Play for a player who starts on the
    // street.
    Play(nullptr);
    if (farSiren)
        Global().PoliceState.observe(*this,
                                     [this](PoliceState state) { farSiren->setEnabled(state == PoliceState::Called); });
}

void CitySoundtrackSwitcher::onUpdate()
{
    if (const House* const house = HouseAround(); house != _heard)
        Play(house);
}

const House* CitySoundtrackSwitcher::HouseAround() const
{
    const ModelPtr<House>& house = houseManager->EnteredHouse().get();
    const IHouseController* const building = house ? houseManager->GetController(*house) : nullptr;
    if (!building || !playerController)
        return nullptr;
    const Object& door = building->object();
    // Turned into the axes of the house, so the box of rooms fits however the house stands.
    const Vec3 way = inverse(door.rotation()) * (playerController->GetGroundPosition() - door.position()) - roomsCenter;
    // Doubled distance against full size: with a width of 10, an x of 4.9 from the centre is
    // inside and 5 is not.
    const bool isInside =
        std::abs(way.x) * 2 < roomsSize.x && std::abs(way.y) * 2 < roomsSize.y && std::abs(way.z) * 2 < roomsSize.z;
    return isInside ? house.get() : nullptr;
}

void CitySoundtrackSwitcher::Play(const House* house)
{
    _heard = house;
    const bool isRich = house && house->tier.get() >= HouseTier::Wealthy;
    // Both soundtracks must be set, as they are used unchecked; the sounds below may be left out.
    normalSoundtrack->setEnabled(!house);
    inhouseSoundtrack->setEnabled(house);
    if (streetAir)
        streetAir->setActive(!house);
    if (poorAir)
        poorAir->setEnabled(house && !isRich);
    if (richAir)
        richAir->setEnabled(isRich);
}

} // namespace nightlatch
