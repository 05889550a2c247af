/*
 * Drives the player from the game's own template across a floor and checks how he moves, aims,
 * sounds and handles tools. The fixture offers the services he needs, loads floor and player as a
 * scene, injects the player's parts and subscribes them to the bus. Tests then write into the
 * input provider as if keys were held, or fire signals, and advance the frames by hand. Some
 * states are global and outlive a test, so the fixture resets them at its end.
 */
#include "tests/src/Game/Managers/World/FakeRules.h"
#include "tests/src/Game/Managers/World/TownTest.h"
#include "tests/src/Game/TestInventory.h"

#include "Architecture/Input/IInput.h"
#include "Configurations/CameraConfiguration.h"
#include "Configurations/NoiseConfiguration.h"
#include "Data/Factories/NoiseFactory.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Variables/Global.h"
#include "Data/World/AudioModel.h"
#include "Data/World/Noise.h"
#include "Game/Controllers/Audio/FootstepAudioController.h"
#include "Game/Controllers/Audio/Ground.h"
#include "Game/Controllers/Audio/RegisterTypes.h"
#include "Game/Controllers/Items/RegisterTypes.h"
#include "Game/Controllers/Player/ConstantNoiseEmitter.h"
#include "Game/Controllers/Player/ControllerInputProvider.h"
#include "Game/Controllers/Player/FirstPersonController.h"
#include "Game/Controllers/Player/FirstPersonHandsController.h"
#include "Game/Controllers/Player/FlashlightController.h"
#include "Game/Controllers/Player/PlayerInteractorController.h"
#include "Game/Controllers/Player/PlayerNoiseEmitter.h"
#include "Game/Controllers/Player/RegisterTypes.h"
#include "Game/Controllers/Scene/RegisterTypes.h"
#include "Game/Managers/Interactions/InteractionManager.h"
#include "Game/Managers/World/CarManager.h"
#include "Game/Managers/World/NoiseManager.h"
#include "engine/audio/audio_source.h"
#include "engine/core/workers.h"
#include "engine/physics/collider.h"
#include "engine/render/light.h"
#include "engine/stage/stage.h"

using namespace nightlatch;

namespace {

// Input without a device: no player and empty bindings. What a test writes into wishes is all he
// wants, and it must stay from frame to frame.
struct NoHands final : Owner, IInput
{
    InputPlayer* player() override { return nullptr; }
    ActionBinding GetActionBinding(int, bool) const override { return {}; }
    ActionBinding GetActionBinding(std::string_view, bool) const override { return {}; }
    void describe(Description&) {}
};

/// The player as he is shipped, on a wide floor.
struct Burglar : Town
{
    Burglar()
    {
        // The types have to be known before the scene is loaded, as it names its components by
        // type. The services come before it too, since the parts are injected right after loading.
        registerEngineTypes(types);
        RegisterItemControllers(types);
        RegisterSceneControllers(types);
        RegisterAudioControllers(types);
        RegisterPlayerControllers(types);
        types.add<FakeItems, FakeItem, FakeThing, NoHands, TestInventory>();
        startAudio();
        offer<NoHands>();
        offer<CameraConfiguration>();
        items = &offer<FakeItems>();
        aims = &start<InteractionManager>();

        the<Scenes>().loadNow("test", parseJson(R"([
            { "name": "Floor", "components": { "BoxCollider": { "center": [0, -0.5, 0], "size": [100, 1, 100] } } },
            { "name": "Player", "template": "characters/player", "position": [0, 0.02, 0] }])"));
        Object& player = *the<Scenes>().findPath("Player");
        body = player.find<FirstPersonController>();
        wishes = player.find<ControllerInputProvider>();
        // The body joins the scope first, so that the other parts can be given it in the loop
        // below.
        scope.add(body);
        for (Component* const part : player.allBelow<Component>()) {
            scope.inject(part);
            bus.SubscribeHandlers(*part, scope);
        }
        go(0.1f);
    }
    // Hiding, crouching and the light are set globally by some tests and would leak into the next
    // one.
    ~Burglar() override { Global().ResetToDefault(); }

