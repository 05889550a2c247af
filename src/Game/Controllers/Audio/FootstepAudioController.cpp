#include "Game/Controllers/Audio/FootstepAudioController.h"

#include "Data/World/AudioModel.h"
#include "Data/World/NoiseEnums.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/audio/audio_source.h"
#include "engine/scene/object.h"

namespace nightlatch {

void FootstepAudioController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.runtime(NAMED(AudioState));
}

void FootstepAudioController::SetAudio(ModelPtr<AudioModel> crouch, ModelPtr<AudioModel> walk, ModelPtr<AudioModel> run)
{
    _crouch = std::move(crouch);
    _walk = std::move(walk);
    _run = std::move(run);
}

const ModelPtr<AudioModel>& FootstepAudioController::Sound() const
{
    switch (AudioState) {
    case State::Crouch:
        return _crouch;
    case State::Walk:
        return _walk;
    case State::Run:
        return _run;
    case State::None:
        break;
    }
    return _none;
}

void FootstepAudioController::onStarted()
{
    _footstepSource = find<AudioSource>();
    if (!_footstepSource)
        _footstepSource = &_audioManager->CreateSource(object(), AudioChannel::SFX, true);
    _footstepSource->isLoop = true;
}

void FootstepAudioController::onUpdate()
{
    if (!_footstepSource)
        return;
    const ModelPtr<AudioModel>& sound = Sound();
    if (!sound) {
        if (_footstepSource->isPlaying())
            _footstepSource->stop();
        return;
    }
    if (sound != _heard) {
        _heard = sound;
        // One that had to be loaded may come after the next one.
        _audioManager->SetAudio(*_footstepSource, sound, *this, [this, sound] {
            if (_heard != sound)
                _heard = nullptr;
        });
    }
    if (!_footstepSource->isPlaying())
        _footstepSource->play();
}

void FootstepAudioController::onDisabled()
{
    if (_footstepSource)
        _footstepSource->stop();
}

} // namespace nightlatch
