/*
 * Runs the minigame manager inside a loaded scene and checks what it takes over and gives back:
 * time scale, player state, visible canvases and back button. The fixture loads the scene, fills
 * in the configuration and injects the manager last. A launch only begins the work, and the game
 * is ready some frames later, so the tests advance time by hand between steps.
 */
#include "tests/src/Game/TestSpawner.h"

#include "Architecture/Signal/SignalBus.h"
#include "Binder/RegisterTypes.h"
#include "Blur/RegisterTypes.h"
#include "Configurations/MinigameConfiguration.h"
#include "Data/Variables/Global.h"
#include "Game/Managers/Interactions/InteractionManager.h"
#include "Game/Managers/Interactions/MinigameManager.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "Game/UI/Minigames/RegisterTypes.h"
#include "XGUI/RegisterTypes.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/XCanvas.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/stage/stage.h"
#include "engine/ui/canvas.h"

#include <gmock/gmock.h>

using namespace nightlatch;

namespace {

struct TestGame final : Component, IOpenableMinigame
{
    void Bind(Openable&) override {}
    void BindTraining() override { isTraining = true; }
    void describe(Description& d) { Component::describe(d); }
    bool isTraining = false;
};

struct Minigames : testing::Test, Owner
{
    Minigames()
    {
        Types& types = the<Types>();
        registerEngineTypes(types);
        RegisterXGUITypes(types);
        RegisterBinderTypes(types);
        RegisterBlurTypes(types);
        RegisterHUDViews(types);
        RegisterMinigameViews(types);
        types.add<MinigameManager, TestGame, TestSpawner, MinigameConfiguration, InteractionManager>();
        // One canvas is on and one is off from the start, so a test can tell whether leaving a
        // minigame restores each to what it was.
        the<Scenes>().loadNow("test", parseJson(R"([
            { "name": "HUD",    "components": { "Canvas": {}, "CanvasGroup": {}, "XCanvas": { "canvasName": "HUD Canvas - UI" } } },
            { "name": "Hidden", "components": { "Canvas": { "enabled": false }, "XCanvas": { "canvasName": "Nametag Canvas" } } },
            { "name": "Minigames", "template": "ui/minigames" }])"));
        // Three cases come from this table: Hacking has a prefab and a controller, SafeCracking
        // has a prefab but no controller, and SimpleLockPick has no entry at all.
        configuration.Prefabs = {{Minigame::Hacking, AssetReference("lock")},
                                 {Minigame::SafeCracking, AssetReference("none")}};
        configuration.ControllerTypeMap = {{Minigame::Hacking, "TestGame"}};
        configuration.FadeOutCanvases = {XCanvasName("HUD Canvas - UI"), XCanvasName("Nametag Canvas")};
        spawner.furnish = [](Object& object) { object.add<TestGame>(); };
        scope.addAs(bus);
        scope.add(&spawner);
        scope.add(&interactions);
        scope.add(&configuration);
        scope.inject(&manager());
        Wait(0.1f);
    }
    // Ends the scenes before the members go, because the manager lives in a scene and uses
    // services that are members here.
    ~Minigames() override { the<Scenes>().end(); }

    static MinigameManager& manager() { return *the<Scenes>().findPath("Minigames")->find<MinigameManager>(); }
    static bool IsShown(const char* canvas) { return the<Scenes>().findPath(canvas)->find<Canvas>()->isEnabled(); }
    static void Wait(float seconds)
    {
        // Time passes in frames of 0.05 seconds, so 0.5 seconds gives about ten chances for
        // pending work to go on.
        for (float passed = 0; passed < seconds; passed += 0.05f)
            the<Frame>().advance(0.05f);
    }

    Runtime runtime;
    SignalBus bus;
    TestSpawner spawner;
    InteractionManager interactions;
    MinigameConfiguration configuration;
    Scope scope{"City"};
};

TEST_F(Minigames, ComeAndGoWhileTheWorldStandsStill)
{
    TestGame* game = nullptr;
    manager().Launch<TestGame>(*this, [&](TestGame& ready) { game = &ready; });
    EXPECT_EQ(the<Frame>().timeScale, 0);
    // While one game is still on its way, a second launch and an exit are both refused.
    EXPECT_THROW(manager().Launch(Minigame::Hacking, *this, {}), std::logic_error);
    EXPECT_THROW(manager().Exit(), std::logic_error);
    // The time scale is 0 here, so the launch has to progress without scaled time.
    Wait(0.5f);
    ASSERT_TRUE(game);
    EXPECT_EQ(Global().ActiveMinigame.get(), Minigame::Hacking);
    EXPECT_FALSE(IsShown("HUD"));
    EXPECT_TRUE(IsShown("Minigames/Minigame Canvas"));

    manager().Exit();
    // Time runs again at once, while the player's state and the canvases follow only after the
    // fade.
    EXPECT_EQ(the<Frame>().timeScale, 1);
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Minigame); // until it has faded out
    Wait(0.5f);
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Normal);
    EXPECT_TRUE(IsShown("HUD"));
    EXPECT_EQ(the<Scenes>().findPath("HUD")->find<CanvasGroup>()->alpha, 1);
    // This canvas was off before the launch, so fading back in must not turn it on.
    EXPECT_FALSE(IsShown("Hidden"));
    EXPECT_FALSE(IsShown("Minigames/Minigame Canvas"));
}

TEST_F(Minigames, TheBackButtonIsNotForgottenWhileTheyCome)
{
    int presses = 0;
    manager().Launch<TestGame>(*this, [&](TestGame& ready) {
        BackButtonBridge::Instance().AddListener(ready, [&] { return ++presses > 0; });
    });
    // Both presses come before the game has a listener. They are kept, but as one: the listener is
    // called once when it appears, and later presses reach it directly.
    BackButtonBridge::Instance().Execute();
    Wait(0.1f);
    BackButtonBridge::Instance().Execute();
    EXPECT_EQ(presses, 0);
    Wait(0.5f);
    EXPECT_EQ(presses, 1);
    BackButtonBridge::Instance().Execute();
    EXPECT_EQ(presses, 2);
}

TEST_F(Minigames, OneThatCannotBeHadLeavesThePlayerFree)
{
    // Without a prefab the launch throws at once. The one with a prefab but no controller returns
    // normally and fails later, so time must pass before looking at the state.
    EXPECT_THROW(manager().Launch(Minigame::SimpleLockPick, *this, {}), std::runtime_error);
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Normal);
    manager().Launch(Minigame::SafeCracking, *this, {});
    Wait(0.1f);
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Normal);
    EXPECT_EQ(the<Frame>().timeScale, 1);
}

TEST_F(Minigames, EndWithTheirScene)
{
    manager().Launch(Minigame::Hacking, *this, {});
    Wait(0.5f);
    // The scene is replaced without an exit, so the end of the manager itself has to give back
    // time, state and the HUD.
    the<Scenes>().loadNow("next", parseJson("[]"));
    EXPECT_EQ(Global().PlayerState.get(), PlayerState::Normal);
    EXPECT_EQ(Global().ActiveMinigame.get(), Minigame::None);
    EXPECT_EQ(the<Frame>().timeScale, 1);
    EXPECT_TRUE(IsShown("HUD")); // it outlasts the scene
}

} // namespace
