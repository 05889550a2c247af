/*
 * Sets volume and pitch of the sound beside it from the speed of a car above, in that car's late
 * update. The car controller's speed is taken if there is one, otherwise the road driver's; with
 * neither, the sound is left alone.
 */
#include "Game/Controllers/Vehicles/DrivingAudio.h"

#include "Game/Interfaces/World/ICarController.h"
#include "engine/audio/audio_source.h"
#include "engine/navigation/road_driver.h"
#include "engine/scene/object.h"

namespace nightlatch {

void DrivingAudio::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(isSliding, silentUpTo, loudestFrom, volumes, pitches));
}

void DrivingAudio::onStarted()
{
    _source = find<AudioSource>();
    _car = object().findAbove<ICarController>();
    _driver = object().findAbove<RoadDriver>();
}

void DrivingAudio::onLateUpdate()
{
    if (!_source || (!_car && !_driver))
        return;
    const Vec3 way = inverse(object().rotation()) * (_car ? _car->CurrentVelocity() : _driver->velocity());
    const float speed = isSliding ? std::abs(way.x) : std::abs(way.z);
    // From 0 to 10 metres a second, a speed of 5 gives 0.5, halfway between both volumes and both
    // pitches. The two limits must differ, for their difference divides.
    const float share = clamp((speed - silentUpTo) / (loudestFrom - silentUpTo), 0.f, 1.f);
    _source->volume = lerp(volumes.x, volumes.y, share);
    _source->pitch = lerp(pitches.x, pitches.y, share);
}

} // namespace nightlatch
