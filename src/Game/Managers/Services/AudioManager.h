/*
 * Declares the audio manager, which serves both those who just want a sound played and those who
 * keep a source of their own. One-shots borrow sources from the pools, while CreateSource puts a
 * new one on the caller's object, outside the pools. The settings come from the current player,
 * who is watched through subscriptions that are renewed with him.
 */
#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/Services/IAudioManager.h"
#include "engine/core/inject.h"

#include <map>
#include <vector>

namespace nightlatch {

class AudioClipRef;
class AudioConfiguration;
class ISavegameManager;
class Player;
class WorldConfiguration;
struct CounterCompleteSignal;
struct NoiseOneShotSignal;
struct ShopOfferBought;
struct ShowUINotification;

/// Lasts as long as the program, and so do its sources: a sound goes on while the scene changes.
class AudioManager final : public Owner, public IAudioManager, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override;

    void PlayOneShot(AudioChannel channel, const ModelPtr<AudioModel>& model) override;
    void PlayOneShot(AudioChannel channel, const ModelPtr<AudioModel>& model, Vec3 position) override;

    AudioSource& CreateSource(Object& object, AudioChannel channel, bool is3D) override;
    void SetChannel(AudioSource& source, AudioChannel channel) override;
    void SetAudio(AudioSource& source, const ModelPtr<AudioModel>& model) override;
    // The callback may run before the call returns or only after loading. It also runs when there
    // is no clip, so it must look at the source's clip before relying on it.
    void SetAudio(AudioSource& source, const ModelPtr<AudioModel>& model, const Owner& owner,
                  std::function<void()> onReady) override;
    // Throws std::invalid_argument if the two models have different clips.
    void SetAudioBlend(AudioSource& source, const AudioModel& a, const AudioModel& b, float blend, const Owner& owner,
                       std::function<void()> onReady) override;

    void describe(Description& d);

private:
    void OnNoiseOneShotSignal(const NoiseOneShotSignal& signal);
    void OnCounterCompleteSignal(const CounterCompleteSignal& signal);
    void OnShowUINotification(const ShowUINotification& signal);
    void OnShopOfferBought(const ShopOfferBought& signal);

    /// Of the player, who is another one after each load.
    void ObserveSettings();
    // Reads _player without a check, so ObserveSettings must have set it.
    void ApplySettings();

    // Null before Initialize and after Dispose. Whatever is taken must come back through
    // ReturnSource, or the pool loses it.
    AudioSource* TakeSource(AudioChannel channel);
    void ReturnSource(AudioChannel channel, AudioSource& source);
    void Play(AudioChannel channel, AudioSource& source, const ModelPtr<AudioModel>& model);
    void SetClip(AudioSource& source, const AudioClipRef& clip, float volume, float pitch, const Owner& owner,
                 std::function<void()> onReady);

    Inject<AudioConfiguration> _configuration;
    Inject<WorldConfiguration> _worldConfiguration;
    Inject<ISavegameManager> _savegameManager;

    Ref<Object> _audioContainer;
    // A source that is playing is in none of the lists.
    std::map<AudioChannel, std::vector<Ref<AudioSource>>> _audioPools; // those that are free
    // The model's address serves only as a key and is not followed.
    std::map<const AudioModel*, double> _lastPlayed;                   // 2D, in real time
    ModelPtr<Player> _player;
    Subscriptions _disposables{*this};
};

} // namespace nightlatch