    static void go(float seconds)
    {
        // Steps of 0.02 s. The remainder is compared with 0.001 and not with 0, because rounding
        // could leave a tiny rest and add a frame: 0.1 gives five frames.
        for (; seconds > 0.001f; seconds -= 0.02f)
            the<Frame>().advance(0.02f);
    }
    static Object& putWall(Vec3 position, Vec3 size)
    {
        Object& wall = Object::create("Wall");
        wall.setPosition(position);
        wall.add<BoxCollider>().setSize(size);
        return wall;
    }
    // The path and the component must exist, as neither result is checked before it is used.
    template <class T>
    T& part(const char* path = "Player")
    {
        return *the<Scenes>().findPath(path)->find<T>();
    }
    float eyes() { return the<Scenes>().findPath("Player/Head")->position().y; }

    FakeItems* items;
    InteractionManager* aims;
    FirstPersonController* body;
    ControllerInputProvider* wishes;
};

TEST_F(Burglar, HearsTheFloorUnderHisSteps)
{
    const auto sound = [](const char* clip, float pitch) {
        const auto model = Model::Create<AudioModel>();
        model->clip.guid = clip;
        model->pitch.set(pitch);
        return model;
    };
    // His own sounds differ from the carpet in clip and in pitch, so that the test can tell which
    // of the two each value was taken from.
    const auto own = sound("sounds/walk_wood", 0.85f), soft = sound("sounds/walk_carpet", 1);
    part<FootstepAudioController>().SetAudio(own, own, own);
    // The carpet covers z from 2 to 12 and rises 1 cm above the floor. At 2 m/s he has gone less
    // than 1 m at the first check and about 7 m at the second.
    putWall({0, 0, 7}, {4, 0.02f, 10}).add<Ground>().walk.SetModel(soft);

    // A clip is loaded by the workers. They are finished here, and the frames after that let the
    // loaded clip reach the source.
    const auto walk = [&](float seconds) {
        go(seconds);
        the<Workers>().finish(); // loads the sound
        go(0.1f);
    };
    wishes->move = {0, 1};
    walk(0.3f);
    EXPECT_EQ(part<AudioSource>().clip(), loadedAsset<AudioClip>("sounds/walk_wood"));
    walk(3);
    EXPECT_EQ(part<AudioSource>().clip(), loadedAsset<AudioClip>("sounds/walk_carpet"));
    EXPECT_EQ(part<AudioSource>().pitch, 0.85f) << "he is as heavy as before";
    wishes->move = {};
    walk(1);
    EXPECT_FALSE(part<AudioSource>().isPlaying());
}

TEST_F(Burglar, WalksAndStaysWhereHeIsPut)
{
    // The wish has a length of 1.41, yet he covers 1 m in half a second as with one key. The first
    // 1.5 s let him reach his full speed before it is measured.
    wishes->move = {1, 1}; // two keys
    go(1.5f);
    const Vec3 before = body->object().position();
    go(0.5f);
    EXPECT_NEAR(length(body->object().position() - before), 1, 0.05f) << "not faster than with one";

    body->WarpTo({5, 3, 5}, Quat::euler({0, 90, 0}));
    go(0.02f);
    // Compared exactly: in the frame after a warp neither the held keys nor gravity may move him,
    // though he hangs 3 m above the floor. He falls afterwards.
    EXPECT_EQ(body->object().position(), (Vec3{5, 3, 5}));
    wishes->move = {};
    go(2);
    EXPECT_NEAR(body->GetGroundPosition().y, 0, 0.05f);

    // Disabling is counted. Two pushes need two enables, so after the first one he still stands.
    // The warp has turned him by 90 degrees, which is why walking forward shows in x.
    body->PushDisable();
    body->PushDisable();
    body->PushEnable();
    wishes->move = {0, 1};
    go(0.5f);
    EXPECT_NEAR(body->object().position().x, 5, 0.05f);
    body->PushEnable();
    go(0.5f);
    EXPECT_GT(body->object().position().x, 5.3f);
}

TEST_F(Burglar, CrouchesAndStandsUpWhereThereIsRoom)
{
    const float standing = eyes();
    wishes->crouch = true;
    go(1);
    EXPECT_NEAR(eyes(), standing - 0.6f, 0.05f);
    EXPECT_NEAR(body->GetGroundPosition().y, 0, 0.05f);

    // The underside is at 1.45 m, too low for him to stand up. The wish to crouch ends here, but
    // he stays down until the table has gone and then rises without being asked again.
    Object& table = putWall({0, 1.5f, 0}, {2, 0.1f, 2});
    wishes->crouch = false;
    go(1);
    EXPECT_NEAR(eyes(), standing - 0.6f, 0.05f);
    table.destroy();
    go(1);
    EXPECT_NEAR(eyes(), standing, 0.05f);

    // The block begins at z = 1 - 0.3 = 0.7 and is 0.4 m high. Crouching changes his shape while
    // he pushes against it, and the frames of 0.1 s are five times as long as usual; neither may
    // lift him over it.
    putWall({0, 0.2f, 1}, {2, 0.4f, 0.6f}); // too high to step on it, also meanwhile
    wishes->move = {0, 1};
    go(0.5f);
    wishes->crouch = true;
    for (int i = 0; i < 20; ++i)
        the<Frame>().advance(0.1f);
    EXPECT_LT(body->object().position().z, 0.7f);
}

TEST_F(Burglar, GetsIntoACarWhileHeCrouchesAndOutAgain)
{
    const float standing = eyes();
    wishes->crouch = true;
    // The object is switched off in the middle of the movement, so its height is neither that of
    // standing nor of crouching.
    go(0.1f); // on his way down
    body->object().setActive(false);
    go(1);
    body->object().setActive(true);
    body->WarpTo({3, 0, 0});
    // Checked before a frame has passed: the ground position must be right at once, whatever
    // height he had when he was switched off.
    EXPECT_NEAR(body->GetGroundPosition().y, 0, 0.01f);
    wishes->crouch = false;
    go(1);
    EXPECT_NEAR(eyes(), standing, 0.05f);
}

TEST_F(Burglar, AimsAtWhatIsBeforeHimUnlessSomebodyForbidsIt)
{
    putWall({0, 1.6f, 1.5f}, {1, 1, 0.1f}).add<FakeThing>();
    auto& interactor = part<PlayerInteractorController>();
    const auto isAiming = [&] {
        go(0.3f);
        return !aims->Interactables().isEmpty();
    };
    EXPECT_TRUE(isAiming());
    // The front of the wall is at 1.5 - 0.05 = 1.45.
    EXPECT_NEAR(interactor.DistanceToObject().get(), 1.45f, 0.01f);
    // A ban belongs to the name it was given with. Neither Hold nor an Enabled without a name
    // lifts the one from the tutorial; only Enabled with the same name does.
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled, "Tutorial"));
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Hold));
    EXPECT_FALSE(isAiming());
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    EXPECT_FALSE(isAiming());
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled, "Tutorial"));
    EXPECT_TRUE(isAiming());
    // Hold freezes the aim: he turns his back to the wall and the thing is still his target.
    bus.Fire(PlayerInteractorStateChange(PlayerInteractorState::Hold));
    body->WarpTo({0, 0.02f, 0}, Quat::euler({0, 180, 0}));
    EXPECT_TRUE(isAiming());
}

