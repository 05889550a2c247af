/*
 * Turns a recipe into 16-bit samples at 44100 a second. For each layer, synthesize() works out
 * when, at which pitch and with which word it sounds, and a short-lived Voice adds each of these
 * to one shared Mix of floats. The whole mix then goes through the room, the folding of a loop's
 * tail, the wall and the scaling to its peak, in this order. One Dice with a fixed seed is handed
 * to the voices by reference, so the order in which they draw from it is part of the result:
 * another layer put in front can change the noise of those behind it.
 */
#include <algorithm> // this file does without the common headers, see CMakeLists.txt
#include <functional>
#include <memory>
#include <string>

#include "engine/audio/synth.h"

#include "engine/core/values.h"

#include <array>
#include <cmath>
#include <stdexcept>

namespace engine {

void SoundPoint::describe(Description& d)
{
    d.authored(NAMED(at, value));
}

void SoundLayer::describe(Description& d)
{
    d.authored(NAMED(wave, pitch, level, volume, filter, cutoff, resonance, vibratoRate, vibrato, tremoloRate, tremolo,
                     bellRatio, bell, drive, chorus, pan, words, throat, at, variation, isSteady, notes, beat));
}

void SoundRecipe::describe(Description& d)
{
    d.authored(NAMED(seconds, isLoop, isStereo, peak, room, roomSeconds, wall, layers));
}

namespace {

constexpr float rate = 44100;
// The tail is the extra time a loop gets for what rings on past its end; what still sounds after
// that is lost.
constexpr float longestSound = 120, longestTail = 10; // seconds
// 32 samples are about 0.7 ms. Curves, filters and mouth are worked out once for so many, since
// doing it for each sample would cost far more.
constexpr std::size_t step = 32;                      // samples between two looks at the curves

/// White noise and dice of its own, so that a sound never changes.
struct Dice
{
    // Must not be 0: shifting and xoring would then give 0 for ever.
    std::uint32_t state;
    float next() // -1 to 1
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return float(std::int32_t(state)) / 2147483648.f;
    }
};

// Expects the points in order of time. Before the first point its value holds, after the last one
// that one's, and an empty curve is 0.
float valueAt(const SoundCurve& curve, float time, bool isPitch)
{
    std::size_t i = 0;
    // Because of <=, a.at <= time < b.at holds below, so the division cannot be by zero. Two
    // points at the same time make a jump.
    while (i < curve.size() && curve[i].at <= time)
        ++i;
    if (i == 0 || i == curve.size())
        return curve.empty() ? 0 : curve[i == 0 ? 0 : i - 1].value;
    const SoundPoint &a = curve[i - 1], &b = curve[i];
    const float share = (time - a.at) / (b.at - a.at);
    // Pitch moves by equal ratios, as the ear hears it: halfway from 100 to 400 Hz lies 200, not
    // 250. A ratio needs both ends above 0, so otherwise the way is straight.
    if (isPitch && a.value > 0 && b.value > 0)
        return a.value * std::pow(b.value / a.value, share);
    return lerp(a.value, b.value, share);
}

/// Lets through what lies below, around or above a pitch.
class Filter
{
public:
    // Leaves s1 and s2 alone, so it may be called in the middle of a sound without a click. The
    // pitch stays below 0.45 of the rate because the tangent runs off to infinity at half of it.
    void tune(float hertz, float resonance)
    {
        g = std::tan(pi * clamp(hertz, 10.f, rate * 0.45f) / rate);
        k = 1 / std::max(resonance, 0.1f);
        a = 1 / (1 + g * (g + k));
    }
    /// By which white noise has to be made louder to come through as loud as it went in.
    float makeUp(SoundFilter kind) const
    {
        // A rough share of the noise's power that gets through, taken from the last tune(). The
        // lower bound limits the gain to about 32 times.
        const float width = kind == SoundFilter::Band ? g * k : kind == SoundFilter::Low ? g / k : 1;
        return 1 / std::sqrt(clamp(width, 1e-3f, 1.f));
    }
    // To be called once for each sample in turn, as s1 and s2 carry the past. A Filter therefore
    // serves one channel of one sound.
    float pass(float in, SoundFilter kind)
    {
        const float v3 = in - s2, band = a * (s1 + g * v3), low = s2 + g * band;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
        switch (kind) {
        case SoundFilter::Low:
            return low;
        case SoundFilter::Band:
            // Times k, the middle of the band comes through at its own loudness whatever the
            // resonance is.
            return band * k;
        case SoundFilter::High:
            return in - k * band - low;
        case SoundFilter::None:
            break;
        }
        return in;
    }

private:
    float g = 0, k = 1, a = 1, s1 = 0, s2 = 0;
};

/// Lets through what a mouth does, as it goes from vowel to vowel.
class Mouth
{
public:
    // Each letter becomes a pointer into the static table, so `word` need not outlive the
    // constructor. Capitals throw like other unknown letters.
    Mouth(std::string_view word, float throat) : throat(throat)
    {
        for (const char sound : word) {
            const auto shape = std::ranges::find(shapes, sound, &Shape::sound);
            if (shape == std::end(shapes))
                throw std::invalid_argument("\"" + std::string(word) +
                                            "\" has a sound that is none of a, e, i, o, u and m");
            said.push_back(shape);
        }
    }
    bool isUsed() const { return !said.empty(); }
    /// `share` of the word has been said.
    void tune(float share)
    {
        // Only for a word that isUsed(): with none, size() - 1 would wrap round. "mam" at a share
        // of 0.75 gives place 1.5, halfway from a to m. A single letter stays at place 0 and is
        // both `from` and `to`.
        const float place = clamp(share, 0.f, 0.999f) * float(said.size() - 1);
        const Shape &from = *said[std::size_t(place)], &to = *said[std::min(std::size_t(place) + 1, said.size() - 1)];
        const float way = place - std::floor(place);
        // A throat above 1 moves all three resonances up, as in a smaller head. The higher ones
        // are narrower: 5, 8 and 11.
        for (std::size_t i = 0; i < 3; ++i)
            filters[i].tune(lerp(from.hertz[i], to.hertz[i], way) * throat, 5 + 3 * float(i));
        open = lerp(from.open, to.open, way);
    }
    float pass(float in)
    {
        return open * (2 * filters[0].pass(in, SoundFilter::Band) + 1.6f * filters[1].pass(in, SoundFilter::Band) +
                       filters[2].pass(in, SoundFilter::Band));
    }

private:
    struct Shape
    {
        char sound;
        float hertz[3], open;
    };
    static constexpr Shape shapes[] = {{'a', {730, 1180, 2550}, 1},    {'e', {470, 1850, 2550}, 1},
                                       {'i', {290, 2250, 3000}, 0.9f}, {'o', {470, 850, 2450}, 1},
                                       {'u', {320, 750, 2250}, 0.8f},  {'m', {230, 1000, 2100}, 0.35f}};
    std::vector<const Shape*> said;
    std::array<Filter, 3> filters;
    const float throat;
    float open = 1;
};

/// Rounds the corner of a saw or square wave off, which else would whistle.
float corner(float phase, float increment)
{
    // The first sample or so after the jump gets -1 rising to 0, the last before it 0 rising to 1.
    // Subtracted from a saw, this makes both sides meet at 0. With an increment of 0 neither
    // branch is taken, so nothing is divided by it.
    if (phase < increment) {
        const float t = phase / increment;
        return t + t - t * t - 1;
    }
    if (phase > 1 - increment) {
        const float t = (phase - 1) / increment;
        return t * t + t + t + 1;
    }
    return 0;
}

/// The sound while it is made.
struct Mix
{
    // With two, left and right take turns in `values`.
    std::size_t channels;
    std::size_t loop; // samples after which it begins anew, or 0
    std::vector<float> values;
};

// Makes one sound of one layer: a wave, then mouth, filter, drive and level, added to what the mix
// already holds. It keeps references to layer and dice, so both must outlive it.
class Voice
{
public:
    /// `base` is the note in Hz, or 0; `detune` a factor.
    Voice(const SoundLayer& layer, std::string_view word, float base, float detune, float volume, float pan, Dice& dice)
        : layer(layer), base(base), detune(detune), volume(volume), pan(pan), dice(dice), mouth(word, layer.throat)
    {
    }

