/*
 * An audio manager for tests that counts one-shot sounds, ignores channels and audio, and throws
 * when asked for a source, since it has none to return a reference to.
 */
#pragma once

#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/core/describe.h"

#include <stdexcept>

namespace nightlatch {

/// Silent, and counts what it was to play.
struct TestAudio : engine::Owner, IAudioManager
{
    int played = 0;
    void PlayOneShot(AudioChannel, const ModelPtr<AudioModel>&) override { ++played; }
    void PlayOneShot(AudioChannel, const ModelPtr<AudioModel>&, Vec3) override { ++played; }
    AudioSource& CreateSource(Object&, AudioChannel, bool) override { throw std::logic_error("unused"); }
    void SetChannel(AudioSource&, AudioChannel) override {}
    void SetAudio(AudioSource&, const ModelPtr<AudioModel>&) override {}
    // The function is dropped without being called, so code under test must not wait for it.
    void SetAudio(AudioSource&, const ModelPtr<AudioModel>&, const Owner&, std::function<void()>) override {}
    void SetAudioBlend(AudioSource&, const AudioModel&, const AudioModel&, float, const Owner&,
                       std::function<void()>) override
    {
    }
    void describe(engine::Description&) {}
};

} // namespace nightlatch
