/*
 * Checks the text and numbers of the loading screen, and two services that stop the world by
 * setting the frame's time scale to 0. The connectivity test loads a real component from JSON and
 * takes it from online to offline and back. The pause test raises the window's signal by hand
 * instead.
 */
#include "Game/Managers/Services/InternetConnectivityChecker.h"
#include "Game/Managers/Services/SceneServices.h"
#include "Game/UI/Start/RovikLoadingScreen.h"
#include "XGUI/RegisterTypes.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/files/settings.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/window/window.h"

#include <chrono>
#include <gmock/gmock.h>
#include <thread>

using namespace nightlatch;

TEST(RovikLoadingScreen, TellsHowFarItIs)
{
    const Runtime runtime;
    EXPECT_FLOAT_EQ(RovikLoadingScreen::ProgressOf(3, 10, 0.5f, 0.2f, true), 0.24f);
    EXPECT_FLOAT_EQ(RovikLoadingScreen::ProgressOf(0, 0, 1, 0, false), 0.2f);
    // 25 << 19 is 12.5 times 2^20 and 40 << 20 is 40 times 2^20, so a megabyte here has 1,048,576
    // bytes.
    EXPECT_EQ(RovikLoadingScreen::DownloadText(25 << 19, 40 << 20), "12.5 / 40.0 MB");
    EXPECT_EQ(RovikLoadingScreen::DownloadText(0, 1023), "");
}

TEST(InternetConnectivityChecker, StopsTheWorldUntilSomebodyAnswers)
{
    const Runtime runtime;
    registerEngineTypes(the<Types>());
    RegisterXGUITypes(the<Types>());
    the<Types>().add<InternetConnectivityChecker>();
    the<Settings>().set("needsInternet", true);
    the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Offline", "template": "ui/windows/offline", "components": {
        "InternetConnectivityChecker": { "address": "file:///proc/self/status" } } }])"));
    auto& checker = *the<Scenes>().findPath("Offline")->find<InternetConnectivityChecker>();
    bool isReachable = true;
    // Captures the local by reference, so assigning it further down switches the checker's answer
    // without touching the checker.
    checker.isReachable = [&] { return isReachable; };
    const auto wait = [](int frames) {
        for (int i = 0; i < frames; ++i) {
            // Half a second of game time against 5 milliseconds of real time: wait(4) plays 2
            // seconds but gives a download thread only about 20 milliseconds.
            the<Frame>().advance(0.5f);
            std::this_thread::sleep_for(std::chrono::milliseconds(5)); // downloads have a thread of their own
        }
    };
    const Object& message = *the<Scenes>().findPath("Offline/Message");
    wait(4);
    EXPECT_TRUE(checker.IsOnline().get());
    EXPECT_FALSE(message.isActive());

    isReachable = false;
    wait(8);
    EXPECT_FALSE(checker.IsOnline().get());
    EXPECT_TRUE(message.isActive());
    EXPECT_EQ(the<Frame>().timeScale, 0);

    isReachable = true;
    // The limit keeps a failing test from hanging: 4000 rounds sleep for at least 20 real seconds
    // in all.
    for (int i = 0; i < 4000 && !checker.IsOnline().get(); ++i) // somebody has to be reached first
        wait(1);
    EXPECT_TRUE(checker.IsOnline().get());
    EXPECT_FALSE(message.isActive());
    EXPECT_EQ(the<Frame>().timeScale, 1);
    // The component goes before the local that its isReachable refers to; the Runtime, declared
    // first, is destroyed after that local.
    the<Scenes>().end();
}

TEST(MinimisedPause, LetsTheWorldWaitUntilSomebodySeesIt)
{
    const Runtime runtime;
    MinimisedPause pause;
    pause.Initialize().get();
    for (const bool isSeen : {true, false, true}) {
        the<Window>().seenChanged.raise(isSeen);
        EXPECT_EQ(the<Frame>().timeScale, isSeen ? 1 : 0);
    }
}
