/*
 * Plays sounds through a pool of sources for each channel, and keeps the channels' volumes in step
 * with the player's settings. Initialize has to come first, since without the container and the
 * pools TakeSource gives nothing and a one-shot is dropped. A one-shot takes a source, has its
 * clip loaded by SetClip, plays, and gives the source back when its time is over. The signal
 * handlers only choose a sound and pass it on to PlayOneShot.
 */
#include "Game/Managers/Services/AudioManager.h"

#include "Architecture/States/Binding.h"
#include "Configurations/AudioConfiguration.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/LiveOps/CounterSignals.h"
#include "Data/LiveOps/Generic.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/ShopOffer.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Signals/ShopSignals.h"
#include "Data/World/AudioModel.h"
#include "Data/World/Noise.h"
#include "Database/DB.h"
#include "XGUI/Signals/UISignals.h"
#include "engine/audio/audio_source.h"
#include "engine/core/enums.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace nightlatch {

namespace {

constexpr AudioChannel Channels[] = {AudioChannel::Music, AudioChannel::SFX, AudioChannel::UI};

} // namespace

void AudioManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot));
    d.on<&AudioManager::OnNoiseOneShotSignal>();
    d.on<&AudioManager::OnCounterCompleteSignal>();
    d.on<&AudioManager::OnShowUINotification>();
    d.on<&AudioManager::OnShopOfferBought>();
    using Sound = const ModelPtr<AudioModel>&;
    d.operation<method<void(AudioChannel, Sound)>(&AudioManager::PlayOneShot),
                method<void(AudioChannel, Sound, Vec3)>(&AudioManager::PlayOneShot), &AudioManager::CreateSource,
                &AudioManager::SetChannel, method<void(AudioSource&, Sound)>(&AudioManager::SetAudio)>();
}

Task<> AudioManager::Initialize()
{
    _audioContainer = &Object::create("#AudioContainer");
    _audioContainer->surviveSceneLoads();
    // Indexing makes an empty pool for each channel. TakeSource looks pools up without making
    // them, so a channel left out of Channels would stay silent.
    for (const AudioChannel channel : Channels)
        _audioPools[channel];
    ObserveSettings();
    DB::OnDatabaseLoaded().connect(*this, [this] { ObserveSettings(); });
    return doneTask();
}

void AudioManager::Dispose()
{
    // The subscriptions go before the player, or a late change of a setting would reach
    // ApplySettings with no player to read. The pools only refer to sources that live under the
    // container, which is destroyed last.
    _disposables.clear();
    _player = nullptr;
    _audioPools.clear();
    if (_audioContainer)
        _audioContainer->destroy();
}

// ----------------------------------------------------------------------------------------------------- settings

void AudioManager::ObserveSettings()
{
    // Drops what was tied to the player before, so that a second call neither listens to him nor
    // applies each change twice.
    _disposables.clear();
    _player = _savegameManager->Player();
    _player->musicVolume.onAnyChange(_disposables, [this] { ApplySettings(); });
    _player->sfxMuted.onAnyChange(_disposables, [this] { ApplySettings(); });
    ApplySettings();
}

void AudioManager::ApplySettings()
{
    // Muting is all or nothing and covers the interface sounds too. Music has a volume of its own
    // and isn't affected.
    const float effects = _player->sfxMuted.get() ? 0 : 1;
    _configuration->GetChannel(AudioChannel::Music).SetVolume(_player->musicVolume.get());
    _configuration->GetChannel(AudioChannel::SFX).SetVolume(effects);
    _configuration->GetChannel(AudioChannel::UI).SetVolume(effects);
}

// ------------------------------------------------------------------------------------------------------ sources

AudioSource& AudioManager::CreateSource(Object& object, AudioChannel channel, bool is3D)
{
    auto& source = object.add<AudioSource>();
    source.is3D = is3D;
    SetChannel(source, channel);
    return source;
}

void AudioManager::SetChannel(AudioSource& source, AudioChannel channel)
{
    source.group = _configuration->GetChannel(channel).mixerGroup;
}

void AudioManager::SetAudio(AudioSource& source, const ModelPtr<AudioModel>& model)
{
    // Here the manager itself is the owner, and nobody waits for the clip.
    SetAudio(source, model, *this, [] {});
}

void AudioManager::SetAudio(AudioSource& source, const ModelPtr<AudioModel>& model, const Owner& owner,
                            std::function<void()> onReady)
{
    // Without a model the clip is cleared but the source keeps its volume and pitch. The callback
    // still runs.
    if (model)
        SetClip(source, model->clip, model->volume.get(), model->pitch.get(), owner, std::move(onReady));
    else
        SetClip(source, {}, source.volume, source.pitch, owner, std::move(onReady));
}

void AudioManager::SetAudioBlend(AudioSource& source, const AudioModel& a, const AudioModel& b, float blend,
                                 const Owner& owner, std::function<void()> onReady)
{
    if (!(a.clip == b.clip))
        throw std::invalid_argument("Audio models must share same clip");
    // A blend outside 0 to 1 counts as the nearer end. With volumes 0.4 and 0.8, a blend of 0.25
    // gives 0.5, and pitch is mixed the same way.
    const float share = clamp(blend, 0.f, 1.f);
    SetClip(source, a.clip, lerp(a.volume.get(), b.volume.get(), share), lerp(a.pitch.get(), b.pitch.get(), share),
            owner, std::move(onReady));
}