    void mixInto(Mix& out, float start)
    {
        // Only in a loop can a layer be steady. It then fills the loop exactly once, while other
        // layers last until the final point of their level curve.
        const bool isSteady = layer.isSteady && out.loop > 0;
        const float length = layer.level.empty() ? 0 : std::min(layer.level.back().at, longestSound);
        const std::size_t count = isSteady ? out.loop : std::size_t(length * rate);
        const auto first = std::size_t(std::max(start, 0.f) * rate);
        // The squares of both sides add up to the same sum at any pan, so a sound keeps its power
        // as it moves. In the middle each is about 1, hard at one side 1.414 and 0.
        const float left = out.channels == 2 ? std::sqrt(0.5f - 0.5f * pan) * 1.414f : 1;
        const float right = std::sqrt(0.5f + 0.5f * pan) * 1.414f;
        // A note moves the whole pitch curve so that it starts on the note. A curve from 200 to
        // 100 Hz played at 440 has a bend of 2.2 and falls from 440 to 220.
        const float bend = base > 0 ? base / std::max(valueAt(layer.pitch, 0, true), 1e-3f) : 1;

        // What is steady goes through whole turns only, so that it meets itself.
        const float seconds = float(count) / rate;
        // In a loop of 2 seconds, 5.3 Hz would make 10.6 turns; rounded to 11 it becomes 5.5 Hz.
        // Less than half a turn becomes none.
        const auto fitted = [&](float hertz) { return isSteady ? std::round(hertz * seconds) / seconds : hertz; };
        const float vibratoRate = fitted(layer.vibratoRate), tremoloRate = fitted(layer.tremoloRate);
        const auto incrementAt = [&](float time) {
            const float wobble =
                layer.vibrato ? std::exp2(layer.vibrato / 12 * std::sin(2 * pi * vibratoRate * time)) : 1;
            // Turns per sample. Vibrato is in semitones, hence the 12. The upper bound keeps the
            // pitch below half the rate and the two rounded corners of a saw apart.
            return clamp(valueAt(layer.pitch, time, true) * bend * detune * wobble / rate, 0.f, 0.45f);
        };
        // Adds up the turns the pitch curve makes in the whole loop, in the same blocks as below,
        // so that `fit` can stretch them to a whole number. 440.3 turns become 440, with a fit of
        // 440 / 440.3.
        double turns = 0;
        for (std::size_t block = 0; isSteady && block < count; block += step)
            turns += double(incrementAt(float(block) / rate)) * double(std::min(step, count - block));
        const double wholeTurns = std::max(std::round(turns), 1.);
        const float fit = isSteady && turns > 0 ? float(wholeTurns / turns) : 1;
        // The bell's wave has to close as well: a ratio of 1.4142 over 440 turns would make 622.2,
        // so it becomes 622 / 440.
        const float bellRatio =
            isSteady ? float(std::round(layer.bellRatio * wholeTurns) / wholeTurns) : layer.bellRatio;

        // A string keeps the pitch it is plucked at; later points of the pitch curve and vibrato
        // do not reach it.
        if (layer.wave == Wave::String)
            pluck(bend * valueAt(layer.pitch, 0, true) * detune);
        const Dice diceBefore = dice;
        for (int round = isSteady ? 0 : 1; round < 2;
             ++round) { // the first one only leaves the filters as the end will
            // Both rounds must hear the same noise, or the filters would start from an end that is
            // not the one written.
            if (isSteady)
                dice = diceBefore;
            double phase = 0, bellPhase = 0; // a loop of a minute has many turns
            // Levels are squared, here and below, so that fades sound even: 0.5 gives a quarter of
            // the amplitude.
            float amplitude = square(valueAt(layer.level, 0, false)), makeUp = 1;
            for (std::size_t block = 0; block < count; block += step) {
                const float time = float(block) / rate, blockSeconds = step / rate;
                const float increment = incrementAt(time) * fit;
                const float tremble = 1 - layer.tremolo * (0.5f - 0.5f * std::cos(2 * pi * tremoloRate * time));
                const float next = square(valueAt(layer.level, time + blockSeconds, false)) * tremble;
                if (layer.filter != SoundFilter::None) {
                    filter.tune(valueAt(layer.cutoff, time, true) * detune, layer.resonance);
                    // Noise that has gone through the mouth is no longer white, so the estimate
                    // would not fit it.
                    if (layer.wave == Wave::Noise && !mouth.isUsed())
                        makeUp = filter.makeUp(layer.filter);
                }
                if (mouth.isUsed())
                    mouth.tune(time / seconds);
                const std::size_t end = std::min(step, count - block);
                for (std::size_t i = 0; i < end; ++i) {
                    float value = wave(float(phase), increment, float(bellPhase));
                    if (mouth.isUsed())
                        value = mouth.pass(value);
                    if (layer.filter != SoundFilter::None)
                        value = filter.pass(value, layer.filter) * makeUp;
                    // Before the level is applied, so that the sound is equally rough while it
                    // fades. The result stays between -1 and 1.
                    if (layer.drive > 0)
                        value = std::tanh(value * (1 + layer.drive));
                    // Slides from the last block's level to the next one's; a step every 32
                    // samples would be heard as a buzz.
                    value *= lerp(amplitude, next, float(i) / step) * volume;
                    phase += double(increment);
                    phase -= std::floor(phase);
                    bellPhase += double(increment * bellRatio);
                    bellPhase -= std::floor(bellPhase);
                    if (round == 0)
                        continue;
                    // A steady layer that starts late wraps round to the beginning of the loop.
                    // Any other runs on into the tail, which synthesize() folds back later.
                    const std::size_t place = first + block + i,
                                      at = (isSteady ? place % out.loop : place) * out.channels;
                    // Places only grow for what is not steady, so nothing more of this voice could
                    // fit.
                    if (at + out.channels > out.values.size())
                        return;
                    out.values[at] += value * left;
                    if (out.channels == 2)
                        out.values[at + 1] += value * right;
                }
                amplitude = next;
            }
        }
    }

private:
    static float square(float a) { return a * a; }

