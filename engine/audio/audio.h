#pragma once

#include "engine/assets/assets.h"
#include "engine/audio/synth.h"

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace engine {

class AudioListener;
class AudioSource;

/// A sound that any number of sources can play. "sounds/door_open" stands for a recording in content/sounds/, or for
/// the .json that tells how the sound is made: see SoundRecipe.
class AudioClip
{
public:
    explicit AudioClip(const Samples& samples);
    AudioClip(const AudioClip&) = delete;
    ~AudioClip();

    float seconds() const { return length; }

private:
    friend class AudioSource;
    float length;
    unsigned buffer = 0;
};

template <>
struct AssetLoader<AudioClip>
{
    static constexpr const char* endings[] = {".ogg", ".wav", ".flac", ".json"};
    static Samples read(const std::string& file);
    static Asset<AudioClip> finish(const Samples& samples) { return std::make_shared<const AudioClip>(samples); }
};

/// Sources play into one of these channels.
enum class AudioGroup : std::uint8_t { Music, SFX, UI };

/// Brings the sounds of the world and of the interface to the player's ears. Without a sound device everything goes on
/// as if there were one.
class Audio : public Owner
{
public:
    Audio();
    ~Audio() override;

    /// To be called before any sound is loaded.
    void open();
    /// The sound goes nowhere but into record(), which makes so much of it: for tests.
    void openForRecording();
    Samples record(float seconds);

    /// Decibels by which a group is made louder or, usually, softer: "MusicVolume", "SFXVolume" or "UIVolume". Throws
    /// std::invalid_argument for another name.
    float parameter(std::string_view name) const { return decibels[placeOf(name)]; }
    void setParameter(std::string_view name, float value);

private:
    friend class AudioSource;
    friend class AudioListener;
    static std::size_t placeOf(std::string_view parameter);
    void openContext(ALCdevice_struct* opened, const int* attributes);
    void update();
    void fadeOut(unsigned voice, const Asset<AudioClip>& clip, float gain, float seconds);

    ALCdevice_struct* device = nullptr;
    ALCcontext_struct* context = nullptr;
    std::vector<Ref<AudioSource>> playing;
    std::vector<Ref<AudioListener>> listeners; // the last one hears
    struct Fading
    {
        unsigned voice; // of the sound library
        Asset<AudioClip> clip;
        float gain, seconds, left;
    };
    std::vector<Fading> fading; // their sources have ended
    float decibels[3] = {}, gains[3] = {1, 1, 1};
    float worldLevel = 1; // of what goes on and on in the world: it is quiet while that stands still
};

/// Reads WAV, Ogg and FLAC. Throws std::runtime_error, which begins with `name`.
Samples decodeSound(const std::vector<std::uint8_t>& file, const std::string& name);

} // namespace engine
