#pragma once

#include "engine/audio/audio.h"
#include "engine/scene/component.h"

namespace engine {

/// Something that sounds, either where its object is or, if it is flat, right in the player's ears. It falls silent
/// when it is disabled, and a loop that is no music while the time of the world stands still. Nothing is cut off hard,
/// and music comes and goes slowly.
class AudioSource : public Component
{
public:
    // These may change while it plays.
    float volume = 1;
    float pitch = 1; // 2 is twice as fast and an octave higher
    bool isLoop = false;
    bool is3D = false;
    float minDistance = 1; // metres up to which it is as loud as can be; twice as far, it is half as loud
    AudioGroup group = AudioGroup::SFX;

    /// None is silent. Another clip ends the one that plays; a loop goes on with it from the same share of its length.
    void setClip(Asset<AudioClip> clip);
    const Asset<AudioClip>& clip() const { return sound; }

    /// From the beginning, after so many real seconds.
    void play(float delay = 0);
    void playFrom(float share); // of its length
    void pause();
    void resume();
    void stop();
    /// Also while it waits for its delay; not while it is paused.
    bool isPlaying() const { return state == State::Playing; }

    ~AudioSource() override;
    void describe(Description& d);

protected:
    void onDisabled() override { stop(); }

private:
    friend class Audio;
    enum class State : std::uint8_t { Stopped, Playing, Paused };

    void start(float at);
    void advance(float realSeconds); // once a frame, while it plays
    void begin();
    /// What has a place in the world, such as a radio, is none.
    bool isMusic() const { return group == AudioGroup::Music && !is3D; }
    float fadeSeconds() const;
    float gain() const;
    void sendSettings();
    void dropVoice();

    Asset<AudioClip> sound;
    State state = State::Stopped;
    bool isListed = false;
    float time = 0;     // of the clip, or below 0 before it begins
    float swell = 1;    // share of its volume: it fades in
    unsigned voice = 0; // of the sound library
};

/// The player's ears, on the object of a camera that he looks through. Of several, those hear that were enabled last.
class AudioListener : public Component
{
public:
    void describe(Description& d);

protected:
    void onEnabled() override;
    void onDisabled() override;
};

/// Lets content name the components of this room.
void registerAudioTypes(Types& types);

} // namespace engine
