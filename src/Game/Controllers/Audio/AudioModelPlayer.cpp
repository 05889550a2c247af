/*
 * Plays one sound through an AudioSource that is found on the object or made for it. onStarted
 * gets the source and asks the audio manager for the sound, whose callback starts it. Enabling and
 * disabling then resume and pause it, except that a tune is started again at the place it would
 * have reached.
 */
#include "Game/Controllers/Audio/AudioModelPlayer.h"

#include "Data/World/AudioModel.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

#include <cmath>

namespace nightlatch {

void AudioModelPlayer::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(channel, model, play3d, loop));
}

void AudioModelPlayer::onStarted()
{
    const ModelPtr<AudioModel> sound = model.Model();
    _audioSource = find<AudioSource>();
    if (_audioSource) {
        _audioManager->SetChannel(*_audioSource, channel);
    } else {
        // Loop and distance are set on a source made here only; one that was found keeps its own.
        _audioSource = &_audioManager->CreateSource(object(), channel, play3d);
        _audioSource->isLoop = loop;
        if (sound)
            _audioSource->minDistance = sound->oneShotDistance3D.get();
    }
    if (sound)
        _audioManager->SetAudio(*_audioSource, sound, *this, [this] {
            // Started even if the object is inactive by now, then paused, so that onEnabled has
            // something to resume.
            Play();
            if (!isActiveAndEnabled())
                _audioSource->pause();
        });
}

bool AudioModelPlayer::IsTune() const
{
    return channel == AudioChannel::Music && _audioSource->isLoop && !_audioSource->is3D;
}

void AudioModelPlayer::Play()
{
    if (!IsTune() || !_audioSource->clip())
        return _audioSource->play();
    const double length = _audioSource->clip()->seconds();
    // The start is a fraction of the clip: at real time 150, a clip of 60 seconds is 30 seconds in
    // and starts at 0.5.
    _audioSource->playFrom(float(std::fmod(the<Frame>().realTime(), length) / length));
}

void AudioModelPlayer::onEnabled()
{
    // The source of an object that was inactive wakes up after this, and has to begin anew.
    the<Frame>().after(0, *this, [this] {
        if (!_audioSource || !isActiveAndEnabled())
            return;
        if (!IsTune())
            _audioSource->resume();
        // A sound without loop is not begun again once it has ended.
        if (_audioSource->isLoop && !_audioSource->isPlaying())
            Play();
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