    float wave(float phase, float increment, float bellPhase)
    {
        switch (layer.wave) {
        case Wave::Sine:
            // The bell is a second sine that pushes the phase of the first to and fro, by up to
            // `bell` radians.
            return std::sin(2 * pi * phase + (layer.bell ? layer.bell * std::sin(2 * pi * bellPhase) : 0));
        case Wave::Triangle:
            return 1 - 4 * std::abs(phase - 0.5f);
        case Wave::Saw:
            return 2 * phase - 1 - corner(phase, increment);
        case Wave::Square: {
            const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
            // A square wave jumps twice a turn, up at 0 and down at a half, so it needs two
            // corners of opposite sign, the second half a turn away.
            return (phase < 0.5f ? 1.f : -1.f) + corner(phase, increment) - corner(half, increment);
        }
        case Wave::Noise:
            return dice.next();
        case Wave::String: {
            const std::size_t after = at + 1 == string.size() ? 0 : at + 1;
            // The string is a ring of samples, each replaced by the mean of itself and its
            // neighbour as it is played. High tones thus die first, and as 0.4992 is just under a
            // half, the rest fades too.
            const float value = string[at], softer = (value + string[after]) * 0.4992f;
            const float tuned = tuning * (softer - tunedBefore) + softerBefore; // a delay of less than a sample
            softerBefore = softer;
            string[at] = tunedBefore = tuned;
            at = after;
            return value * 2;
        }
        }
        return 0;
    }

