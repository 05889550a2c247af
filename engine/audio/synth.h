#pragma once

#include "engine/core/describe.h"

/// Sounds that nobody recorded: a content file tells what they are made of.
///
///     { "seconds": 0.3, "layers": [
///         { "wave": "Noise", "filter": "Low", "cutoff": [[0, 900], [0.1, 200]], "level": [[0, 1], [0.1, 0]] },
///         { "wave": "Sine", "pitch": [[0, 120], [0.1, 60]], "level": [[0, 1], [0.15, 0]], "at": [0, 0.02] } ] }
namespace engine {

/// What changes with time goes through points of [seconds, value] and keeps the last value.
struct SoundPoint
{
    float at = 0, value = 0;
    void describe(Description& d);
};
using SoundCurve = std::vector<SoundPoint>;

enum class Wave : std::uint8_t { Sine, Triangle, Square, Saw, Noise, String };
enum class SoundFilter : std::uint8_t { None, Low, Band, High };

/// One voice, which may sound many times.
struct SoundLayer
{
    Wave wave = Wave::Sine;              // String is a plucked one
    SoundCurve pitch{{0, 440}};          // Hz
    SoundCurve level{{0, 1}, {0.2f, 0}}; // 0 to 1, as the ear counts; the voice ends with the last point
    float volume = 1;

    SoundFilter filter = SoundFilter::None;
    SoundCurve cutoff{{0, 1000}}; // Hz
    float resonance = 0.7f;

    float vibratoRate = 0, vibrato = 0; // Hz, semitones
    float tremoloRate = 0, tremolo = 0; // Hz, share of the level
    float bellRatio = 0, bell = 0; // a second sine that bends the first: its pitch to the first one's, and how much
    float drive = 0;               // 0 is clean, 10 is rough
    int chorus = 1;                // voices side by side, slightly out of tune
    float pan = 0;                 // -1 left to 1 right, of a stereo sound

    /// What a mouth makes of it: "ua oi" are two words of the sounds a, e, i, o, u and m, which flow into each other.
    /// Each time it sounds, the next word is said. Noise whispers.
    std::string words;
    float throat = 1; // how short it is: 1 for a man, 1.2 for a woman, 1.4 for a child

    std::vector<float> at{0}; // when it sounds, in seconds
    float variation = 0;      // of pitch, cutoff, level and time, each time; a share
    bool isSteady = false; // goes on all through a loop and meets itself at the seam; the level has to end as it begins

    /// A tune: "A3 . C4+E4 ." sounds instead once for each note, a beat after the other; the pitch then only bends
    /// them.
    std::string notes;
    float beat = 0.5f;

    void describe(Description& d);
};

struct SoundRecipe
{
    float seconds = 1;
    bool isLoop = false;   // what rings on at the end goes on at the beginning
    bool isStereo = false; // for music; what has a place in the world needs one channel
    float peak = 0.7f;     // the loudest moment, of 1
    float room = 0;        // how much of its echo is heard
    float roomSeconds = 0.5f;
    float wall = 0; // Hz, above which a wall or a long way lets nothing through; 0 for none
    std::vector<SoundLayer> layers;
    void describe(Description& d);
};

/// Sound as numbers; with two channels, left and right take turns.
struct Samples
{
    int rate = 44100;
    int channels = 1;
    std::vector<std::int16_t> values;

    std::size_t count() const { return values.size() / std::size_t(channels); }
    float seconds() const { return float(count()) / float(rate); }
};

/// The same recipe always gives the same sound. May run on a worker.
Samples synthesize(const SoundRecipe& recipe);

} // namespace engine
