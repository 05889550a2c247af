/*
 * Plays looping footsteps that depend on the gait and on the ground. In each update the sound of
 * the gait is chosen from AudioState, and the ground below may replace it. A change goes to the
 * audio manager, whose callback sets volume and pitch, and the loop is started once a clip is
 * there. Without a sound for the gait the source is stopped.
 */
#include "Game/Controllers/Audio/FootstepAudioController.h"

#include "Data/World/AudioModel.h"
#include "Data/World/NoiseEnums.h"
#include "Game/Controllers/Audio/Ground.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/audio/audio_source.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/queries.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

constexpr float secondsBetweenLooks = 0.2f;  // at the ground
constexpr float foot = 0.15f;                // half as wide
constexpr float secondsBetweenStarts = 0.3f; // of somebody who can't decide to go

} // namespace

void Ground::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(crouch, walk, run));
}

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

ModelPtr<AudioModel> FootstepAudioController::SoundOfGround() const
{
    // The sphere starts 0.3 above the object's position and moves 0.6 down, so its centre ends 0.3
    // below; the higher start keeps it from beginning inside the floor.
    const Ray below{object().position() + Vec3::up * 0.3f, -Vec3::up};
    const Hit hit = castSphere(below, foot, 0.6f, rayLayers, Triggers::Ignore); // not what is between two slabs
    const Ground* const ground = hit ? hit.collider->object().findAbove<Ground>() : nullptr;
    if (!ground)
        return nullptr;
    // Run is what remains: onUpdate comes here only after Sound() has given something.
    return (AudioState == State::Crouch ? ground->crouch
            : AudioState == State::Walk ? ground->walk
                                        : ground->run)
        .Model();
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
    const ModelPtr<AudioModel>& tread = Sound();
    if (!tread) {
        if (_footstepSource->isPlaying())
            _footstepSource->stop();
        // _heard and the clip stay, so the same steps can start again without another SetAudio.
        return;
    }
    _untilLook -= the<Frame>().seconds();
    // A new gait looks at once, since _ground still holds the sound for the old one.
    if (_untilLook <= 0 || _groundState != AudioState) {
        _untilLook = secondsBetweenLooks;
        _groundState = AudioState;
        _ground = SoundOfGround();
    }
    const ModelPtr<AudioModel>& sound = _ground ? _ground : tread;
    // The gait is compared too: walk and run may share one ground sound, but volume and pitch come
    // from the gait.
    if (sound != _heard || tread != _tread) {
        _heard = sound;
        _tread = tread;
        _audioManager->SetAudio(*_footstepSource, sound, *this, [this, sound, tread] {
            if (_heard != sound || _tread != tread) { // it had to be loaded and comes after the next one
                // The late sound may have replaced the newer one, so forgetting _heard makes the
                // next update set the right one again.
                _heard = nullptr;
                return;
            }
            _footstepSource->volume = tread->volume.get();
            _footstepSource->pitch = tread->pitch.get();
        });
    }
    const double now = the<Frame>().time();
    // After a start at 10.0 and a stop at 10.1, the next start waits until 10.3, so quick taps do
    // not stutter.
    if (_footstepSource->isPlaying() || !_footstepSource->clip() || now < _nextStart)
        return;
    _nextStart = now + secondsBetweenStarts;
    _footstepSource->play();
}

void FootstepAudioController::onDisabled()
{
    if (_footstepSource)
        _footstepSource->stop();
}

} // namespace nightlatch