    void pluck(float hertz)
    {
        // For 440 Hz a turn is 100.227 samples, so period is 100.627: 100 cells, and a rest of
        // 0.727 for the fine delay. Less the half sample of the softening, that is 100.227 again.
        // The bounds on hertz keep the ring between 9 and 2205 cells.
        const float period = rate / clamp(hertz, 20.f, 5000.f) + 0.4f; // softening gives half a sample back
        string.resize(std::size_t(period));
        // The added 0.1 keeps the rest away from 0, where tuning would reach 1 and the fine delay
        // would no longer settle.
        const float rest = period - std::floor(period) + 0.1f;
        tuning = (1 - rest) / (1 + rest);
        float last = 0;
        // Each value goes only part of the way to the new noise, which makes the pluck less sharp.
        for (float& value : string)
            value = last = lerp(last, dice.next(), 0.4f);
    }

    const SoundLayer& layer;
    const float base, detune, volume, pan;
    Dice& dice;
    Filter filter;
    Mouth mouth;
    std::vector<float> string;
    std::size_t at = 0;
    float tuning = 0, softerBefore = 0, tunedBefore = 0;
};

/// "F#3" in Hz.
float pitchOf(std::string_view note)
{
    // The place of a letter is its number of semitones above C, the blanks being the black keys: F
    // is at 5, G at 7. There are sharps but no flats.
    constexpr std::string_view names = "C D EF G A B";
    const std::size_t tone = note.empty() || note[0] == ' ' ? names.npos : names.find(note[0]);
    const bool isSharp = note.size() == 3 && note[1] == '#';
    if (tone == names.npos || note.size() != (isSharp ? 3u : 2u) || note.back() < '0' || note.back() > '8')
        throw std::invalid_argument("\"" + std::string(note) + "\" is no note like C4 or F#3");
    // F#3 is 3 * 12 + 5 + 1 = 42. A4 is 57, so this lies 15 semitones below 440 Hz, at about 185
    // Hz.
    const int key = (note.back() - '0') * 12 + int(tone) + isSharp;
    return 440 * std::exp2(float(key - 57) / 12);
}

/// A room of eight echoes that feed each other. Before them, the sound is scattered as by furniture, so that no click
/// repeats.
void addRoom(Mix& sound, float share, float seconds)
{
    // These lengths are primes, so their echoes seldom fall together.
    constexpr std::array<std::size_t, 4> scatters{89, 167, 277, 431};
    std::array<std::vector<float>, 4> scattered;
    std::array<std::size_t, 4> scatterAt{};
    for (std::size_t i = 0; i < 4; ++i)
        scattered[i].resize(scatters[i]);
    constexpr std::array<std::size_t, 8> delays{1201, 1447, 1733, 2011, 2309, 2647, 2963, 3307};
    std::array<std::vector<float>, 8> lines;
    std::array<std::size_t, 8> at{};
    std::array<float, 8> keep{}, damped{};
    for (std::size_t i = 0; i < 8; ++i) {
        lines[i].resize(std::size_t(float(delays[i]) * clamp(seconds, 0.3f, 1.f))); // what rings longer is larger
        // What goes round a line loses so much each time that after `seconds` a thousandth is
        // left. For 3307 samples and 1 second, keep is about 0.6.
        keep[i] = std::pow(0.001f, float(lines[i].size()) / rate / std::max(seconds, 0.05f));
    }
    for (std::size_t i = 0; i < sound.values.size(); i += sound.channels) {
        float in = sound.channels == 2 ? (sound.values[i] + sound.values[i + 1]) * 0.5f : sound.values[i];
        for (std::size_t j = 0; j < 4; ++j) {
            float& before = scattered[j][scatterAt[j]];
            // Each scatterer smears the sound in time but leaves all pitches equally loud.
            const float through = before - 0.65f * in;
            before = in + 0.65f * through;
            in = through;
            scatterAt[j] = scatterAt[j] + 1 == scatters[j] ? 0 : scatterAt[j] + 1;
        }
        std::array<float, 8> out;
        float sum = 0;
        for (std::size_t j = 0; j < 8; ++j) {
            // Smooths what comes out of the line, so high tones die sooner than low ones, as in a
            // furnished room.
            damped[j] = lerp(damped[j], lines[j][at[j]], 0.6f);
            sum += out[j] = damped[j] * keep[j];
        }
        for (std::size_t j = 0; j < 8; ++j) {
            // Each line feeds all the others. The 0.25 is 2 divided by the eight lines, which
            // passes the energy on unchanged, so that only `keep` and the damping take any away.
            // Another number of lines needs another factor.
            lines[j][at[j]] = in + out[j] - sum * 0.25f;
            at[j] = at[j] + 1 == lines[j].size() ? 0 : at[j] + 1;
        }
        // Left and right hear different lines, so even a sound from the middle becomes wide. In
        // mono the odd lines are heard only through what they feed back.
        sound.values[i] += share * 0.7f * (out[0] + out[2] + out[4] + out[6]);
        if (sound.channels == 2)
            sound.values[i + 1] += share * 0.7f * (out[1] + out[3] + out[5] + out[7]);
    }
}

/// Takes away what a wall keeps back.
void addWall(Mix& sound, float hertz)
{
    const std::size_t size = sound.values.size();
    for (std::size_t channel = 0; channel < sound.channels; ++channel) {
        Filter first, second;
        // One filter after the other, with these two resonances, stays flat up to the pitch and
        // then falls by 24 dB an octave.
        first.tune(hertz, 0.54f);
        second.tune(hertz, 1.31f);
        const auto pass = [&](std::size_t i) {
            return second.pass(first.pass(sound.values[i], SoundFilter::Low), SoundFilter::Low);
        };
        // A loop begins as its end leaves it.
        const std::size_t before = sound.loop ? std::min(size, std::size_t(rate / 4) * sound.channels) : 0;
        // Runs the last quarter of a second through the filters and throws the result away. This
        // must come before the loop below, which overwrites the samples.
        for (std::size_t i = size - before + channel; i < size; i += sound.channels)
            pass(i);
        for (std::size_t i = channel; i < size; i += sound.channels)
            sound.values[i] = pass(i);
    }
}

/// When and at which pitch a layer sounds; a pitch of 0 is the layer's own.
std::vector<std::pair<float, float>> soundsOf(const SoundLayer& layer)
{
    std::vector<std::pair<float, float>> sounds;
    // Without notes, each `at` is a start of its own. With notes, only the first `at` counts, and
    // the others follow by the beat.
    if (layer.notes.empty())
        for (const float at : layer.at)
            sounds.emplace_back(at, 0.f);
    float time = layer.at.empty() ? 0 : layer.at[0];
    const std::string_view notes = layer.notes;
    for (std::size_t i = 0; i < notes.size();) {
        const std::size_t end = std::min(notes.find(' ', i), notes.size());
        std::string_view chord = notes.substr(i, end - i);
        i = end + 1;
        if (chord.empty())
            continue;
        // "C4+E4 . G4" with a beat of 0.5 gives C4 and E4 at 0 and G4 at 1: the dot takes up a
        // beat without a sound. Extra blanks take no time.
        while (!chord.empty() && chord != ".") {
            const std::size_t plus = std::min(chord.find('+'), chord.size());
            sounds.emplace_back(time, pitchOf(chord.substr(0, plus)));
            chord.remove_prefix(std::min(plus + 1, chord.size()));
        }
        time += layer.beat;
    }
    return sounds;
}

/// At least one, which is empty when nothing is said.
std::vector<std::string_view> wordsOf(std::string_view text)
{
    // These point into `text`, which has to live as long as they are used.
    std::vector<std::string_view> words;
    for (std::size_t i = 0, end; i < text.size(); i = end + 1) {
        end = std::min(text.find(' ', i), text.size());
        if (end > i)
            words.push_back(text.substr(i, end - i));
    }
    if (words.empty())
        words.emplace_back();
    return words;
}

} // namespace

