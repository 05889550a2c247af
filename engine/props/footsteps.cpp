/*
 * Picks a looping sound each frame from how fast the object moves and what it stands on, and plays
 * it through the AudioSource beside it. `last` and `speed` carry the measurement from frame to
 * frame, and `heard` keeps the same sound from starting anew.
 */
#include "engine/props/footsteps.h"

#include "engine/core/frame.h"
#include "engine/physics/queries.h"

namespace engine {

void StepSounds::describe(Description& d)
{
    d.authored(NAMED(sneak, walk, run));
}

void Ground::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(steps));
}

void Footsteps::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(sneakBelow, runAbove, steps));
}

const StepSounds& Footsteps::ground() const
{
    // Starts 0.3 above the object's place and ends 0.3 below it, so a floor slightly higher or
    // lower is still found.
    const Hit hit = castRay({object().position() + Vec3::up * 0.3f, -Vec3::up}, 0.6f, rayLayers, Triggers::Ignore);
    const Ground* const own = hit ? hit.collider->object().findAbove<Ground>() : nullptr;
    return own ? own->steps : steps;
}

void Footsteps::onUpdate()
{
    const float time = the<Frame>().seconds();
    auto* const source = find<AudioSource>();
    if (time <= 0 || !source)
        return;
    const Vec3 moved = object().position() - std::exchange(last, object().position());
    // Height is left out. At 60 frames a second the speed goes a fifth of the way to the new value
    // each frame; from 12 frames a second down it takes it over at once.
    speed = lerp(speed, length(Vec2{moved.x, moved.z}) / time, std::min(time * 12, 1.f));
    if (speed < 0.25f || speed > 12) { // standing, or put elsewhere
        source->stop();
        return;
    }
    const StepSounds& sounds = ground();
    const auto& wanted = speed < sneakBelow ? sounds.sneak : speed < runAbove ? sounds.walk : sounds.run;
    // The address alone isn't enough: after stop() it still matches, but the sound has to start
    // again.
    if (source->isPlaying() && wanted.address == heard)
        return;
    // Until the clip is there, whatever plays goes on, and later frames try again.
    if (const Asset<AudioClip> clip = wanted.loaded()) {
        heard = wanted.address;
        source->isLoop = true;
        source->setClip(clip);
        source->play();
    } else
        wanted.load().detach();
}

} // namespace engine
