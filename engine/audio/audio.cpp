/*
 * Plays clips through OpenAL, either to a device or into memory. An AudioSource keeps its own
 * state and time and has a voice of the library only while it sounds; start() lists it with Audio,
 * whose update() advances it once a frame and takes it off the list once it has stopped. A voice
 * that is given up goes to Audio's fading list, which holds its clip as well until the voice is
 * deleted. One of the open functions has to come before anything is heard.
 */
#include "engine/audio/audio_source.h"

#include "engine/core/content.h"
#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/scene/object.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <cmath>
#include <filesystem>
#include <sndfile.h>
#include <stdexcept>

namespace engine {

namespace {

// An index here is an index into gains, which sources read by the number of their group, so the
// order must be that of the groups.
constexpr std::string_view parameters[] = {"MusicVolume", "SFXVolume", "UIVolume"};
constexpr int recordingRate = 44100;
constexpr float longestFile = 1200; // seconds
constexpr float musicFade = 1.5f;   // seconds
constexpr float worldFade = 0.4f;
constexpr float lastMix = 0.06f; // seconds in which the sound library surely mixes once more: that makes a step soft

// The sound library's space is right-handed.
struct LibraryVector
{
    explicit LibraryVector(Vec3 v) : values{v.x, v.y, -v.z} {}
    float values[3];
};

} // namespace

// ------------------------------------------------------------------------------------------------------------ clips

AudioClip::AudioClip(const Samples& samples) : length(samples.seconds())
{
    alGenBuffers(1, &buffer);
    alBufferData(buffer, samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.values.data(),
                 ALsizei(samples.values.size() * sizeof(std::int16_t)), samples.rate);
}

AudioClip::~AudioClip()
{
    if (buffer)
        alDeleteBuffers(1, &buffer);
}

Samples AssetLoader<AudioClip>::read(const std::string& file)
{
    if (!file.ends_with(".json"))
        return decodeSound(readFileNow(file), file);
    SoundRecipe recipe;
    readFields(&recipe, readJson(file), file, "sound");
    return synthesize(recipe);
}

Samples decodeSound(const std::vector<std::uint8_t>& file, const std::string& name)
{
    struct Source
    {
        const std::vector<std::uint8_t>& bytes;
        sf_count_t at = 0;
    } source{file};
    SF_VIRTUAL_IO access{};
    access.get_filelen = [](void* source) { return sf_count_t(static_cast<Source*>(source)->bytes.size()); };
    access.tell = [](void* source) { return static_cast<Source*>(source)->at; };
    access.seek = [](sf_count_t offset, int from, void* of) {
        Source& source = *static_cast<Source*>(of);
        const auto size = sf_count_t(source.bytes.size());
        offset += from == SEEK_CUR ? source.at : from == SEEK_END ? size : 0;
        return source.at = clamp(offset, sf_count_t(0), size);
    };
    access.read = [](void* to, sf_count_t count, void* from) {
        Source& source = *static_cast<Source*>(from);
        count = clamp(count, sf_count_t(0), sf_count_t(source.bytes.size()) - source.at);
        std::copy_n(source.bytes.data() + source.at, count, static_cast<std::uint8_t*>(to));
        source.at += count;
        return count;
    };

    SF_INFO info{};
    const std::unique_ptr<SNDFILE, int (*)(SNDFILE*)> sound(sf_open_virtual(&access, SFM_READ, &info, &source),
                                                            sf_close);
    if (!sound)
        throw std::runtime_error(name + ": " + sf_strerror(nullptr));
    // Checked before the buffer is made, as it bounds its size: at 44100 a second, 1200 seconds
    // are 52,920,000 frames.
    if (info.channels > 2 || info.samplerate < 1000 || float(info.frames) > longestFile * float(info.samplerate))
        throw std::runtime_error(name + ": a sound has one or two channels and lasts up to 20 minutes");
    Samples samples{info.samplerate, info.channels, {}};
    samples.values.resize(std::size_t(info.frames * info.channels));
    // The header may promise more frames than the file has, so the buffer is cut to those that
    // were read.
    samples.values.resize(std::size_t(sf_readf_short(sound.get(), samples.values.data(), info.frames) * info.channels));
    return samples;
}

// ------------------------------------------------------------------------------------------------------------ device

Audio::Audio()
{
    the<Frame>().on(Phase::Cameras, *this, [this] { update(); });
}

Audio::~Audio()
{
    endLife();
    // stop() hands voices to fading, so it must come before the loop that deletes those. Clearing
    // fading lets go of clips while the context that their buffers need is still there.
    for (const Ref<AudioSource>& source : playing)
        if (source)
            source->stop();
    for (const Fading& each : fading)
        alDeleteSources(1, &each.voice);
    fading.clear();
    if (context) {
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
    }
    if (device)
        alcCloseDevice(device);
}

void Audio::open()
{
    if (!std::filesystem::exists("/dev/snd"))
        setenv("ALSOFT_DRIVERS", "pulse,null", 0); // no sound card: do not complain at length
    openContext(alcOpenDevice(nullptr), nullptr);
}

void Audio::openForRecording()
{
    const int attributes[] = {ALC_FREQUENCY,
                              recordingRate,
                              ALC_FORMAT_CHANNELS_SOFT,
                              ALC_STEREO_SOFT,
                              ALC_FORMAT_TYPE_SOFT,
                              ALC_SHORT_SOFT,
                              ALC_HRTF_SOFT,
                              ALC_FALSE,
                              0};
    openContext(alcLoopbackOpenDeviceSOFT(nullptr), attributes);
}

void Audio::openContext(ALCdevice_struct* opened, const int* attributes)
{
    if (device)
        throw std::logic_error("sound is opened once");
    device = opened;
    context = device ? alcCreateContext(device, attributes) : nullptr;
    // No device is no error: without a voice a source still counts its time and ends as usual.
    if (!context || !alcMakeContextCurrent(context))
        logWarning("no sound device, so all is silent");
}

Samples Audio::record(float seconds)
{
    // Two values a frame, to match the stereo shorts that openForRecording() asked for: 0.5
    // seconds are 22050 frames and 44100 values.
    Samples samples{recordingRate, 2, std::vector<std::int16_t>(std::size_t(seconds * recordingRate) * 2)};
    alcRenderSamplesSOFT(device, samples.values.data(), ALCsizei(samples.count()));
    return samples;
}

std::size_t Audio::placeOf(std::string_view parameter)
{
    for (std::size_t i = 0; i < std::size(parameters); ++i)
        if (parameters[i] == parameter)
            return i;
    throw std::invalid_argument("the mixer has no " + std::string(parameter));
}

void Audio::setParameter(std::string_view name, float value)
{
    const std::size_t place = placeOf(name);
    decibels[place] = value;
    // Decibels become a factor: 0 gives 1, -20 gives 0.1.
    gains[place] = std::pow(10.f, value / 20);
}

void Audio::fadeOut(unsigned voice, const Asset<AudioClip>& clip, float gain, float seconds)
{
    // Silenced at once but not deleted yet: the voice stays in fading until lastMix has passed, so
    // that it is mixed once more at gain 0 and ends without a click.
    if (seconds == 0)
        alSourcef(voice, AL_GAIN, 0);
    fading.push_back({voice, clip, gain, seconds, seconds});
}

void Audio::update()
{
    std::erase_if(listeners, [](const Ref<AudioListener>& listener) { return !listener; });
    if (!listeners.empty()) {
        // The listener enabled last is the one that hears; once it is disabled, the one before it
        // takes over.
        const Object& ears = listeners.back()->object();
        const LibraryVector forward(ears.forward()), up(ears.rotation() * Vec3::up);
        float orientation[6];
        std::copy_n(forward.values, 3, orientation);
        std::copy_n(up.values, 3, orientation + 3);
        alListenerfv(AL_POSITION, LibraryVector(ears.position()).values);
        alListenerfv(AL_ORIENTATION, orientation);
    }
    // Real time, as the level has to sink while game time stands still: a frame of 0.1 seconds is
    // a step of 0.25, and the whole way takes 0.4 seconds.
    const float step = the<Frame>().realSeconds() / worldFade;
    worldLevel = clamp(worldLevel + (the<Frame>().timeScale > 0 ? step : -step), 0.f, 1.f);
    std::erase_if(fading, [](Fading& each) {
        each.left -= the<Frame>().realSeconds();
        // Falls in a line from the gain it had: 0.8 over 1.5 seconds is 0.4 when 0.75 are left.
        // With seconds of 0, left is not above 0, so nothing is divided by it.
        alSourcef(each.voice, AL_GAIN, each.left > 0 ? each.gain * each.left / each.seconds : 0);
        if (each.left > -lastMix)
            return false;
        alDeleteSources(1, &each.voice);
        return true;
    });
    for (std::size_t i = 0; i < playing.size(); ++i)
        if (playing[i])
            playing[i]->advance(the<Frame>().realSeconds());
    std::erase_if(playing, [](const Ref<AudioSource>& source) {
        if (source && source->state == AudioSource::State::Stopped)
            source->isListed = false;
        return !source || !source->isListed;
    });
}

// ----------------------------------------------------------------------------------------------------------- sources

AudioSource::~AudioSource()
{
    dropVoice();
}

void AudioSource::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(volume, pitch, isLoop, is3D, minDistance, group));
    d.computed<&AudioSource::isPlaying>();
}

