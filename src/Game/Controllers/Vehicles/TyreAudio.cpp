/*
 * Sets the volume of the sound beside it from the speed of the car above, ahead or sideways as
 * isSliding chooses. Without a sound or a car it does nothing.
 */
#include "Game/Controllers/Vehicles/TyreAudio.h"

#include "Game/Interfaces/World/ICarController.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TyreAudio::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(isSliding, silentUpTo, loudestFrom));
}

void TyreAudio::onStarted()
{
    _source = find<AudioSource>();
    _car = object().findAbove<ICarController>();
}

void TyreAudio::onLateUpdate()
{
    if (!_source || !_car)
        return;
    const Vec3 way = inverse(object().rotation()) * _car->CurrentVelocity();
    const float speed = isSliding ? std::abs(way.x) : std::abs(way.z);
    // Between limits of 2 and 10, a speed of 6 gives 0.5. The limits must differ.
    _source->volume = clamp((speed - silentUpTo) / (loudestFrom - silentUpTo), 0.f, 1.f);
}

} // namespace nightlatch
