#pragma once

#include "Data/World/NoiseEnums.h"
#include "Database/ModelReference.h"
#include "engine/core/inject.h"
#include "engine/scene/component.h"

namespace engine {
class AudioSource;
}

namespace nightlatch {

class AudioModel;
class IAudioManager;

/// Plays one authored sound on its object: a humming fridge, the music of a scene. A tune runs on while nobody hears
/// it, so that it does not begin anew with each scene.
class AudioModelPlayer final : public Component
{
public:
    AudioChannel channel = AudioChannel::Music;
    ModelReference<AudioModel> model;
    // Only for a source that it has to make itself:
    bool play3d = false, loop = false;

    void describe(Description& d);

protected:
    void onStarted() override;
    void onEnabled() override;
    void onDisabled() override;
    void onDestroyed() override;

private:
    bool IsTune() const;
    void Play();

    Inject<IAudioManager> _audioManager;
    Ref<AudioSource> _audioSource;
};

} // namespace nightlatch
