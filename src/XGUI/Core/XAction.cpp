/*
 * Raises an action's named game events in order, then plays its sound through a pool of audio
 * sources shared by the whole interface. The pool's object survives scene loads, so a sound can
 * outlast the element that asked for it.
 */
#include "XGUI/Core/XAction.h"

#include "engine/audio/audio_source.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

/// Plays the sounds of the interface, several at a time, whatever becomes of the element that they belong to.
class InterfaceSounds : public Owner
{
public:
    void Play(const AssetRef<AudioClip>& sound)
    {
        loadAsset<AudioClip>(*this, sound.address, [this](const Asset<AudioClip>& clip) {
            AudioSource& source = FreeSource();
            source.setClip(clip);
            source.play();
        });
    }

private:
    AudioSource& FreeSource()
    {
        if (!_object) {
            _object = &Object::create("Interface Sounds");
            _object->surviveSceneLoads();
        }
        // A source that has fallen silent is taken again, so another is added only when all are
        // playing.
        for (const auto& component : _object->components())
            if (auto* const source = dynamic_cast<AudioSource*>(component.get()); source && !source->isPlaying())
                return *source;
        AudioSource& source = _object->add<AudioSource>();
        source.group = AudioGroup::UI;
        return source;
    }

    Ref<Object> _object;
};

} // namespace

void XActionBase::InvokeInternal() const
{
    // A listener may destroy the element with this action, so its life is checked before each
    // member is read.
    const Life lasts = life();
    for (std::size_t i = 0; lasts && i < gameEvents.size(); ++i)
        the<XGameEvents>().sent.raise(gameEvents[i]);
    if (lasts && sound)
        the<InterfaceSounds>().Play(sound);
}

} // namespace nightlatch
