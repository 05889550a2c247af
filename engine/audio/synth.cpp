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
    d.authored(NAMED(wave, pitch, level, volume, filter, cutoff, resonance, vibratoRate, vibrato, tremoloRate, tremolo, bellRatio,
                     bell, drive, chorus, pan, at, variation, notes, beat));
}

void SoundRecipe::describe(Description& d)
{
    d.authored(NAMED(seconds, isLoop, isStereo, peak, room, roomSeconds, layers));
}

namespace {

constexpr float rate = 44100;
constexpr float longestSound = 120, longestTail = 10; // seconds
constexpr std::size_t step = 32; // samples between two looks at the curves

/// White noise and dice of its own, so that a sound never changes.
struct Dice
{
    std::uint32_t state;
    float next() // -1 to 1
    {
        state ^= state << 13;
        state ^= state >> 17;
        state ^= state << 5;
        return float(std::int32_t(state)) / 2147483648.f;
    }
};

float valueAt(const SoundCurve& curve, float time, bool isPitch)
{
    std::size_t i = 0;
    while (i < curve.size() && curve[i].at <= time)
        ++i;
    if (i == 0 || i == curve.size())
        return curve.empty() ? 0 : curve[i == 0 ? 0 : i - 1].value;
    const SoundPoint &a = curve[i - 1], &b = curve[i];
    const float share = (time - a.at) / (b.at - a.at);
    if (isPitch && a.value > 0 && b.value > 0)
        return a.value * std::pow(b.value / a.value, share);
    return lerp(a.value, b.value, share);
}

/// Lets through what lies below, around or above a pitch.
class Filter
{
public:
    void tune(float hertz, float resonance)
    {
        g = std::tan(pi * clamp(hertz, 10.f, rate * 0.45f) / rate);
        k = 1 / std::max(resonance, 0.1f);
        a = 1 / (1 + g * (g + k));
    }
    float pass(float in, SoundFilter kind)
    {
        const float v3 = in - s2, band = a * (s1 + g * v3), low = s2 + g * band;
        s1 = 2 * band - s1;
        s2 = 2 * low - s2;
        switch (kind) {
        case SoundFilter::Low: return low;
        case SoundFilter::Band: return band * k;
        case SoundFilter::High: return in - k * band - low;
        case SoundFilter::None: break;
        }
        return in;
    }

private:
    float g = 0, k = 1, a = 1, s1 = 0, s2 = 0;
};

/// Rounds the corner of a saw or square wave off, which else would whistle.
float corner(float phase, float increment)
{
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
    std::size_t channels;
    std::vector<float> values;
};

class Voice
{
public:
    /// `base` is the note in Hz, or 0; `detune` a factor.
    Voice(const SoundLayer& layer, float base, float detune, float volume, float pan, Dice& dice)
        : layer(layer), base(base), detune(detune), volume(volume), pan(pan), dice(dice)
    {
    }

    void mixInto(Mix& out, float start)
    {
        const float length = layer.level.empty() ? 0 : std::min(layer.level.back().at, longestSound);
        const auto count = std::size_t(length * rate);
        const auto first = std::size_t(std::max(start, 0.f) * rate);
        const float left = out.channels == 2 ? std::sqrt(0.5f - 0.5f * pan) * 1.414f : 1;
        const float right = std::sqrt(0.5f + 0.5f * pan) * 1.414f;
        const float bend = base > 0 ? base / std::max(valueAt(layer.pitch, 0, true), 1e-3f) : 1;

        if (layer.wave == Wave::String)
            pluck(bend * valueAt(layer.pitch, 0, true) * detune);
        float phase = 0, bellPhase = 0, amplitude = square(valueAt(layer.level, 0, false));
        for (std::size_t block = 0; block < count; block += step) {
            const float time = float(block) / rate, blockSeconds = step / rate;
            const float wobble = layer.vibrato ? std::exp2(layer.vibrato / 12 * std::sin(2 * pi * layer.vibratoRate * time)) : 1;
            const float increment = clamp(valueAt(layer.pitch, time, true) * bend * detune * wobble / rate, 0.f, 0.45f);
            const float tremble = 1 - layer.tremolo * (0.5f - 0.5f * std::cos(2 * pi * layer.tremoloRate * time));
            const float next = square(valueAt(layer.level, time + blockSeconds, false)) * tremble;
            if (layer.filter != SoundFilter::None)
                filter.tune(valueAt(layer.cutoff, time, true), layer.resonance);
            const std::size_t end = std::min(step, count - block);
            for (std::size_t i = 0; i < end; ++i) {
                float value = wave(phase, increment, bellPhase);
                if (layer.filter != SoundFilter::None)
                    value = filter.pass(value, layer.filter);
                if (layer.drive > 0)
                    value = std::tanh(value * (1 + layer.drive));
                value *= lerp(amplitude, next, float(i) / step) * volume;
                const std::size_t at = (first + block + i) * out.channels;
                if (at + out.channels > out.values.size())
                    return;
                out.values[at] += value * left;
                if (out.channels == 2)
                    out.values[at + 1] += value * right;
                phase += increment;
                phase -= std::floor(phase);
                bellPhase += increment * layer.bellRatio;
                bellPhase -= std::floor(bellPhase);
            }
            amplitude = next;
        }
    }

private:
    static float square(float a) { return a * a; }

