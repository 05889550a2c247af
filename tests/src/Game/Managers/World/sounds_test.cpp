/*
 * Checks the two ways the town makes itself heard: real sounds played by the AudioManager and
 * noises that people react to, sent out by the NoiseManager. The first part counts enabled audio
 * sources and reads the mixer's parameters. The second fires interaction and minigame signals and
 * collects the NoiseOneShotSignals that come of them.
 */
#include "TownTest.h"

#include "Configurations/NoiseConfiguration.h"
#include "Data/Factories/NoiseFactory.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/MinigameSignals.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/AudioModel.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Database/DB.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Managers/World/NoiseManager.h"
#include "engine/assets/assets.h"
#include "engine/audio/audio.h"
#include "engine/audio/audio_source.h"

using namespace nightlatch;

namespace {

struct Sounds : Town
{
    AudioManager* audio;

    Sounds()
    {
        // Opened before the audio manager starts, which then finds its output ready.
        the<Audio>().openForRecording();
        audio = &startAudio();
    }
    // Sources stay in the scene when they are done and are only disabled, so counting them all
    // would tell nothing about what is playing.
    std::size_t countOfPlaying() const
    {
        std::size_t count = 0;
        for (const AudioSource* source : the<Scenes>().all<AudioSource>())
            count += source->isEnabled();
        return count;
    }
};

TEST_F(Sounds, APlayedSoundGivesItsSourceBackEvenWhileTheWorldStandsStill)
{
    const auto model = make<AudioModel>("Creak");
    model->clip = AudioClipRef("sounds/door_open");
    model->oneShotDelay.set(0.5f);
    // With the world stopped, the delay and the sound must still run out, or the source would
    // never be given back.
    the<Frame>().timeScale = 0;
    const float length = loadAssetNow<AudioClip>("sounds/door_open")->seconds();

    audio->PlayOneShot(AudioChannel::SFX, model, {1, 2, 3});
    EXPECT_EQ(countOfPlaying(), 1u);
    // The sound takes its length plus the delay of 0.5. At length + 0.3 it still holds its source,
    // and at length + 0.7 the source is free.
    wait(length + 0.3f);
    EXPECT_EQ(countOfPlaying(), 1u);
    wait(0.4f);
    EXPECT_EQ(countOfPlaying(), 0u);

    audio->PlayOneShot(AudioChannel::SFX, model);
    const auto sources = the<Scenes>().all<AudioSource>();
    ASSERT_EQ(sources.size(), 1u); // the same one
    // No position was given this time. The source had one the first time and must not keep that
    // setting when it is used again.
    EXPECT_FALSE(sources[0]->is3D);
}

TEST_F(Sounds, MutingLeavesTheMusicAndSoItIsAfterALoad)
{
    // Acts out a load: a new player object takes over the old id, and then the event is raised.
    // Muting the new one only works if the manager has let go of the old object and listens to
    // this one.
    const std::string id = save.player->Id();
    save.player = Model::Create<Player>();
    save.player->SetId(id);
    DB::OnDatabaseLoaded().raise();
    save.player->sfxMuted.set(true);
    EXPECT_EQ(the<Audio>().parameter("SFXVolume"), -80);
    EXPECT_EQ(the<Audio>().parameter("UIVolume"), -80);
    // Sound effects and interface go down together, while the music keeps its level.
    EXPECT_EQ(the<Audio>().parameter("MusicVolume"), -6);
}

// ------------------------------------------------------------------------------------------------------- noises

struct FakeOpening : Component, IOpenableController, IEnterableController
{
    Object& object() const override { return Component::object(); }
    const ReadOnlyProperty<ModelPtr<Openable>>& PropertyModel() const override { return model; }
    void Rebind(Openable&, bool) override {}
    bool IsOpen() const override { return false; }
    void OpenDoors(bool) override {}
    void CloseDoors(bool) override {}
    // Leads from the entry to the door that has to be open for it. Together with inside, this is
    // how a noise at the door finds the room behind it.
    IOpenableController* OpenableDependency() const override { return dependency; }
    Object* InsideSpawnpoint() const override { return inside; }
    Object* OutsideSpawnpoint() const override { return nullptr; }
    void describe(Description& d) { Component::describe(d); }

    Property<ModelPtr<Openable>> model;
    IOpenableController* dependency = nullptr;
    Object* inside = nullptr;
};

// A town with one noise template and one door. The template is set as the noise of the lock pick
// minigame, but the door itself makes no noise until a test gives it one.
struct Noises : Town
{
    NoiseManager* noises;
    ModelPtr<NoiseTemplate> creak = make<NoiseTemplate>("Creak");
    ModelPtr<Openable> door = make<Openable>("Door");
    // Filled by the bus as signals are fired, so it can be read at any point of a test.
    std::shared_ptr<std::vector<NoiseOneShotSignal>> heard = hear<NoiseOneShotSignal>();

    Noises()
    {
        creak->baseModel.SetModel(make<Noise>());
        creak->loudness.set(NoiseLoudness::Medium);
        creak->suspicious.set(NoiseSuspicious::Yes);
        offer<NoiseFactory>();
        offer<NoiseConfiguration>().OpenableMinigameNoise[Minigame::SimpleLockPick].SetModel(creak);
        noises = &start<NoiseManager>();
    }
};

TEST_F(Noises, WhoHearsTheFrontDoorLooksInside)
{
    door->openNoise.SetModel(creak);
    // Door and entry are two things at one spot that share a model. Only the entry knows the
    // inside, and its dependency points back at the door.
    FakeThing& frontDoor = makeThing(InteractionType::Openable, door, {5, 0, 0});
    FakeThing& entry = makeThing(InteractionType::Enterable, door, {5, 0, 0});
    auto& way = entry.object().add<FakeOpening>();
    way.dependency = &frontDoor.object().add<FakeOpening>();
    way.inside = &Object::create("Inside");
    way.inside->setPosition({5, 0, 3});

    const auto open = [&](OpenableInteractionType type) {
        bus.Fire(InteractionSignal({}, InteractionType::Openable, door, OpenableInteractionContext(type)));
    };
    open(OpenableInteractionType::Open);
    open(OpenableInteractionType::Close); // which is silent
    ASSERT_EQ(heard->size(), 1u);
    EXPECT_EQ(heard->at(0).position, (Vec3{5, 0, 0}));
    // Two places differ on purpose: the noise is heard at the door, at z = 0, but whoever comes to
    // look goes inside, to z = 3.
    EXPECT_EQ(heard->at(0).searchPosition, (Vec3{5, 0, 3}));
    EXPECT_EQ(heard->at(0).radius, 7);
    EXPECT_TRUE(heard->at(0).suspicious);
    // The noise lives only as long as its signal and leaves no model in the dynamic database.
    EXPECT_TRUE(DB::Dynamic().GetModels<Noise>().empty()); // nothing piles up
}

TEST_F(Noises, OnlyAnOpenedLockIsHeard)
{
    makeThing(InteractionType::Openable, door, {1, 0, 0});
    // Both outcomes are fired, but only one noise is heard. The door has no openNoise here, so it
    // comes from the minigame's entry in the configuration.
    for (const auto state : {OpenableMinigameState::Failed, OpenableMinigameState::Success})
        bus.Fire(OpenableMinigameSignal(Minigame::SimpleLockPick, state, door));
    EXPECT_EQ(heard->size(), 1u);
}

} // namespace