void AudioSource::setClip(Asset<AudioClip> clip)
{
    if (sound == clip)
        return;
    // A loop that is sounding goes on in the new clip at the same share: 3 seconds into 12 becomes
    // 2 seconds into 8. stop() has to come before the clip is exchanged, since it passes the old
    // one on to the fade.
    const bool goesOn = isLoop && clip && isPlaying() && time >= 0;
    const float share = goesOn ? time / sound->seconds() : 0;
    stop();
    sound = std::move(clip);
    if (goesOn)
        playFrom(share);
}

void AudioSource::play(float delay)
{
    // A negative time is a countdown: a delay of 0.5 starts at -0.5, and advance() calls begin()
    // when it reaches 0.
    start(-std::max(delay, 0.f));
}

void AudioSource::playFrom(float share)
{
    start(sound ? share * sound->seconds() : 0);
}

void AudioSource::start(float at)
{
    stop();
    if (!sound || !isActiveAndEnabled())
        return;
    state = State::Playing;
    time = at;
    // A source that was just stopped may still be in the list until the next update().
    if (!isListed)
        the<Audio>().playing.push_back(this);
    isListed = true;
    if (time >= 0)
        begin();
}

void AudioSource::pause()
{
    if (state != State::Playing)
        return;
    state = State::Paused;
    // The time stays, so resume() goes on from there with a new voice.
    dropVoice();
}

