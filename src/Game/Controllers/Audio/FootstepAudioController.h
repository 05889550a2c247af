#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"
#include "Database/ModelPtr.h"
#include "engine/core/inject.h"

namespace engine {
class AudioSource;
}

namespace nightlatch {

class AudioModel;
class IAudioManager;

/// The steps of the player or of somebody else, for as long as he goes on like that. They come from the AudioSource
/// beside it, or else from one of its own that stands where he does. Who walks there decides how heavy they are, and
/// the Ground below him what they sound like.
class FootstepAudioController final : public ArchitectureBehaviour
{
public:
    enum class State { None, Crouch, Walk, Run };
    State AudioState = State::None;

    void SetAudio(ModelPtr<AudioModel> crouch, ModelPtr<AudioModel> walk, ModelPtr<AudioModel> run);

    void describe(Description& d);

protected:
    void onStarted() override;
    void onUpdate() override;
    void onDisabled() override;

private:
    const ModelPtr<AudioModel>& Sound() const;
    ModelPtr<AudioModel> SoundOfGround() const;

    Inject<IAudioManager> _audioManager;
    ModelPtr<AudioModel> _none, _crouch, _walk, _run;
    ModelPtr<AudioModel> _ground;        // none where it has no sound for such steps
    State _groundState = State::None;    // for which it was looked at
    float _untilLook = 0;                // seconds
    double _nextStart = 0;               // game time
    ModelPtr<AudioModel> _heard, _tread; // clip and weight that the source has, or will have once it is loaded
    Ref<AudioSource> _footstepSource;
};

} // namespace nightlatch
