#include "Game/Controllers/Vehicles/TyreAudio.h"

#include "Game/Interfaces/World/ICarController.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/navigation/agent.h"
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
    _driver = object().findAbove<NavigationAgent>();
}

void TyreAudio::onLateUpdate()
{
    if (!_source || (!_car && !_driver))
        return;
    const Vec3 velocity = the<Frame>().timeScale == 0 ? Vec3() : _car ? _car->CurrentVelocity() : _driver->velocity();
    const Vec3 way = inverse(object().rotation()) * velocity;
    const float speed = isSliding ? std::abs(way.x) : std::abs(way.z);
    _source->volume = clamp((speed - silentUpTo) / (loudestFrom - silentUpTo), 0.f, 1.f);
}

} // namespace nightlatch
