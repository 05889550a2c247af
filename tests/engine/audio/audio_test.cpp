/*
 * Listens to what the engine would play, by recording it instead of sending it to a device, and
 * measures loudness, jumps between samples and single pitches. The tests of the fixture place
 * sources in a scene and advance game time and recording together, a tenth of a second or less at
 * a time. The others mostly synthesize sounds from recipes and examine the samples directly.
 * Thresholds allow for short fades, which is why some tests listen once without checking the
 * result.
 */
#include "engine/audio/audio_source.h"
#include "engine/core/content.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/files.h"
#include "engine/scene/object.h"
#include "engine/scene/scenes.h"

#include <cmath>
#include <complex>
#include <gmock/gmock.h>
#include <sndfile.h>

using namespace engine;

namespace {

struct AudioTest : testing::Test
{
    Runtime runtime;
    Audio& audio = the<Audio>();

    AudioTest() { audio.openForRecording(); }
    // Ends the scenes while the runtime, a member, still exists.
    ~AudioTest() override { the<Scenes>().end(); }

    AudioSource& place(Asset<AudioClip> clip, bool is3D, Vec3 position = {})
    {
        auto& source = Object::create("Source").add<AudioSource>();
        source.object().setPosition(position);
        source.is3D = is3D;
        source.setClip(std::move(clip));
        return source;
    }
    /// How loud both ears hear the next tenth of a second.
    Vec2 hear()
    {
        // The frame and the recording advance by the same time, so delays and fades measured in
        // game time fit what is heard.
        the<Frame>().advance(0.1f);
        const Samples heard = audio.record(0.1f);
        double sums[2] = {};
        // The samples of the two ears alternate, left first. Each result is the root of the mean
        // square, so a constant full level of 32767 gives 1.
        for (std::size_t i = 0; i < heard.values.size(); ++i)
            sums[i % 2] += std::pow(heard.values[i] / 32767., 2);
        return {float(std::sqrt(sums[0] / double(heard.count()))), float(std::sqrt(sums[1] / double(heard.count())))};
    }
};

Asset<AudioClip> tone(float seconds)
{
    SoundRecipe recipe;
    recipe.seconds = seconds;
    recipe.layers.resize(1);
    // Full level from start to end, so that changes in loudness come from the source and not from
    // the clip.
    recipe.layers[0].level = {{0, 1}, {seconds, 1}};
    return std::make_shared<const AudioClip>(synthesize(recipe));
}

TEST_F(AudioTest, AStepOnTheLeftIsLouderOnTheLeft)
{
    auto& ears = Object::create("Camera");
    ears.add<AudioListener>();
    AudioSource& steps = place(loadAssetNow<AudioClip>("sounds/run_wood"), true, {-3, 0, 0});
    steps.isLoop = true;
    steps.play();
    const Vec2 left = hear();
    EXPECT_GT(left.x, left.y * 2);
    ears.setRotation(Quat::euler({0, 180, 0}));
    steps.play();
    const Vec2 turned = hear();
    EXPECT_GT(turned.y, turned.x * 2) << "the player has turned around";

    ears.setRotation({});
    // From 9 to the source at -3 is a distance of 12, against 3 before, so a quarter of the
    // loudness is left.
    ears.setPosition({9, 0, 0});
    steps.play();
    EXPECT_NEAR(hear().x / left.x, 0.25, 0.05) << "four times as far away";
    steps.is3D = false;
    steps.play();
    const Vec2 flat = hear();
    EXPECT_NEAR(flat.x, flat.y, 1e-3);
}

TEST_F(AudioTest, ASourcePlaysWaitsPausesAndEnds)
{
    // The first tenth lies within the delay of 0.15 seconds and is silent; the second contains the
    // first 0.05 seconds of the tone. A waiting source already counts as playing.
    AudioSource& source = place(tone(0.35f), false);
    source.play(0.15f);
    EXPECT_TRUE(source.isPlaying());
    EXPECT_LT(hear().x, 1e-3f) << "it waits";
    EXPECT_GT(hear().x, 0.1f);
    source.pause();
    hear(); // fades out
    EXPECT_LT(hear().x, 1e-3f);
    EXPECT_FALSE(source.isPlaying());
    source.resume();
    EXPECT_GT(hear().x, 0.1f);
    // At most 0.3 seconds of the clip were left when it was resumed, so five tenths in all go past
    // its end.
    for (int i = 0; i < 4; ++i)
        hear();
    EXPECT_FALSE(source.isPlaying());

    source.isLoop = true;
    source.play();
    // One second is nearly three times the clip's length, so the loop has to start over without a
    // silent tenth.
    for (int i = 0; i < 10; ++i)
        EXPECT_GT(hear().x, 0.1f);
    source.setEnabled(false);
    EXPECT_FALSE(source.isPlaying());
    source.setEnabled(true);
    source.setClip(nullptr);
    source.play();
    EXPECT_FALSE(source.isPlaying());
}

TEST_F(AudioTest, NothingIsCutOffHard)
{
    const auto record = [&] {
        the<Frame>().advance(0.05f);
        return audio.record(0.05f).values;
    };
    // The plus turns each lambda into a plain function pointer, which gives the list a single
    // element type.
    for (const auto end : {+[](AudioSource& source) { source.stop(); }, +[](AudioSource& source) { source.pause(); },
                           +[](AudioSource& source) { source.object().destroy(); }}) {
        AudioSource& source = place(tone(2), false);
        source.play();
        // The first piece, with the onset, is thrown away. The second is kept, so that the moment
        // of ending lies inside the samples that are checked.
        record();
        std::vector<std::int16_t> heard = record();
        // The source may be destroyed by this call and is not touched afterwards.
        end(source);
        for (int i = 0; i < 3; ++i) {
            const auto more = record();
            heard.insert(heard.end(), more.begin(), more.end());
        }
        int widest = 0;
        // Two back is the previous sample of the same ear. The limit of 2000 is about 6% of full
        // scale.
        for (std::size_t i = 2; i < heard.size(); ++i)
            widest = std::max(widest, std::abs(heard[i] - heard[i - 2]));
        EXPECT_LT(widest, 2000) << "a click";
        EXPECT_EQ(heard.back(), 0);
    }
}

TEST_F(AudioTest, MusicComesAndGoesSlowly)
{
    AudioSource& tune = place(tone(9), false);
    tune.group = AudioGroup::Music;
    tune.play();
    const float first = hear().x;
    // Loudness is compared after 1.6 seconds, when the music has had time to fade in.
    for (int i = 0; i < 15; ++i)
        hear();
    const float loud = hear().x;
    EXPECT_LT(first, loud * 0.2f);
    tune.object().destroy();
    // The next measurement covers 0.7 to 0.8 seconds after the end. Half the loudness there fits
    // an even fade of about 1.5 seconds, which is over when the last one is taken at 1.6. The tone
    // lasts 9 seconds, so its own end plays no part.
    for (int i = 0; i < 7; ++i)
        hear();
    EXPECT_NEAR(hear().x / loud, 0.5, 0.1);
    for (int i = 0; i < 8; ++i)
        hear();
    EXPECT_LT(hear().x, 1e-3f);
}

TEST_F(AudioTest, OnlyMusicGoesOnWhileTheWorldStandsStill)
{
    for (const bool isMusic : {false, true}) {
        AudioSource& source = place(tone(1), false);
        source.group = isMusic ? AudioGroup::Music : AudioGroup::SFX;
        source.isLoop = true;
        the<Frame>().timeScale = 1;
        source.play();
        // Two seconds, so that the slow start of music is over before the loudness is taken as the
        // reference.
        for (int i = 0; i < 20; ++i)
            hear();
        const float loud = hear().x;
        the<Frame>().timeScale = 0;
        // Leaves time for the fade before the next measurement; the same wait follows when time
        // goes on again.
        for (int i = 0; i < 6; ++i)
            hear();
        EXPECT_NEAR(hear().x, isMusic ? loud : 0, 1e-2f);
        the<Frame>().timeScale = 1;
        for (int i = 0; i < 6; ++i)
            hear();
        EXPECT_NEAR(hear().x, loud, 1e-2f);
        source.stop();
        // Lets music fade out completely, so that it is not heard in a later measurement.
        for (int i = 0; i < 20; ++i)
            hear();
    }
}

/// Silent, and then not.
Asset<AudioClip> lateTone(float seconds)
{
    SoundRecipe recipe;
    recipe.seconds = seconds;
    recipe.layers.resize(1);
    recipe.layers[0].level = {{0, 1}, {seconds / 2, 1}};
    // The tone starts halfway through, so whether it is heard tells on which side of the middle a
    // source is.
    recipe.layers[0].at = {seconds / 2};
    return std::make_shared<const AudioClip>(synthesize(recipe));
}

TEST_F(AudioTest, ALoopKeepsItsPlaceWhenItSoundsDifferent)
{
    AudioSource& steps = place(lateTone(1), false);
    steps.isLoop = true;
    steps.play();
    for (int i = 0; i < 6; ++i)
        hear();
    // After 0.6 seconds the source is at 60% of the first clip. The same share of the new one is
    // 2.4 seconds, where it sounds; 0.6 seconds into it would be silent. So the place is kept as a
    // part of the whole.
    steps.setClip(lateTone(4));
    EXPECT_GT(hear().x, 0.1f);
    steps.playFrom(0.1f);
    hear();
    EXPECT_LT(hear().x, 1e-3f);
}

TEST_F(AudioTest, GroupsHaveVolumesInDecibels)
{
    AudioSource& source = place(tone(2), false);
    source.group = AudioGroup::UI;
    source.play();
    const float loud = hear().x;
    // Turning down another group must not change this one.
    audio.setParameter("SFXVolume", -80);
    // -20 decibels are a factor of 10^(-20/20), or 0.1. One piece is skipped before measuring, so
    // that the change can settle.
    audio.setParameter("UIVolume", -20);
    hear();
    EXPECT_NEAR(hear().x / loud, 0.1, 0.01);
    EXPECT_THROW(audio.setParameter("Volume", 0), std::invalid_argument);
}

TEST(Sound, GoesOnWithoutADevice)
{
    // Recording is not opened here, so only the frame's time can bring the sound to its end, which
    // for this clip comes before 0.15 seconds.
    Runtime runtime;
    auto& source = Object::create("Source").add<AudioSource>();
    source.setClip(loadAssetNow<AudioClip>("sounds/tap"));
    source.play();
    the<Frame>().advance(0.05f);
    EXPECT_TRUE(source.isPlaying());
    the<Frame>().advance(0.1f);
    EXPECT_FALSE(source.isPlaying());
    the<Scenes>().end();
}

TEST(Sound, EveryOneInTheGameCanBeMade)
{
    Runtime runtime;
    const std::string folder = the<Folders>().shipped + "/sounds";
    for (const std::string& file : filesIn(folder)) {
        SoundRecipe recipe;
        readFields(&recipe, readJson(folder + '/' + file), file, "sound");
        const Samples sound = synthesize(recipe);
        const auto [low, high] = std::minmax_element(sound.values.begin(), sound.values.end());
        // Negating a 16-bit sample gives an int, so the lowest value, -32768, does not overflow.
        EXPECT_NEAR(float(std::max(-*low, int(*high))) / 32767, recipe.peak, 1e-3) << file;
        // A loop is exempt, as its last sample leads on to its first.
        const float end = std::abs(recipe.isLoop ? 0.f : float(sound.values.back()) / 32767);
        EXPECT_LT(end, 0.01f) << file << " ends with a click";
    }
}

/// How much of a sound lies around a pitch.
double strengthAt(const Samples& sound, double pitch)
{
    std::complex<double> sum;
    // Multiplies the sound with a turning unit vector: parts at this pitch add up, while others
    // largely cancel. The sum is not divided by the length, so only results from sounds of equal
    // length, or ratios within one sound, can be compared. One value per step is read, which fits
    // a single channel.
    for (std::size_t i = 0; i < sound.count(); ++i)
        sum += double(sound.values[i]) * std::polar(1., 2 * pi * pitch * double(i) / sound.rate);
    return std::abs(sum);
}

TEST(Sound, PluckedStringsAreInTune)
{
    SoundRecipe recipe;
    recipe.layers.resize(1);
    recipe.layers[0].wave = Wave::String;
    recipe.layers[0].notes = "E5";
    recipe.layers[0].level = {{0, 1}, {1, 1}};
    const Samples sound = synthesize(recipe);
    // 659.26 Hz is E5. The neighbours 0.3% above and below, about 5 cents away, have to be clearly
    // weaker.
    EXPECT_GT(strengthAt(sound, 659.26), 1.5 * strengthAt(sound, 659.26 * 1.003));
    EXPECT_GT(strengthAt(sound, 659.26), 1.5 * strengthAt(sound, 659.26 / 1.003));
}

TEST(Sound, WhatIsSteadyGoesOnOverTheSeamOfALoop)
{
    for (const Wave wave : {Wave::Sine, Wave::Noise}) {
        SoundRecipe recipe;
        recipe.seconds = 0.5f;
        recipe.isLoop = true;
        recipe.layers.resize(1);
        SoundLayer& layer = recipe.layers[0];
        layer.wave = wave;
        // 301 turns a second make 150.5 in half a second, so left alone the end would meet the
        // start in the opposite phase.
        layer.pitch = {{0, 301}}; // half a turn too many
        layer.level = {{0, 1}};
        layer.filter = SoundFilter::Low;
        layer.cutoff = {{0, 300}};
        layer.isSteady = true;
        const std::vector<std::int16_t> sound = synthesize(recipe).values;
        int widest = 0;
        for (std::size_t i = 1; i < sound.size(); ++i)
            widest = std::max(widest, std::abs(sound[i] - sound[i - 1]));
        // The step from the last sample to the first may be no larger than the widest one inside.
        // Silence would pass this too, so the next line rules it out.
        EXPECT_LE(std::abs(sound.front() - sound.back()), widest) << int(wave);
        EXPECT_GT(widest, 0);
    }
}

TEST(Sound, AMouthSaysVowels)
{
    SoundRecipe recipe;
    recipe.layers.resize(1);
    SoundLayer& layer = recipe.layers[0];
    layer.wave = Wave::Saw;
    // A saw at 100 Hz has overtones at all multiples of 100, so both 700 and 2200 are there for
    // the vowel to shape.
    layer.pitch = {{0, 100}};
    layer.level = {{0, 1}, {1, 1}};
    const auto brightness = [&](const char* word) {
        layer.words = word;
        const Samples sound = synthesize(recipe);
        // As a ratio within one sound, this does not depend on how loud the vowel is.
        return strengthAt(sound, 2200) / strengthAt(sound, 700);
    };
    EXPECT_GT(brightness("i"), 5 * brightness("a"));
    layer.words = "hello";
    EXPECT_THROW(synthesize(recipe), std::invalid_argument);
}

TEST(Sound, AWallLeavesTheLowPart)
{
    SoundRecipe recipe;
    recipe.layers.resize(2);
    recipe.layers[0].pitch = {{0, 200}};
    recipe.layers[1].pitch = {{0, 3000}};
    const Samples open = synthesize(recipe);
    // Lies between the two pitches. The high one has to drop to under a hundredth relative to the
    // low one, so making everything quieter would not do.
    recipe.wall = 600;
    const Samples behind = synthesize(recipe);
    EXPECT_LT(strengthAt(behind, 3000) / strengthAt(behind, 200),
              0.01 * strengthAt(open, 3000) / strengthAt(open, 200));
}

TEST(Sound, RecordedFilesAreRead)
{
    Samples original;
    for (int i = 0; i < 8820; ++i)
        original.values.push_back(std::int16_t(20000 * std::sin(float(i) * 0.05f)));
    for (const int format : {SF_FORMAT_WAV | SF_FORMAT_PCM_16, SF_FORMAT_OGG | SF_FORMAT_VORBIS}) {
        // The name has no ending, so the kind of file has to be told from its bytes.
        const std::string path = testing::TempDir() + "sound";
        SF_INFO info{0, original.rate, 1, format, 0, 0};
        SNDFILE* file = sf_open(path.c_str(), SFM_WRITE, &info);
        sf_write_short(file, original.values.data(), sf_count_t(original.values.size()));
        sf_close(file);

        std::vector<std::uint8_t> bytes = readFileNow(path);
        const Samples read = decodeSound(bytes, path);
        EXPECT_EQ(read.count(), original.count());
        // Vorbis does not keep samples exactly, hence the tolerance, which is 7.5% of the
        // amplitude of 20000.
        EXPECT_NEAR(read.values[5000], original.values[5000], 1500);
        // Twenty bytes end within the header of either format, and such a file has to throw rather
        // than give an empty sound.
        bytes.resize(20);
        EXPECT_THROW(decodeSound(bytes, path), std::runtime_error);
    }
}

} // namespace