void AudioSource::resume()
{
    if (state != State::Paused)
        return;
    state = State::Playing;
    if (time >= 0)
        begin();
}

void AudioSource::stop()
{
    state = State::Stopped;
    dropVoice();
}

void AudioSource::advance(float realSeconds)
{
    if (state != State::Playing)
        return;
    if (time < 0) {
        time += realSeconds;
        if (time >= 0) {
            time = 0;
            begin();
        }
        return;
    }
    // The position is counted here and not asked of the library, so it also runs on without a
    // voice. The delay above is in real seconds, whatever the pitch.
    time += realSeconds * pitch;
    swell = std::min(swell + realSeconds / musicFade, 1.f);
    if (isLoop)
        time = std::fmod(time, sound->seconds());
    else if (time >= sound->seconds()) {
        // What is still on its way to the ears may end by itself.
        ALint libraryState = AL_STOPPED;
        alGetSourcei(voice, AL_SOURCE_STATE, &libraryState);
        if (!voice || libraryState != AL_PLAYING || time > sound->seconds() + 0.2f) {
            stop();
            return;
        }
    }
    sendSettings();
}

void AudioSource::begin()
{
    swell = fadeSeconds() > 0 ? 0 : 1;
    alGenSources(1, &voice); // gives none when too many play already
    if (!voice)
        return;
    alSourcei(voice, AL_BUFFER, ALint(sound->buffer));
    // Gain, place and offset are set before the voice plays, so that it is right from its first
    // moment; music starts at a swell of 0, which advance() raises.
    sendSettings();
    alSourcef(voice, AL_SEC_OFFSET, time);
    alSourcePlay(voice);
}

float AudioSource::fadeSeconds() const
{
    return isMusic() ? musicFade : 0;
}

float AudioSource::gain() const
{
    const Audio& audio = the<Audio>();
    // Only loops outside music follow worldLevel, so they fall silent when game time stands still,
    // while music and single sounds go on.
    return std::max(volume, 0.f) * swell * audio.gains[int(group)] * (isLoop && !isMusic() ? audio.worldLevel : 1);
}

void AudioSource::sendSettings()
{
    if (!voice)
        return;
    alSourcef(voice, AL_GAIN, gain());
    alSourcef(voice, AL_PITCH, std::max(pitch, 0.01f));
    alSourcei(voice, AL_LOOPING, isLoop);
    // Without 3D the source lies at the listener's own place, so distance and direction do
    // nothing. Spatializing is set explicitly because the library by default leaves stereo sounds
    // out of it.
    alSourcei(voice, AL_SOURCE_RELATIVE, !is3D);
    alSourcei(voice, AL_SOURCE_SPATIALIZE_SOFT, is3D);
    alSourcef(voice, AL_REFERENCE_DISTANCE, std::max(minDistance, 0.01f));
    alSourcefv(voice, AL_POSITION, LibraryVector(is3D ? object().position() : Vec3()).values);
}

void AudioSource::dropVoice()
{
    // From here on the voice belongs to Audio; the fade starts from the gain it has now.
    if (voice)
        the<Audio>().fadeOut(voice, sound, gain(), fadeSeconds());
    voice = 0;
}

// ---------------------------------------------------------------------------------------------------------- listener

void AudioListener::describe(Description& d)
{
    Component::describe(d);
}

void AudioListener::onEnabled()
{
    the<Audio>().listeners.push_back(this);
}

void AudioListener::onDisabled()
{
    std::erase(the<Audio>().listeners, Ref<AudioListener>(this));
}

void registerAudioTypes(Types& types)
{
    types.add<AudioSource, AudioListener>();
}

} // namespace engine