// Throws std::invalid_argument for a length out of range, a note that cannot be read or a word
// with an unknown sound. The same recipe gives the same samples each time.
Samples synthesize(const SoundRecipe& recipe)
{
    // Written as a negation so that a length that is not a number is refused too.
    if (!(recipe.seconds > 0 && recipe.seconds <= longestSound))
        throw std::invalid_argument("a sound lasts up to " + std::to_string(int(longestSound)) + " seconds");
    const std::size_t length = std::size_t(recipe.seconds * rate);
    Mix sound{recipe.isStereo ? 2u : 1u, recipe.isLoop ? length : 0, {}};
    const std::size_t size = length * sound.channels;
    sound.values.resize(size + (recipe.isLoop ? std::size_t(longestTail * rate) * sound.channels : 0));

    Dice dice{2463534242u};
    for (const SoundLayer& layer : recipe.layers) {
        const std::vector<std::string_view> words = wordsOf(layer.words);
        std::size_t said = 0;
        for (const auto& [time, pitch] : soundsOf(layer)) {
            // Words go round with the notes, and each note of a chord takes one: with two words,
            // the third note has the first again.
            const std::string_view word = words[said++ % words.size()];
            // A variation of 1 is up to an octave either way. The three draws are made even when
            // it is 0, so the dice move on alike.
            const float shift = std::exp2(layer.variation * dice.next()), volume = 1 + layer.variation * dice.next();
            // Between 0 and 0.1 seconds times the variation; it only ever comes later, so a sound
            // at 0 does not lose its beginning.
            const float late = layer.variation * 0.05f * (1 + dice.next());
            const int voices = clamp(layer.chorus, 1, 8);
            for (int i = 0; i < voices; ++i) {
                // Spreads the voices evenly from -1 to 1, such as -1, 0 and 1 for three. The outer
                // ones are detuned by 0.6 percent, about a tenth of a semitone. Dividing by the
                // root of their number keeps the layer about as loud as one voice.
                const float side = voices == 1 ? 0 : 2.f * float(i) / float(voices - 1) - 1;
                Voice(layer, word, pitch, shift * (1 + 0.006f * side), layer.volume * volume / std::sqrt(float(voices)),
                      clamp(layer.pan + side * 0.7f, -1.f, 1.f), dice)
                    .mixInto(sound, time + late);
            }
        }
    }
    // Before the folding, so that the echoes in the tail come round to the beginning of the loop
    // too.
    if (recipe.room > 0)
        addRoom(sound, recipe.room, recipe.roomSeconds);

    for (std::size_t i = size; i < sound.values.size(); ++i)
        sound.values[i % size] += sound.values[i];
    sound.values.resize(size);
    if (recipe.wall > 0)
        addWall(sound, recipe.wall);

    // Not 0, so that a silent sound is not divided by zero.
    float loudest = 1e-6f;
    for (const float value : sound.values)
        loudest = std::max(loudest, std::abs(value));
    Samples samples{int(rate), int(sound.channels), std::vector<std::int16_t>(size)};
    // The loudest sample of both channels together lands on the peak, so panning is kept, and the
    // volumes of layers matter only in relation to each other.
    for (std::size_t i = 0; i < size; ++i)
        samples.values[i] = std::int16_t(std::lrint(sound.values[i] / loudest * clamp(recipe.peak, 0.f, 1.f) * 32767));
    return samples;
}

} // namespace engine
