/*
 * Posts pointer events, keys and on-screen controls to the input system, moves time on by hand and
 * checks what Input and the action player then report. What is posted takes effect in the next
 * frame, so each test posts first, calls frame() and then looks. The tests that need real actions
 * load them from the game's own content, and the numbers they use for actions and controls refer
 * to that file.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/actions.h"
#include "engine/input/input.h"

#include <fstream>
#include <gmock/gmock.h>
#include <sstream>

using namespace engine;
using testing::ElementsAre;

namespace {

struct InputTest : testing::Test
{
    Runtime runtime;
    Input& input = the<Input>();
    Owner owner;

    void frame() { the<Frame>().advance(1 / 60.f); }
    void finger(PointerEvent::Kind kind, std::int64_t id, Vec2 position) { input.post({kind, true, id, position, {}}); }
    void mouse(PointerEvent::Kind kind, std::int64_t id, Vec2 position, Vec2 delta = {})
    {
        input.post({kind, false, id, position, delta});
    }

    // The path is relative, so the tests that call this have to be started from the folder that
    // holds content.
    InputPlayer& loadGameActions()
    {
        std::ifstream file("content/input/actions.json");
        std::stringstream text;
        text << file.rdbuf();
        the<Actions>().load(parseJson(text.str()), "actions.json");
        return *the<Actions>().player("MainPlayer");
    }
};

/// The left half of the screen.
struct Menu : Owner, PointerLayer
{
    // Takes exactly the events that it covers, so the test can choose by position alone: x = 50
    // belongs to the menu, x = 150 does not.
    bool takePointer(const PointerEvent& event) override { return covers(event.position); }
    bool covers(Vec2 position) const override { return position.x < 100; }
    bool hasSelection() const override { return false; }
};

TEST_F(InputTest, EachTouchIsSeenBeginningAndEnding)
{
    input.isMobile = true;
    std::vector<std::string> seen;
    // Writes down the touches as an Update handler sees them, with a "|" after each frame, so the
    // expected list also shows in which frame something was seen.
    the<Frame>().on(Phase::Update, owner, [&] {
        for (const Touch& touch : input.touches())
            seen.push_back(std::to_string(touch.finger) + textOf(touch.phase));
        seen.push_back("|");
    });
    // Down and Up arrive before the same frame, yet both must be seen, so the end is held back
    // until the next one: "0Began", then "0Ended". The fingers 77 and 78 are reported as 0 and 1.
    finger(PointerEvent::Down, 77, {10, 10}); // a tap within one frame
    finger(PointerEvent::Up, 77, {10, 10});
    finger(PointerEvent::Down, 78, {20, 20});
    frame();
    EXPECT_TRUE(input.wentDown(MouseButton::Left)) << "the first finger counts as the mouse";
    finger(PointerEvent::Move, 78, {25, 20});
    frame();
    // Index 1 is right because the first finger, which has just ended, is still listed in this
    // frame. The delta is worked out from the positions, 25 - 20 = 5, as the event brings none.
    EXPECT_EQ(input.touches()[1].delta, (Vec2{5, 0}));
    frame();
    finger(PointerEvent::Cancel, 78, {25, 20});
    frame();
    frame();
    EXPECT_THAT(seen, ElementsAre("0Began", "1Began", "|", "0Ended", "1Moved", "|", "1Stationary", "|", "1Cancelled",
                                  "|", "|"));
}

TEST_F(InputTest, TheMouseServesAsAFingerAndAFingerAsTheMouse)
{
    // Before isMobile is set, a finger holds the left mouse button but is not listed as a touch.
    // Afterwards it is the other way round for the mouse: its press makes one touch, and its
    // movement gives no mouseDelta.
    finger(PointerEvent::Down, 5, {10, 10});
    frame();
    EXPECT_TRUE(input.isHeld(MouseButton::Left));
    EXPECT_TRUE(input.touches().empty());
    finger(PointerEvent::Up, 5, {10, 10});
    frame();

    input.isMobile = true;
    mouse(PointerEvent::Move, -1, {20, 20}, {10, 10});
    mouse(PointerEvent::Down, 0, {20, 20});
    frame();
    ASSERT_EQ(input.touches().size(), 1u);
    EXPECT_EQ(input.mouseDelta(), Vec2{});
}

TEST_F(InputTest, WhatTheInterfaceTakesDoesNotReachTheActions)
{
    InputPlayer& player = loadGameActions();
    const int select = the<Actions>().action("Select")->id, look = the<Actions>().action("Rotate Horizontal")->id;
    // Taken from the loaded binding, so the test still holds when somebody tunes the scale in the
    // content.
    const float moved = 8 * the<Actions>().action(look)->bindings[0].scale;
    Menu menu;
    input.interface = &menu;
    for (const bool isOnMenu : {true, false}) {
        const Vec2 place{isOnMenu ? 50.f : 150.f, 0};
        mouse(PointerEvent::Move, -1, place, {8, 0});
        mouse(PointerEvent::Down, 0, place);
        frame();
        EXPECT_EQ(input.isInterfaceAt(input.pointerPosition()), isOnMenu);
        EXPECT_EQ(player.wentDown(select), !isOnMenu);
        EXPECT_NEAR(player.axis(look), isOnMenu ? 0 : moved, 1e-4);
        mouse(PointerEvent::Up, 0, place);
        frame();
    }
    // The axis is a speed, so it is multiplied by the frame's seconds before comparing. In a frame
    // of 1/60 it equals moved; in one of 0.5 seconds it is moved / 30, and both turn equally far.
    mouse(PointerEvent::Move, -1, {158, 0}, {8, 0});
    the<Frame>().advance(0.5f);
    EXPECT_NEAR(player.axis(look) * the<Frame>().seconds(), moved / 60, 1e-4) << "as far in a slow frame";

    input.lockPointer(true);
    mouse(PointerEvent::Move, -1, {0, 0}, {-158, 0});
    frame();
    input.lockPointer(false);
    EXPECT_EQ(input.pointerPosition(), (Vec2{640, 360})) << "however far he has turned";
}

TEST_F(InputTest, KeysAndOnScreenControlsDriveActions)
{
    InputPlayer& player = loadGameActions();
    std::string log;
    player.onPressed(2, owner, [&] { log += "sprint "; });
    player.onReleased(2, owner, [&] { log += "walk "; });
    // No action has the id -1, so this handler must stay silent; the exact comparisons of the log
    // below would show it.
    player.onPressed(-1, owner, [&] { log += "never "; });

    input.press(Key::A);
    input.press(Key::LeftShift); // let go at once, and still seen
    input.release(Key::LeftShift);
    frame();
    EXPECT_EQ(player.axis(0), -1);
    EXPECT_TRUE(player.negativeWentDown(0));
    EXPECT_EQ(log, "sprint ");
    // A is still held, so the axis is -1 + 1 = 0. The release of LeftShift from before the last
    // frame is reported now, one frame after its press.
    input.press(Key::D);
    frame();
    EXPECT_EQ(player.axis(0), 0) << "both ways at once";
    EXPECT_EQ(log, "sprint walk ");

    // On-screen controls keep the same promise as keys: on and off before one frame still gives a
    // press, and the release follows a frame later.
    player.setControl(4, 1);
    player.setControl(4, 0);
    player.setControl(1, 0.25f);
    frame();
    EXPECT_TRUE(player.wentDown(2));
    EXPECT_EQ(player.axis(1), 0.25f);
    frame();
    EXPECT_TRUE(player.wentUp(2));
    player.setControl(1, 0.1f);
    frame();
    EXPECT_EQ(player.axis(1), 0.1f) << "it follows at once";

    // A window comes and goes. What was held before goes on without a new press, what was pressed meanwhile doesn't.
    input.press(Key::LeftShift);
    frame();
    log.clear();
    // Pausing lets go of what is held, so "walk " is logged once. Resuming brings back the 0.1 and
    // the held sprint without another "sprint ", and Space, which is still down, stays unseen.
    the<Actions>().pause("Default", owner);
    input.press(Key::Space);
    frame();
    EXPECT_TRUE(player.isPaused(1) && player.axis(1) == 0 && !player.isHeld(2) && !player.isHeld(13));
    the<Actions>().resume("Default", owner);
    frame();
    EXPECT_TRUE(player.axis(1) == 0.1f && player.isHeld(2) && !player.wentDown(2) && !player.isHeld(13));
    EXPECT_EQ(log, "walk ");
}

TEST_F(InputTest, BindingsReadAsTheyAreWritten)
{
    for (const char* text :
         {"-A", "LeftShift+F1", "Control+Alt+RightCommand+Delete", "Mouse Left", "-Mouse Y * 0.5", "Control 4"}) {
        // Reading and writing have to be exact opposites, down to the spaces and the sign in
        // front.
        ElementMap map;
        readShort(map, text);
        EXPECT_EQ(shortOf(map), text);
    }
    const auto load = [](const char* binding) {
        the<Actions>().load(parseJson("{\"actions\": [{ \"bindings\": [\"" + std::string(binding) + "\"] }]}"),
                            "a.json");
    };
    for (const char* wrong : {"", "Mouse Tail", "Control 256", "Hand+A", "A * x", "Shift+Shift+Shift+Shift+A"})
        EXPECT_THROW(load(wrong), std::invalid_argument) << wrong;

    // The binding is fine, but this JSON names no player, and without one the actions are not
    // ready.
    load("LeftShift+A");
    EXPECT_FALSE(the<Actions>().isReady()) << "nobody plays";
}

} // namespace
