#pragma once

#include "engine/audio/synth.h"
#include "engine/core/owner.h"
#include "engine/core/task.h"

#include <map>

struct ALCdevice_struct;
struct ALCcontext_struct;

namespace engine {

class AudioListener;
class AudioSource;

/// A sound that can be played, by any number of sources at once.
class AudioClip : public Owner
{
public:
    const std::string name;
    float seconds() const { return length; }

private:
    friend class Audio;
    friend class AudioSource;
    AudioClip(std::string name, const Samples& samples);
    float length;
    unsigned buffer = 0;
};

/// Sources play into one of these channels.
enum class AudioGroup : std::uint8_t { Music, SFX, UI };

/// Brings the sounds of the world and of the interface to the player's ears. Without a sound device, or before it is opened,
/// everything goes on as if there were one.
class Audio : public Owner
{
public:
    Audio();
    ~Audio() override;

    void open();
    /// The sound goes nowhere but into record(), which makes so much of it: for tests.
    void openForRecording();
    Samples record(float seconds);

    // ------------------------------------------------------------------------------------------------------ clips
    /// "sounds/door_open" stands for content/sounds/door_open.wav, .ogg, .flac or the .json that tells how it is made: see
    /// SoundRecipe. It is read beside the main thread, once, and stays. Fails if there is none or a wrong one.
    Task<AudioClip*> load(std::string name);
    /// A clip made by code.
    AudioClip& add(std::string name, const Samples& samples);

    // ------------------------------------------------------------------------------------------------------ volume
    /// Decibels by which a group is made louder or, usually, softer: "MusicVolume", "SFXVolume" or "UIVolume". Throws
    /// std::invalid_argument for another name.
    float parameter(std::string_view name) const { return decibels[placeOf(name)]; }
    void setParameter(std::string_view name, float value);

private:
    friend class AudioSource;
    friend class AudioListener;
    static std::size_t placeOf(std::string_view parameter);
    Task<AudioClip*> read(std::string name);
    void openContext(ALCdevice_struct* opened, const int* attributes);
    void update();

    ALCdevice_struct* device = nullptr;
    ALCcontext_struct* context = nullptr;
    std::map<std::string, std::unique_ptr<AudioClip>, std::less<>> clips;
    std::map<std::string, Task<AudioClip*>> loads;
    std::vector<Ref<AudioSource>> playing;
    std::vector<Ref<AudioListener>> listeners; // the last one hears
    float decibels[3] = {}, gains[3] = {1, 1, 1};
};

/// Reads WAV, Ogg and FLAC. Throws std::runtime_error, which begins with `name`.
Samples decodeSound(const std::vector<std::uint8_t>& file, const std::string& name);

} // namespace engine
