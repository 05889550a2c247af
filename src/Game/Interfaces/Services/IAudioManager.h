#pragma once

#include "Data/World/NoiseEnums.h"
#include "Database/ModelPtr.h"
#include "engine/core/values.h"

#include <functional>

namespace engine {
class AudioSource;
class Object;
class Owner;
} // namespace engine

namespace nightlatch {

class AudioModel;

/// Plays the authored sounds, each in a channel that the player sets the volume of. Not to be mixed up with noises,
/// which the people of the city hear: see INoiseManager. No model is silence.
class IAudioManager
{
public:
    virtual ~IAudioManager() = default;

    // Once. Sources come from a pool; the sound also plays while the world's time stands still.
    virtual void PlayOneShot(AudioChannel channel, const ModelPtr<AudioModel>& model) = 0;
    virtual void PlayOneShot(AudioChannel channel, const ModelPtr<AudioModel>& model, Vec3 position) = 0;

    // Sources of their own, for loops and whatever has to change or stop.
    virtual AudioSource& CreateSource(Object& object, AudioChannel channel, bool is3D) = 0;
    virtual void SetChannel(AudioSource& source, AudioChannel channel) = 0;

    /// Takes over clip, volume and pitch, but does not start it. The clip may have to be loaded first: `onReady` comes
    /// when the source has it, and never if the source ends before.
    virtual void SetAudio(AudioSource& source, const ModelPtr<AudioModel>& model) = 0;
    virtual void SetAudio(AudioSource& source, const ModelPtr<AudioModel>& model, const Owner& owner,
                          std::function<void()> onReady) = 0;
    /// The same with volume and pitch between those of two models, which must share their clip: `blend` goes from 0
    /// to 1.
    virtual void SetAudioBlend(AudioSource& source, const AudioModel& a, const AudioModel& b, float blend,
                               const Owner& owner, std::function<void()> onReady) = 0;
};

} // namespace nightlatch
