/*
 * Gives doors, handles and radios what happens on use(). Sounds go through the AudioSource that
 * voiceOf() finds or adds on the object, and are loaded by detached tasks, so use() returns before
 * they are heard.
 */
#include "engine/props/usables.h"

#include "engine/core/describe.h"
#include "engine/scene/motions.h"

namespace engine {

namespace {

// The clip is taken by value because the task goes on after its caller has returned.
Task<> play(AudioSource& source, AssetRef<AudioClip> clip)
{
    source.setClip(co_await clip.load());
    source.play();
}

// Where the object is, if its template says nothing else.
AudioSource& voiceOf(Object& object)
{
    if (auto* const source = object.find<AudioSource>())
        return *source;
    auto& source = object.add<AudioSource>();
    source.is3D = true;
    return source;
}

} // namespace

void SwingDoor::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(leaf, angle, seconds, openSound, closeSound));
    d.computed<&SwingDoor::isOpen>();
    d.operation<&SwingDoor::use>();
}

void SwingDoor::use()
{
    if (!leaf)
        throw std::logic_error("the SwingDoor of " + object().name + " has no leaf");
    // Flips before the leaf turns, so isOpen() tells where the door is heading, not where it is.
    open = !open;
    // A door used halfway has to turn back from there; the old tween would go on pulling at the
    // leaf.
    killTweens(*leaf);
    tween(*this, toLocalRotation(*leaf, Quat::euler({0, open ? angle : 0, 0})), seconds, {.ease = Ease::InOutSine});
    play(voiceOf(object()), open ? openSound : closeSound).detach();
}

void Handle::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(onUse));
}

void Radio::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(programme));
    d.computed<&Radio::isOn>();
    d.operation<&Radio::use>();
}

bool Radio::isOn() const
{
    const auto* const source = find<AudioSource>();
    // The source itself is the switch: there is no flag that could differ from what is heard.
    return source && source->isPlaying();
}

void Radio::use()
{
    AudioSource& source = voiceOf(object());
    source.isLoop = true;
    if (source.isPlaying())
        source.stop();
    else
        play(source, programme).detach();
}

} // namespace engine
