/*
 * Feeds made-up touches, mouse events and keys into the engine's input and checks what MobileInput
 * tells its listeners, then checks the actions and key names that the player's mapping gives. The
 * fixture turns each call of a listener into a short text such as "drag0@100-130" and collects the
 * texts in one log. A test posts its events first and then calls frame(), which empties the log,
 * advances the game once and returns what was told meanwhile. The expected lists therefore fix the
 * order of the calls as well as their content.
 */
#include "Architecture/Input/InputConsts.h"
#include "Architecture/Input/MappedInputPlayerProvider.h"
#include "Architecture/Input/MobileInput.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;

namespace {

struct MobileInputTest : testing::Test
{
    // Has to stay the first member: the reference below is taken from the<Input>() while the
    // members are being built, and the runtime must be there by then.
    Runtime runtime;
    Input& input = the<Input>();
    MobileInput mobile;
    std::vector<std::string> log;

    MobileInputTest()
    {
        mobile.Initialize().detach();
        const auto write = [this](const char* name) {
            return [this, name](Vec2 position, int pointer) {
                // Positions are cut to whole numbers, not rounded: x = 598.48 is logged as 598 and
                // 647.72 as 647.
                log.push_back(name + std::to_string(pointer) + '@' + std::to_string(int(position.x)));
            };
        };
        mobile.PointerDown.connect(mobile, write("down"));
        mobile.PointerUp.connect(mobile, write("up"));
        mobile.PointerDrag.connect(mobile, [this](Vec2 from, Vec2 to, int pointer) {
            log.push_back("drag" + std::to_string(pointer) + '@' + std::to_string(int(from.x)) + '-' +
                          std::to_string(int(to.x)));
        });
        const auto gesture = [this](const char* name) {
            return [this, name](float delta, bool isOverUI) {
                // Rounded, unlike the positions, because the angles come out of sines and cosines:
                // a turn of 19.9999 has to read as 20.
                log.push_back(name + std::to_string(int(std::lround(delta))) + (isOverUI ? " UI" : ""));
            };
        };
        mobile.RotateGesture.connect(mobile, gesture("turn"));
        mobile.ZoomGesture.connect(mobile, gesture("zoom"));
    }