TEST_F(Burglar, CanUseWhatComesAliveWhileHeLooksAtIt)
{
    auto& thing = putWall({0, 1.6f, 1.5f}, {1, 1, 0.1f}).add<FakeThing>();
    thing.info.state = InteractionState::Enabled;
    // He doesn't move and the thing doesn't either, so the change can't come from a new target.
    // The state of the component has to be read again while he looks at it.
    for (const bool isAlive : {false, true, false}) {
        thing.setEnabled(isAlive);
        go(0.3f);
        EXPECT_EQ(aims->CurrentInfo().get().state == InteractionState::Enabled, isAlive);
    }
}

TEST_F(Burglar, IsToldAtOnceThatHeHasLearnedEnough)
{
    auto& thing = putWall({0, 1.6f, 1.5f}, {1, 1, 0.1f}).add<FakeThing>();
    go(0.3f);
    // Changed after the last frame, so it isn't known yet. The signal alone has to refresh it, as
    // no frame runs before the check.
    thing.info.state = InteractionState::Enabled;
    bus.Fire(LearnedSkillSignal());
    EXPECT_EQ(aims->CurrentInfo().get().state, InteractionState::Enabled);
}

TEST_F(Burglar, HisLightIsSoftNearAWallAndReachesFarInTheOpen)
{
    Global().LightState.set(true);
    part<FlashlightController>().SetOn(true);
    const Light &far = part<Light>("Player/Head/Flashlight/Far"), &near = part<Light>("Player/Head/Flashlight/Near");
    go(1);
    EXPECT_TRUE(far.isEnabled() && !near.isEnabled());
    // Its front is less than 1 m before him. Exactly one of the two lights is on in each case, and
    // switching off works at once, without a frame.
    putWall({0, 1.5f, 1}, {5, 3, 0.1f});
    go(1);
    EXPECT_TRUE(!far.isEnabled() && near.isEnabled());
    part<FlashlightController>().SetOn(false);
    EXPECT_FALSE(near.isEnabled());
}

