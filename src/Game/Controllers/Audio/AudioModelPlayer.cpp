#include "Game/Controllers/Audio/AudioModelPlayer.h"

#include "Data/World/AudioModel.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

void AudioModelPlayer::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(channel, model, play3d, loop));
}

void AudioModelPlayer::onStarted()
{
    _audioSource = find<AudioSource>();
    if (_audioSource) {
        _audioManager->SetChannel(*_audioSource, channel);
    } else {
        _audioSource = &_audioManager->CreateSource(object(), channel, play3d);
        _audioSource->isLoop = loop;
    }
    if (const ModelPtr<AudioModel> sound = model.Model())
        _audioManager->SetAudio(*_audioSource, sound, *this, [this] {
            _audioSource->play();
            if (!isActiveAndEnabled())
                _audioSource->pause();
        });
}

void AudioModelPlayer::onEnabled()
{
    // The source of an object that was inactive wakes up after this, and has to begin anew.
    the<Frame>().after(0, *this, [this] {
        if (!_audioSource || !isActiveAndEnabled())
            return;
        _audioSource->resume();
        if (_audioSource->isLoop && !_audioSource->isPlaying())
            _audioSource->play();
    });
}

void AudioModelPlayer::onDisabled()
{
    if (_audioSource)
        _audioSource->pause();
}

void AudioModelPlayer::onDestroyed()
{
    if (_audioSource)
        _audioSource->stop();
}

} // namespace nightlatch