void AudioManager::SetClip(AudioSource& source, const AudioClipRef& clip, float volume, float pitch, const Owner& owner,
                           std::function<void()> onReady)
{
    // With nothing to load, the callback runs before this method returns, so callers must be ready
    // for it at once.
    if (!clip.isSet()) {
        source.setClip(nullptr);
        onReady();
        return;
    }
    // Volume and pitch are copied now, so later changes to the model don't reach a clip still
    // loading. The owner's life guards only the callback: the clip is set even if the owner is
    // gone. A failed load comes through here too, with no clip, so the callback can still tidy up.
    const auto set = [=, &source, life = owner.life(),
                      onReady = std::move(onReady)](const std::shared_ptr<const AudioClip>& loaded) {
        source.setClip(loaded);
        source.volume = volume;
        source.pitch = pitch;
        if (life)
            onReady();
    };
    clip.Load(source, set, [set] { set(nullptr); });
}

// ----------------------------------------------------------------------------------------------- sounds played once

AudioSource* AudioManager::TakeSource(AudioChannel channel)
{
    const auto pool = _audioPools.find(channel);
    if (pool == _audioPools.end() || !_audioContainer)
        return nullptr;
    // An empty pool means that all its sources are busy, so another is made. The number of sources
    // thus grows to the most that were ever needed at once.
    if (pool->second.empty())
        return &CreateSource(Object::create(textOf(channel), _audioContainer.get()), channel, false);
    AudioSource& source = *pool->second.back();
    pool->second.pop_back();
    source.setEnabled(true);
    return &source;
}

void AudioManager::ReturnSource(AudioChannel channel, AudioSource& source)
{
    source.setEnabled(false);
    _audioPools[channel].push_back(&source);
}

void AudioManager::PlayOneShot(AudioChannel channel, const ModelPtr<AudioModel>& model)
{
    // Several missions may be done at once: the same sound twice in a frame would only be louder.
    const double now = the<Frame>().realTime();
    // The exchange stores this moment and gives back the one before, with -1 for a model not
    // played yet. Two calls at 12.5 see -1 and then 12.5, so the first plays and the second stops.
    if (!model || std::exchange(_lastPlayed.try_emplace(model.get(), -1).first->second, now) == now)
        return;
    if (AudioSource* const source = TakeSource(channel)) {
        source->is3D = false;
        Play(channel, *source, model);
    }
}

void AudioManager::PlayOneShot(AudioChannel channel, const ModelPtr<AudioModel>& model, Vec3 position)
{
    // There is no check for the same frame here, so one sound may start at several places
    // together.
    if (!model)
        return;
    if (AudioSource* const source = TakeSource(channel)) {
        // Flat and placed sounds share the pools, so each PlayOneShot must set this anew, whatever
        // the source did last.
        source->is3D = true;
        source->minDistance = model->oneShotDistance3D.get();
        source->object().setPosition(position);
        Play(channel, *source, model);
    }
}

void AudioManager::Play(AudioChannel channel, AudioSource& source, const ModelPtr<AudioModel>& model)
{
    // The source is its own owner, so the callback is skipped if it is destroyed during loading.
    // Holding the model keeps it alive until its delay has been read.
    SetAudio(source, model, source, [this, channel, &source, model] {
        // No clip means nothing will ever end, so the source goes back now instead of being lost
        // to the pool.
        if (!source.clip())
            return ReturnSource(channel, source);
        const float delay = std::max(model->oneShotDelay.get(), 0.f);
        source.play(delay);
        // A lower pitch takes longer.
        const float length = source.clip()->seconds() / std::max(source.pitch, 0.1f);
        // A clip of 2 seconds at pitch 0.5 lasts 4, and with a delay of 1 the source comes back
        // after 5. The floor of 0.1 for the pitch keeps the division from zero and the wait within
        // ten times the clip.
        the<Frame>().after(
            delay + length, source, [this, channel, &source] { ReturnSource(channel, source); }, Pace::Real);
    });
}

// ------------------------------------------------------------------------------------------------------- signals

void AudioManager::OnNoiseOneShotSignal(const NoiseOneShotSignal& signal)
{
    PlayOneShot(AudioChannel::SFX, signal.noise->GetSFX(), signal.position);
}

void AudioManager::OnCounterCompleteSignal(const CounterCompleteSignal& signal)
{
    // Other kinds of counters finish without a sound from here.
    if (signal.Model.as<Generic>())
        PlayOneShot(AudioChannel::SFX, _worldConfiguration->GenericCompletedSFX.Model());
}

void AudioManager::OnShowUINotification(const ShowUINotification& signal)
{
    if (signal.Identifier.starts_with("HUD/Phone"))
        PlayOneShot(AudioChannel::SFX, _worldConfiguration->PhoneNotificationSFX.Model());
}

void AudioManager::OnShopOfferBought(const ShopOfferBought& signal)
{
    // Each link may be missing: the signal's offer, its base offer or the category. Then no sound
    // is played.
    const ModelPtr<ShopOffer> offer = signal.Offer ? signal.Offer->BaseOffer() : nullptr;
    if (const ModelPtr<ShopOfferCategory> category = offer ? offer->Category() : nullptr)
        PlayOneShot(AudioChannel::SFX, category->PurchaseSFX.Model());
}

} // namespace nightlatch