TEST_F(Burglar, AToolIsInHisHandHoweverFastHeChangesHisMind)
{
    // Inactive from the start, so that it is the hand that makes it appear.
    Object& object = Object::create("Crowbar", nullptr, false);
    auto& crowbar = object.add<FakeItem>();
    crowbar.model = make<Item>("Crowbar");
    crowbar.model->type.set(ItemType::Tool);
    crowbar.model->toolType.set(ToolType::CowBar);
    items->controllers.add(&crowbar);
    const auto tell = [&](ItemInteractionType what) {
        bus.Fire(InteractionSignal({}, InteractionType::Item, crowbar.model, ItemInteractionContext(what)));
    };
    tell(ItemInteractionType::SelectTool);
    // The tool changes its parent within the signal itself, not in a later frame.
    EXPECT_EQ(object.parent()->name, "Fist");
    tell(ItemInteractionType::HideTool);
    // Long enough to begin hiding and too short to finish it. The rest of that movement must not
    // put away the tool he has chosen again.
    go(0.1f);
    tell(ItemInteractionType::SelectTool);
    go(0.5f);
    EXPECT_TRUE(object.isActive());
    tell(ItemInteractionType::HideTool);
    go(0.5f);
    EXPECT_FALSE(object.isActive());
}

TEST_F(Burglar, IsHeardByHisStepsAndMoreWithAFullBackpack)
{
    offer<NoiseFactory>();
    auto& noises = offer<NoiseConfiguration>();
    // Each way of walking has its own loudness, so the loudness that is heard tells which template
    // was taken. Templates and prefab are filled in before the managers start, as these build the
    // emitter from them.
    const auto walking = make<NoiseTemplate>("Walking"), loaded = make<NoiseTemplate>("Walking, loaded");
    walking->baseModel.SetModel(make<Noise>());
    loaded->baseModel.SetModel(make<Noise>());
    walking->loudness.set(NoiseLoudness::Low);
    loaded->loudness.set(NoiseLoudness::High);
    noises.WalkNoise = TemplateReference<NoiseTemplate>(walking);
    noises.WalkNoiseHeavy = TemplateReference<NoiseTemplate>(loaded);
    const auto sneaking = make<NoiseTemplate>("Sneaking");
    sneaking->baseModel.SetModel(make<Noise>());
    sneaking->loudness.set(NoiseLoudness::None);
    noises.CrouchNoise = TemplateReference<NoiseTemplate>(sneaking);
    noises.ConstantEmitterPrefab.guid = "noise";
    spawner.templates["noise"] = [](Object& object) { object.add<ConstantNoiseEmitter>(); };
    auto& backpack = offer<TestInventory>();
    start<CarManager>();
    start<NoiseManager>();
    // One emitter serves for the whole test: it hangs on the player and only its current noise
    // changes.
    const IConstantNoiseEmitter& heard = *start<PlayerNoiseEmitter>().Emitter();

    go(0.1f);
    EXPECT_FALSE(heard.CurrentNoise());
    wishes->move = {0, 1};
    go(0.1f);
    ASSERT_TRUE(heard.CurrentNoise());
    EXPECT_EQ(heard.CurrentNoise()->loudness.get(), NoiseLoudness::Low);
    EXPECT_EQ(heard.object().parent(), &body->object());
    // Set globally, without the wish to crouch. Sneaking still has a noise, of loudness None,
    // while standing still or hiding has no noise at all.
    Global().PlayerMovementState.set(PlayerMovementState::Crouching);
    go(0.1f);
    ASSERT_TRUE(heard.CurrentNoise());
    EXPECT_EQ(heard.CurrentNoise()->loudness.get(), NoiseLoudness::None);
    Global().PlayerMovementState.set(PlayerMovementState::Normal);
    go(0.1f);
    // 10 is enough to count as heavy. He keeps walking, so only the template changes.
    backpack.weight.set(10);
    go(0.1f);
    EXPECT_EQ(heard.CurrentNoise()->loudness.get(), NoiseLoudness::High);
    // The wish to walk is still held, but hiding silences him.
    Global().PlayerState.set(PlayerState::Hiding);
    go(0.1f);
    EXPECT_FALSE(heard.CurrentNoise());
}

} // namespace
