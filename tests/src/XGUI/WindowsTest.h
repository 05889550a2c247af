/*
 * Starts the game's services and its menu scene for a test, then moves time forward by hand. The
 * constructor returns once the main menu state is reached and no loading screen is shown, so a
 * derived test begins with a settled game. From there Run steps frames of 0.05 seconds, RunUntil
 * steps them until a condition holds, and Await does the same for a task. Errors written to the
 * log are gathered in a list that tests can inspect.
 */
#pragma once

#include "Architecture/Base/ProjectLifetimeScope.h"
#include "Architecture/RegisterTypes.h"
#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Architecture/States/LoadingScreenBehaviour.h"
#include "XGUITest.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/scope/scope.h"

#include <chrono>
#include <thread>

namespace nightlatch {

// Overrides the visible steps with empty ones but leaves the base's own state alone, which
// IsLoading still reads through Instance().
class NoLoadingScreen : public LoadingScreenBehaviour
{
public:
    void describe(Description& d) { LoadingScreenBehaviour::describe(d); }

protected:
    void Initialize() override {}
    void ShowLoading() override {}
    void HideLoading() override {}
    bool WaitForLoadingScreenReady() const override { return false; }
};

/// A running game with the windows of tests/src/XGUI/content.
struct WindowsTest : XGUITest
{
    std::vector<std::string> errors;

    // The order matters: the content folder is set before a scene is loaded from it, and the types
    // are registered before OnRuntimeInitialize and the scene need them.
    WindowsTest()
    {
        the<Folders>().shipped = "tests/src/XGUI/content";
        the<Log>().shown = LogLevel::Error;
        the<Log>().written.connect(listener, [this](const LogEntry& entry) {
            if (entry.level == LogLevel::Error)
                errors.push_back(entry.text);
        });
        RegisterArchitectureTypes(the<Types>());
        the<Types>().add<NoLoadingScreen>();
        ProjectLifetimeScope::OnRuntimeInitialize();
        the<Scenes>().loadNow("scenes/menu");
        RunUntil([] { return GameStateManager::Instance()->CurrentState() == GameState::MainMenu && !IsLoading(); });
    }

    static bool IsLoading() { return LoadingScreenBehaviour::Instance()->IsShowed(); }
    static SignalBus& Bus() { return GameStateManager::Instance()->CurrentContainer()->get<SignalBus>(); }
    static void Run(int frames = 1)
    {
        // The default is one frame; Run(20) lets one second of game time pass, in 20 steps of
        // 0.05.
        while (frames-- > 0)
            the<Frame>().advance(0.05f);
    }
    /// Files are read beside the main thread, so it takes as long as it takes.
    static void RunUntil(std::function<bool()> condition)
    {
        // The limit is real time, not game time, so a condition that stays false ends as a failed
        // expectation instead of a hang. The condition is called once more after the loop and must
        // bear repeated calls.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!condition() && std::chrono::steady_clock::now() < end) {
            Run();
            std::this_thread::yield();
        }
        EXPECT_TRUE(condition());
    }
    template <class T>
    static T Await(const Task<T>& task)
    {
        RunUntil([&] { return task.isDone(); });
        return task.get();
    }
    static void PressBack()
    {
        // Press and release lie in different frames, so the key is seen as held for one of them;
        // the 20 frames after that give windows a second to react.
        the<Input>().press(Key::Escape);
        Run();
        the<Input>().release(Key::Escape);
        Run(20);
    }

    // Declared after errors and so destroyed before it, which ends the log connection while the
    // list it writes to still exists.
    Owner listener;
};

} // namespace nightlatch