    float wave(float phase, float increment, float bellPhase)
    {
        switch (layer.wave) {
        case Wave::Sine:
            return std::sin(2 * pi * phase + (layer.bell ? layer.bell * std::sin(2 * pi * bellPhase) : 0));
        case Wave::Triangle: return 1 - 4 * std::abs(phase - 0.5f);
        case Wave::Saw: return 2 * phase - 1 - corner(phase, increment);
        case Wave::Square: {
            const float half = phase < 0.5f ? phase + 0.5f : phase - 0.5f;
            return (phase < 0.5f ? 1.f : -1.f) + corner(phase, increment) - corner(half, increment);
        }
        case Wave::Noise: return dice.next();
        case Wave::String: {
            const std::size_t after = at + 1 == string.size() ? 0 : at + 1;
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
        const float period = rate / clamp(hertz, 20.f, 5000.f) + 0.4f; // softening gives half a sample back
        string.resize(std::size_t(period));
        const float rest = period - std::floor(period) + 0.1f;
        tuning = (1 - rest) / (1 + rest);
        float last = 0;
        for (float& value : string)
            value = last = lerp(last, dice.next(), 0.4f);
    }

    const SoundLayer& layer;
    const float base, detune, volume, pan;
    Dice& dice;
    Filter filter;
    std::vector<float> string;
    std::size_t at = 0;
    float tuning = 0, softerBefore = 0, tunedBefore = 0;
};

/// "F#3" in Hz.
float pitchOf(std::string_view note)
{
    constexpr std::string_view names = "C D EF G A B";
    const std::size_t tone = note.empty() || note[0] == ' ' ? names.npos : names.find(note[0]);
    const bool isSharp = note.size() == 3 && note[1] == '#';
    if (tone == names.npos || note.size() != (isSharp ? 3u : 2u) || note.back() < '0' || note.back() > '8')
        throw std::invalid_argument("\"" + std::string(note) + "\" is no note like C4 or F#3");
    const int key = (note.back() - '0') * 12 + int(tone) + isSharp;
    return 440 * std::exp2(float(key - 57) / 12);
}

/// A small room of four echoes that feed each other.
void addRoom(Mix& sound, float share, float seconds)
{
    constexpr std::array<std::size_t, 4> delays{1201, 1447, 1733, 2011};
    std::array<std::vector<float>, 4> lines;
    std::array<std::size_t, 4> at{};
    std::array<float, 4> keep{}, damped{};
    for (std::size_t i = 0; i < 4; ++i) {
        lines[i].resize(delays[i]);
        keep[i] = std::pow(0.001f, float(delays[i]) / rate / std::max(seconds, 0.05f));
    }
    for (std::size_t i = 0; i < sound.values.size(); i += sound.channels) {
        const float in = sound.channels == 2 ? (sound.values[i] + sound.values[i + 1]) * 0.5f : sound.values[i];
        std::array<float, 4> out;
        float sum = 0;
        for (std::size_t j = 0; j < 4; ++j) {
            damped[j] = lerp(damped[j], lines[j][at[j]], 0.6f);
            sum += out[j] = damped[j] * keep[j];
        }
        for (std::size_t j = 0; j < 4; ++j) {
            lines[j][at[j]] = in + out[j] - sum * 0.5f;
            at[j] = at[j] + 1 == delays[j] ? 0 : at[j] + 1;
        }
        sound.values[i] += share * (out[0] + out[2]);
        if (sound.channels == 2)
            sound.values[i + 1] += share * (out[1] + out[3]);
    }
}

/// When and at which pitch a layer sounds; a pitch of 0 is the layer's own.
std::vector<std::pair<float, float>> soundsOf(const SoundLayer& layer)
{
    std::vector<std::pair<float, float>> sounds;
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
        while (!chord.empty() && chord != ".") {
            const std::size_t plus = std::min(chord.find('+'), chord.size());
            sounds.emplace_back(time, pitchOf(chord.substr(0, plus)));
            chord.remove_prefix(std::min(plus + 1, chord.size()));
        }
        time += layer.beat;
    }
    return sounds;
}

} // namespace

Samples synthesize(const SoundRecipe& recipe)
{
    if (!(recipe.seconds > 0 && recipe.seconds <= longestSound))
        throw std::invalid_argument("a sound lasts up to " + std::to_string(int(longestSound)) + " seconds");
    Mix sound{recipe.isStereo ? 2u : 1u, {}};
    const std::size_t size = std::size_t(recipe.seconds * rate) * sound.channels;
    sound.values.resize(size + (recipe.isLoop ? std::size_t(longestTail * rate) * sound.channels : 0));

    Dice dice{2463534242u};
    for (const SoundLayer& layer : recipe.layers)
        for (const auto& [time, pitch] : soundsOf(layer)) {
            const float shift = std::exp2(layer.variation * dice.next()), volume = 1 + layer.variation * dice.next();
            const float late = layer.variation * 0.05f * (1 + dice.next());
            const int voices = clamp(layer.chorus, 1, 8);
            for (int i = 0; i < voices; ++i) {
                const float side = voices == 1 ? 0 : 2.f * float(i) / float(voices - 1) - 1;
                Voice(layer, pitch, shift * (1 + 0.006f * side), layer.volume * volume / std::sqrt(float(voices)),
                      clamp(layer.pan + side * 0.7f, -1.f, 1.f), dice)
                    .mixInto(sound, time + late);
            }
        }
    if (recipe.room > 0)
        addRoom(sound, recipe.room, recipe.roomSeconds);

    for (std::size_t i = size; i < sound.values.size(); ++i)
        sound.values[i % size] += sound.values[i];
    sound.values.resize(size);

    float loudest = 1e-6f;
    for (const float value : sound.values)
        loudest = std::max(loudest, std::abs(value));
    Samples samples{int(rate), int(sound.channels), std::vector<std::int16_t>(size)};
    for (std::size_t i = 0; i < size; ++i)
        samples.values[i] = std::int16_t(std::lrint(sound.values[i] / loudest * clamp(recipe.peak, 0.f, 1.f) * 32767));
    return samples;
}

} // namespace engine