    std::vector<std::string> frame(float seconds = 0.02f)
    {
        log.clear();
        the<Frame>().advance(seconds);
        return log;
    }
    void finger(PointerEvent::Kind kind, int id, Vec2 position) { input.post({kind, true, id, position, {}}); }
};

TEST_F(MobileInputTest, EachTouchIsToldOnce)
{
    input.isMobile = true;
    the<Frame>().timeScale = 0; // without a physics step, and then with many
    // The finger has the id 7 but is told as pointer 0, so listeners get a number counted from
    // zero and not the id of the event.
    finger(PointerEvent::Down, 7, {100, 50});
    EXPECT_THAT(frame(), ElementsAre("down0@100"));
    EXPECT_TRUE(mobile.GetDown());
    the<Frame>().timeScale = 1;
    // This frame lasts 0.2 seconds, ten times the usual 0.02, and still the move has to be told as
    // one drag from 100 to 130.
    finger(PointerEvent::Move, 7, {130, 50});
    EXPECT_THAT(frame(0.2f), ElementsAre("drag0@100-130"));
    EXPECT_TRUE(mobile.IsDown());
    EXPECT_NEAR(mobile.ViewX(), 30 * 0.02 / 0.2 * 0.02, 1e-5);
    finger(PointerEvent::Up, 7, {130, 50});
    EXPECT_THAT(frame(), ElementsAre("up0@130"));
    EXPECT_THAT(frame(), ElementsAre());
    EXPECT_TRUE(mobile.GetUp()) << "also while nobody touches the screen";
    finger(PointerEvent::Down, 7, {10, 50});
    frame();
    // A cancelled touch ends silently: the list for this frame is empty, without the "up" that a
    // lifted finger gives.
    finger(PointerEvent::Cancel, 7, {10, 50});
    EXPECT_THAT(frame(), ElementsAre());
}

TEST_F(MobileInputTest, TwoFingersTurnAndSpread)
{
    input.isMobile = true;
    bool isOver = true;
    mobile.RegisterOverUI(mobile, [&] { return isOver; });
    // Around the first finger, over the direction where a full turn begins again.
    const auto second = [](float angle, float distance) {
        return Vec2{500 + distance * std::cos(toRadians(angle)), 500 + distance * std::sin(toRadians(angle))};
    };
    finger(PointerEvent::Down, 1, {500, 500});
    // At 350 degrees and a distance of 100 the x is 500 + 100 * cos(350°) = 598.48, hence
    // "down1@598".
    finger(PointerEvent::Down, 2, second(350, 100));
    EXPECT_THAT(frame(), ElementsAre("down0@500", "down1@598"));
    // Changed between the touch and the move: the gestures below still carry the "UI" from before,
    // while IsOverUI() already answers with the new value.
    isOver = false;
    // From 350 to 10 degrees is a turn of 20, not of -340, and going from 100 to 150 away is a
    // zoom of 50. The first finger rests, so pointer 1 alone is dragged.
    finger(PointerEvent::Move, 2, second(10, 150));
    EXPECT_THAT(frame(), ElementsAre("turn20 UI", "zoom50 UI", "drag1@598-647"));
    EXPECT_FALSE(mobile.IsOverUI());
}

TEST_F(MobileInputTest, MouseAndKeysStandInForFingers)
{
    // The scroll counts for a single frame: the first list has its zoom, the second has none.
    input.post({PointerEvent::Scroll, false, -1, {10, 10}, {0, 1}});
    input.press(Key::RightArrow);
    EXPECT_THAT(frame(), ElementsAre("turn2", "zoom-60"));
    input.press(Key::LeftArrow);
    input.post({PointerEvent::Down, false, 0, {10, 10}, {}});
    EXPECT_THAT(frame(), ElementsAre("turn-2", "down0@10"));
}

TEST(MappedInputPlayerProvider, KnowsTheNumbersOfTheActionsAndTheirKeys)
{
    Runtime runtime;
    MappedInputPlayerProvider provider;
    EXPECT_FALSE(provider.player());
    // No frame is advanced before get(), so the task has to be complete without one.
    provider.Initialize().get();
    ASSERT_TRUE(provider.player());
    EXPECT_EQ(provider.player()->id, InputConsts::Player::MainPlayer);

    using namespace InputConsts::Action;
    const std::tuple<int, const char*, const char*> actions[] = {
        {Default::Horizontal, "Default", "Horizontal"},
        {Default::RotateVertical, "Default", "Rotate Vertical"},
        {Default::ExitHidingSpot, "Default", "Exit Hiding Spot"},
        {Default::OpenLiveOps, "Default", "OpenLiveOps"},
        {UI::UISubmit, "UI", "Submit"},
        {World::Select, "World", "Select"},
    };
    for (const auto& [id, category, name] : actions) {
        ASSERT_TRUE(the<Actions>().action(id)) << name;
        EXPECT_EQ(the<Actions>().action(id)->name, name);
        EXPECT_EQ(the<Actions>().action(id)->category, category);
    }
    const ActionBinding walk = provider.GetActionBinding("Horizontal", true);
    EXPECT_EQ(walk.keyAxisNegative.GetFullFriendlyName(), "A");
    EXPECT_EQ(walk.keyAxisPositive.GetFullFriendlyName(), "D");
    // An unknown action number gives a binding with an invalid key instead of an exception.
    EXPECT_FALSE(provider.GetActionBinding(99, true).keyButton.isValid());
}

TEST(ActionBinding, NamesKeysForThePlayer)
{
    const std::pair<const char*, const char*> keys[] = {
        {"LeftShift+A", "L SHIFT+A"},
        {"Control+Delete", "CTRL+DEL"},
        {"RightAlt+F1", "R ALT+F1"},
        {"Alpha0", "0"},
        {"Keypad8", "NUM8"},
        {"KeypadPlus", "NUM +"},
        {"PageUp", "PG UP"},
        {"Space", "SPACE"},
        {"Control+LeftAlt+Shift+Tab", "CTRL+L ALT+SHIFT+TAB"},
    };
    for (const auto& [written, shown] : keys) {
        // readShort fills the map that the key points to. A side is shown just where it was
        // written: "LeftShift" becomes "L SHIFT", but "Control" stays "CTRL".
        ActionBinding::Key key{ElementMap()};
        readShort(*key.map, written);
        EXPECT_EQ(key.GetFullFriendlyName(), shown);
    }
}

} // namespace
