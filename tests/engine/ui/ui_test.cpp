/*
 * Checks the interface from JSON to what a finger sets off: layout, text, pointers, scrolling,
 * animations, drawing, touch controls and films. The fixture builds elements under an object named
 * Canvas, settles the layout and reads places back in screen units. Pointer events mostly go
 * straight to Pointers, and Listener writes what reaches it into one log, which a test takes and
 * thereby empties. Time passes only when a test advances the frame, so waits and speeds are exact
 * parts of each test.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/types.h"
#include "engine/input/actions.h"
#include "engine/scene/scenes.h"
#include "engine/ui/components.h"
#include "engine/ui/controls.h"
#include "engine/ui/film_player.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"
#include "engine/ui/layout.h"
#include "engine/ui/pointers.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/taps.h"
#include "engine/ui/text.h"
#include "engine/ui/touch_controls.h"
#include "engine/ui/tween_animation.h"
#include "engine/ui/ui_animation.h"
#include "engine/window/window.h"

#include <filesystem>
#include <gmock/gmock.h>

using namespace engine;

namespace {

/// Writes down what it hears.
struct Listener : Component,
                  PointerDownHandler,
                  PointerUpHandler,
                  PointerClickHandler,
                  PointerEnterHandler,
                  PointerExitHandler,
                  SelectHandler,
                  DeselectHandler
{
    // A type of its own, so that the<Log>() finds this log by its type and no other string.
    struct Log : std::string
    {
    };
    void note(const char* event) { the<Log>() += object().name + '.' + event + ' '; }
    void onPointerDown(const Pointer&) override
    {
        // Selecting comes before the note, so a first press reads "select" and then "down" in the
        // log.
        the<Pointers>().select(&object());
        note("down");
    }
    void onPointerUp(const Pointer&) override { note("up"); }
    void onPointerClick(const Pointer&) override { note("click"); }
    void onPointerEnter(const Pointer&) override { note("enter"); }
    void onPointerExit(const Pointer&) override { note("exit"); }
    void onSelect() override { note("select"); }
    void onDeselect() override { note("deselect"); }
    void describe(Description& d) { Component::describe(d); }
};

/// On a screen of 1280 x 720, so that units are pixels.
struct InterfaceTest : testing::Test
{
    Runtime runtime;

    InterfaceTest()
    {
        // The types must be known before create() reads JSON that names them.
        registerInterfaceTypes(the<Types>());
        the<Types>().add<Listener>();
        the<Interface>();
    }
    // This body runs before the runtime member is destroyed, so the objects of the scene still
    // find the services when they go.
    ~InterfaceTest() override { the<Scenes>().end(); }

    // Wraps the children in an object named Canvas, the name that at() and placeOf() put before
    // their paths. Settling at once lets a test read places without advancing a frame.
    Object& create(const std::string& children, const std::string& canvas = "{}")
    {
        Object& made = createFrom(parseJson("{ \"name\": \"Canvas\", \"components\": { \"Canvas\": " + canvas +
                                            " }, \"children\": [" + children + "] }"),
                                  "test", nullptr);
        the<Interface>().settle();
        return made;
    }
    template <class T>
    T& at(const std::string& path)
    {
        // Neither result is checked, so the path must exist and its object must have a T.
        return *the<Scenes>().findPath("Canvas/" + path)->find<T>();
    }
    /// From the upper left corner of the screen: x, y, width, height.
    std::string placeOf(const std::string& path)
    {
        // Corner 0 is the lower left, 1 the upper left and 2 the upper right. World y grows
        // upwards, hence 720 - y: a top edge at 710 lies 10 below the top of the screen.
        const auto corners = at<RectTransform>(path).worldCorners();
        const auto number = [](float value) { return std::to_string(int(std::lround(value))); };
        return number(corners[1].x) + ' ' + number(720 - corners[1].y) + ' ' + number(corners[2].x - corners[0].x) +
               ' ' + number(corners[1].y - corners[0].y);
    }
    // Goes past Input, so the event acts at once and needs no frame. The second field is true for
    // a finger and false for the mouse.
    void point(PointerEvent::Kind kind, Vec2 place, std::int64_t finger = 7, Vec2 delta = {})
    {
        the<Pointers>().handle({kind, true, finger, place, delta});
    }
    // Hands out the log and leaves it empty, so the next expectation sees only what came since.
    std::string takeLog() { return std::exchange(static_cast<std::string&>(the<Listener::Log>()), {}); }
};

} // namespace

TEST_F(InterfaceTest, RectanglesFollowTheirAnchors)
{
    create(
        R"({ "name": "A", "components": { "RectTransform": { "anchors": "top right", "position": [-20, -10], "size": [100, 40] } } },
              { "name": "B", "components": { "RectTransform": { "anchors": "bottom wide", "size": [-80, 50] } }, "children": [
                { "name": "C", "components": { "RectTransform": { "anchors": "0.5 0 1 1", "size": [0, 0] } } } ] })");
    // A ends 20 before the right edge: 1280 - 20 - 100 = 1160. B is 80 narrower than the canvas
    // and centred, so it starts at 40. C fills the right half of B: 40 + 600 = 640.
    EXPECT_EQ(placeOf("A"), "1160 10 100 40");
    EXPECT_EQ(placeOf("B"), "40 670 1200 50");
    EXPECT_EQ(placeOf("B/C"), "640 670 600 50");

    // B is now 1000 wide and starts at 140, so its right half starts at 640 again and is 500 wide.
    // Nothing settles in between: a rectangle asked for its place must take in the change of its
    // parent.
    at<RectTransform>("B").setSizeDelta({-280, 100});
    EXPECT_EQ(placeOf("B/C"), "640 620 500 100") << "at once";
    // The anchored position stays, but now places the lower left corner instead of the upper right
    // one. That corner lies at x 1260, y 710, so the box reaches up to 750, which is 30 above the
    // screen.
    at<RectTransform>("A").setPivot({0, 0});
    EXPECT_EQ(placeOf("A"), "1260 -30 100 40");

    Object& a = at<RectTransform>("A").object();
    a.setLocalPosition({0, 0, 0});
    // Local position 0 is the middle of the canvas, and the anchor in the upper right corner is
    // (640, 360) away from it.
    EXPECT_EQ(at<RectTransform>("A").anchoredPosition(), (Vec2{-640, -360}));
    a.setParent(&at<RectTransform>("B").object());
    EXPECT_EQ(placeOf("B/A"), "640 320 100 40") << "a new parent leaves it where it is";
}

TEST_F(InterfaceTest, LayoutsShareTheRoom)
{
    const std::string box = R"("components": { "RectTransform": {}, "LayoutElement": )";
    create(R"({ "name": "Row", "components": { "RectTransform": { "anchors": "top left", "size": [400, 60] },
                "HorizontalLayout": { "padding": [10, 10, 5, 5], "spacing": 10, "align": "left" } }, "children": [
                  { "name": "A", )" +
           box + R"({ "preferredWidth": 50, "preferredHeight": 20 } } },
                  { "name": "B", )" +
           box + R"({ "minWidth": 30, "flexibleWidth": 1, "flexibleHeight": 1 } } },
                  { "name": "Hidden", "active": false, )" +
           box + R"({ "preferredWidth": 50 } } },
                  { "name": "C", )" +
           box + R"({ "minWidth": 20, "preferredWidth": 100, "preferredHeight": 30 } } } ] },
              { "name": "Grid", "components": { "RectTransform": { "anchors": "top left", "position": [0, -100], "size": [100, 10] },
                "GridLayout": { "cellSize": [40, 20], "spacing": [10, 5] }, "ContentSizeFitter": { "fitsHeight": true } }, "children": [
                  { "name": "A", "components": { "RectTransform": {} } }, { "name": "B", "components": { "RectTransform": {} } },
                  { "name": "C", "components": { "RectTransform": {} } } ] })");
    // The row has 400 - 20 padding - 20 spacing = 360 to share. A, B and C ask for 50 + 30 + 100 =
    // 180, and B, the only flexible one, takes the other 180 as well: 210. The inactive child
    // costs neither width nor a gap. Across, 50 are left after the padding, so A with its 20 is
    // centred at 5 + 15.
    EXPECT_EQ(placeOf("Row/A"), "10 20 50 20");
    EXPECT_EQ(placeOf("Row/B"), "70 5 210 50");
    EXPECT_EQ(placeOf("Row/C"), "290 15 100 30");
    // Two cells and a gap need 90 of the 100 units, so C begins a second row and the fitted height
    // is 20 + 5 + 20 = 45.
    EXPECT_EQ(placeOf("Grid"), "0 100 100 45");
    EXPECT_EQ(placeOf("Grid/C"), "0 125 40 20");

    at<RectTransform>("Row").setWidth(160); // 120 are too few for 180
    at<RectTransform>("Row/Hidden").object().setActive(true);
    at<LayoutElement>("Row/Hidden").ignoresLayout = true;
    the<Interface>().settle();
    // The least widths are 0, 30 and 20, the preferred ones 50, 30 and 100. Of the 130 between
    // both sums there is room for 120 - 50 = 70, so each gets 70/130 of its own difference: A 50 *
    // 0.54 = 27, C 20 + 80 * 0.54 = 63. Hidden is active now but ignores the layout, so it still
    // takes nothing.
    EXPECT_EQ(placeOf("Row/A"), "10 20 27 20");
    EXPECT_EQ(placeOf("Row/B"), "47 5 30 50");
    EXPECT_EQ(placeOf("Row/C"), "87 15 63 30");
}

TEST_F(InterfaceTest, ABoxGrowsWithItsText)
{
    create(R"({ "name": "Note", "components": { "RectTransform": { "anchors": "top", "size": [200, 10] }, "Image": {},
                "VerticalLayout": { "padding": [10, 10, 8, 8] }, "ContentSizeFitter": { "fitsHeight": true } }, "children": [
                  { "name": "Text", "components": { "Text": { "text": "short", "fontSize": 20 } } } ] })");
    // 16 is the padding above and below, 24 the height of a line at font size 20.
    EXPECT_FLOAT_EQ(at<RectTransform>("Note").size().y, 16 + 24);
    at<Text>("Note/Text").text = "now it has become much longer than a line can hold";
    // The text is a plain field, and nothing here settles by hand: an ordinary frame must notice
    // the new text, break it into three lines and pass the height up to the box.
    the<Frame>().advance(0.01f);
    EXPECT_FLOAT_EQ(at<RectTransform>("Note").size().y, 16 + 3 * 24);
}

TEST_F(InterfaceTest, WhatOnlyTurnsOrFadesMovesNoLayout)
{
    // Counts how often its layout is worked out. The test asks only for none or some, so it does
    // not matter how many calls one settling makes.
    struct Counter : LayoutGroup
    {
        int count = 0;
        void arrange(int) override { ++count; }
        void describe(Description& d) { LayoutGroup::describe(d); }
    };
    the<Types>().add<Counter>();
    create(
        R"({ "name": "Row", "components": { "RectTransform": {} }, "children": [{ "name": "Part", "components": { "RectTransform": {} } }] },
              { "name": "Compass", "components": { "Image": {} } })");
    auto& row = at<RectTransform>("Row").object().add<Counter>();
    the<Interface>().settle();
    // The first settling arranges the new group, so the count starts after it.
    row.count = 0;
    at<Image>("Compass").color = {1, 0, 0, 1};
    at<Image>("Compass").object().setLocalRotation(Quat::euler({0, 0, 30}));
    the<Interface>().settle();
    EXPECT_EQ(row.count, 0);
    // Unlike the compass, this part is a child of the group, so moving it must bring the group
    // back to work.
    at<RectTransform>("Row/Part").setAnchoredPosition({7, 0}); // to be put back
    the<Interface>().settle();
    EXPECT_GT(row.count, 0);
}

TEST_F(InterfaceTest, TextBreaksAndAligns)
{
    // Joins the letters and puts a bar wherever the pen moves to another height. Spaces are not
    // among the placed letters, so "one two" reads "onetwo". The cast to char is enough because
    // the text is plain ASCII.
    const auto linesOf = [](const TextLayout& layout) {
        std::string text;
        float line = 0;
        for (const auto& placed : layout.letters) {
            if (!text.empty() && placed.pen.y != line)
                text += '|';
            line = placed.pen.y;
            text += char(placed.letter.code);
        }
        return text;
    };
    const RichText text("one two\nthree-four sesquipedalian");
    // A width of 0 sets no limit, so only the line feed in the text breaks it.
    EXPECT_EQ(linesOf(layoutText(text, 20, false, 0, 0)), "onetwo|three-foursesquipedalian");
    const TextLayout narrow = layoutText(text, 20, false, 65, 1);
    // At 65 units a line breaks at a space, after a hyphen and, where a single word is too wide,
    // between its letters.
    EXPECT_EQ(linesOf(narrow), "one|two|three-|four|sesqui|pedali|an");
    EXPECT_TRUE(narrow.isBroken);
    EXPECT_LE(narrow.size.x, 65);
    const auto& last = narrow.letters.back();
    // The pen stands at the left of the letter, so the width of an "n" is added to reach the end
    // of the line. It meets the full 65 because the last argument, 1, aligns to the right.
    EXPECT_NEAR(last.pen.x + layoutText(RichText("n"), 20, false, 0, 0).size.x, 65, 0.01) << "to the right";
    EXPECT_EQ(layoutText(RichText(""), 20, false, 0, 0).size, Vec2{});
}

TEST_F(InterfaceTest, TagsGiveLooks)
{
    const RichText text(
        "a<b>b</b><color=#11223344>c<color=green>d</color>e</color><sprite name=\"lock\" tint=1><3 <i>ä\xff");
    std::u32string letters;
    for (const auto& letter : text.letters)
        letters += letter.code;
    // The sprite takes one place in the text, U+FFFC. What is no known tag stays as written, like
    // "<3" and "<i>", and the byte that is no valid UTF-8 becomes U+FFFD.
    EXPECT_EQ(letters, U"abcde\ufffc<3 <i>ä\ufffd");
    // A letter keeps only an index into the looks. The indices below count letters without tags: a
    // is 0, b 1, c 2, d 3, e 4, the sprite 5 and "<" 6.
    const auto look = [&](std::size_t i) { return text.looks[text.letters[i].look]; };
    EXPECT_TRUE(!look(0).isBold && look(1).isBold && !look(2).isBold);
    EXPECT_EQ(toColor32(look(2).color), (Color32{0x11, 0x22, 0x33, 0x44}));
    EXPECT_EQ(toColor32(look(3).color), the<ColorNames>()["green"]);
    // Closing green brings back the outer colour, so colours must be kept as a stack.
    EXPECT_EQ(look(4).color, look(2).color);
    EXPECT_EQ(look(5).sprite, Sprite("lock"));
    EXPECT_TRUE(look(5).isTinted && !look(6).hasColor);
}

TEST_F(InterfaceTest, ATextShrinksUntilItFits)
{
    create(R"({ "name": "A", "components": { "RectTransform": { "size": [80, 30] },
                "Text": { "text": "Burglary", "isAutoSized": true, "maxSize": 40, "wraps": false } } })");
    const Text& text = at<Text>("A");
    // Without wrapping the word can fit 80 units only by getting smaller, from 40 to somewhere
    // between 14 and 25.
    EXPECT_LT(text.shownSize(), 25);
    EXPECT_GT(text.shownSize(), 14);
    EXPECT_LE(text.textSize().x, 80);
}

TEST_F(InterfaceTest, AFingerIsHeardInOrder)
{
    // A has no image of its own. Its child Face, though fully transparent, catches the finger, and
    // the events go up to the Listener on A.
    create(
        R"({ "name": "A", "components": { "RectTransform": { "anchors": "bottom left", "size": [100, 100] }, "Listener": {} }, "children": [
                { "name": "Face", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": { "color": "#00000000" } } } ] },
              { "name": "B", "components": { "RectTransform": { "anchors": "bottom left", "position": [200, 0], "size": [100, 100] }, "Image": {}, "Listener": {} } })");
    point(PointerEvent::Down, {50, 50});
    EXPECT_TRUE(the<Pointers>().isOverInterface(7));
    point(PointerEvent::Up, {52, 50});
    EXPECT_EQ(takeLog(), "A.enter A.select A.down A.up A.click A.exit ");

    // Just beside it is meant for it too.
    point(PointerEvent::Down, {106, 50});
    point(PointerEvent::Up, {106, 50});
    EXPECT_EQ(takeLog(), "A.enter A.down A.up A.click A.exit ");

    // Two fingers at once, and one that lets go elsewhere.
    point(PointerEvent::Down, {250, 50}, 1);
    point(PointerEvent::Down, {50, 50}, 2);
    takeLog();
    // Leaving B is heard at once, but B keeps the finger: the up still goes to B, without a click
    // because the finger is elsewhere. A cancelled press also ends with up and without a click.
    point(PointerEvent::Move, {500, 500}, 1);
    EXPECT_EQ(takeLog(), "B.exit ");
    point(PointerEvent::Up, {500, 500}, 1);
    EXPECT_EQ(takeLog(), "B.up ");
    point(PointerEvent::Cancel, {50, 50}, 2);
    EXPECT_EQ(takeLog(), "A.up A.exit ");

    // A is the selected one because finger 2 pressed it last.
    point(PointerEvent::Down, {600, 600});
    EXPECT_EQ(takeLog(), "A.deselect ") << "a tap elsewhere";
    EXPECT_FALSE(the<Pointers>().isOverInterface(7));
}

TEST_F(InterfaceTest, OneTapDoesOneThing)
{
    create(
        R"({ "name": "A", "components": { "RectTransform": { "size": [400, 100] }, "Image": {}, "Listener": {} } })");
    // Taps once at x after the given pause and tells whether that tap clicked. Taking the log also
    // clears it for the next tap.
    const auto clicks = [this](float x, float secondsLater) {
        the<Frame>().advance(secondsLater);
        point(PointerEvent::Down, {x, 360});
        point(PointerEvent::Up, {x, 360});
        return takeLog().find("click") != std::string::npos;
    };
    EXPECT_TRUE(clicks(600, 1));
    EXPECT_TRUE(clicks(600, 0.1f)) << "a stepper goes on";
    // Without this call quick taps all click, as just shown. After it, a tap close by and soon
    // after is dropped: 10 units away and 0.1 s later is, while 0.4 s later or 100 units away is
    // not.
    the<Pointers>().finishTap();
    EXPECT_FALSE(clicks(610, 0.1f)) << "half of a double tap";
    EXPECT_TRUE(clicks(600, 0.4f));
    the<Pointers>().finishTap();
    EXPECT_TRUE(clicks(700, 0.1f)) << "another button";
    the<Pointers>().finishTap();
    EXPECT_TRUE(clicks(700, 0.4f)) << "the same once more";

    clicks(600, 1);
    the<Pointers>().finishTap();
    clicks(750, 0.1f);
    // It is 0.2 s after the finished tap and at the same place. The tap at 750 in between must not
    // make the finished one forgotten.
    EXPECT_FALSE(clicks(600, 0.1f)) << "the other thumb has tapped between both halves";

    point(PointerEvent::Down, {500, 360});
    // The finger lifts only 10 units from where it went down, but it had been 100 away. The
    // farthest point counts, not the last one.
    point(PointerEvent::Move, {600, 360}, 7, {100, 0});
    point(PointerEvent::Move, {510, 360}, 7, {-90, 0});
    point(PointerEvent::Up, {510, 360});
    EXPECT_EQ(takeLog().find("click"), std::string::npos) << "a swipe";

    const auto card = [](const char* name, int x) {
        return std::string(R"({ "name": ")") + name + R"(", "components": { "RectTransform": { "position": [)" +
               std::to_string(x) + R"(, 0], "size": [200, 100] }, "Image": {}, "Listener": {} } })";
    };
    create(card("First", -340) + ',' + card("Second", 0) + ',' + card("Third", 340));
    EXPECT_TRUE(clicks(640, 1));
    // This form names the object that was tapped. The cards have their middles at 300, 640 and
    // 980. Third, the card after Second, refuses a tap 0.1 s later, while First takes one at 0.2
    // s; at 0.4 s Third takes it as well.
    the<Pointers>().finishTap(*the<Interface>().hit({640, 360}));
    EXPECT_FALSE(clicks(980, 0.1f)) << "it has just moved there";
    EXPECT_TRUE(clicks(300, 0.1f));
    EXPECT_TRUE(clicks(980, 0.2f));
}

TEST_F(InterfaceTest, WhatCostsSomethingIsSeenBeforeItIsTapped)
{
    const auto row = [](const std::string& name, const std::string& more) {
        return "{ \"name\": \"" + name +
               "\", \"components\": { \"RectTransform\": { \"size\": [400, 100] }, \"Image\": {}, \"Listener\": {}" +
               more + " } }";
    };
    const auto window = [&](const std::string& contents) {
        return R"({ "name": "Window", "active": false, "components": { "RectTransform": { "size": [400, 100] } }, "children": [)" +
               contents + "] }";
    };
    const std::string offer = row("Buy", R"(, "TapOnPurpose": {})");
    // The rows all lie at the same place, and the last active one is on top. Switching off the top
    // one therefore uncovers the next under a resting finger: Close, then Bought, Sold and Next.
    // Close has no TapOnPurpose and so clicks without any wait.
    create(row("Next", R"(, "TapOnPurpose": { "isRepeated": true })") + ',' +
           row("Sold", R"(, "TapOnPurpose": { "isRepeated": true })") + ',' + row("Bought", R"(, "TapOnPurpose": {})") +
           ',' + row("Close", "") + ',' + window(offer) + ',' + window(offer));
    // Goes in short frames instead of one long one, as time passes in a running game.
    const auto wait = [](float seconds) {
        for (float time = 0; time < seconds; time += 0.05f)
            the<Frame>().advance(0.05f);
    };
    // Cuts out the name between the last space before ".click" and the dot. With no space before
    // it, rfind gives npos, and npos + 1 wraps to 0, the start of the log. Without a click the
    // answer is empty.
    const auto clicked = [this] {
        const std::string log = takeLog();
        const auto end = log.find(".click");
        return end == log.npos ? "" : log.substr(log.rfind(' ', end) + 1, end - log.rfind(' ', end) - 1);
    };
    const auto tapped = [&](float secondsLater, float x = 640) {
        wait(secondsLater);
        point(PointerEvent::Down, {x, 360});
        point(PointerEvent::Up, {x, 360});
        return clicked();
    };
    const auto remove = [this](const char* name) { at<RectTransform>(name).object().setActive(false); };
    EXPECT_EQ(tapped(0.1f), "Close");
    remove("Close");
    // Bought has been in sight for 0.4 s, then 0.8 s, and refuses both times, as the taps come too
    // close together. A pause of 0.6 s without a tap is enough.
    EXPECT_EQ(tapped(0.4f), "") << "a hasty second tap";
    EXPECT_EQ(tapped(0.4f), "") << "and a third";
    EXPECT_EQ(tapped(0.6f), "Bought");
    EXPECT_EQ(tapped(0.1f), "Bought") << "once more";
    remove("Bought");
    for (int i = 0; i < 3; ++i)
        EXPECT_EQ(tapped(0.4f), "");
    // Pauses of 0.4 s alone would not do, but by now Sold has been in sight for 1.6 s, and then it
    // takes a hasty tap too.
    EXPECT_EQ(tapped(0.4f), "Sold") << "impatient, but not for ever";
    remove("Sold");
    // Next was uncovered just as freshly as Bought was before, yet it takes the first tap after
    // 0.4 s. It and Sold, which was tapped last, both have isRepeated.
    EXPECT_EQ(tapped(0.4f), "Next") << "one after another";

    // The second half of a double tap is a hasty one, too, and what is sold may lie a little beside it.
    at<RectTransform>("Sold").object().setActive(true);
    // Sold now spans x 650 to 1050, so a tap at 640 falls 10 units beside it and one at 670 falls
    // on it. All three taps come within 0.85 s after Close has gone, and none may count.
    at<RectTransform>("Sold").setAnchoredPosition({210, 0});
    at<RectTransform>("Close").object().setActive(true);
    EXPECT_EQ(tapped(2.5f), "Close");
    the<Pointers>().finishTap();
    remove("Close");
    EXPECT_EQ(tapped(0.25f), "");
    EXPECT_EQ(tapped(0.3f), "");
    EXPECT_EQ(tapped(0.3f, 670), "");
    remove("Sold");

    at<RectTransform>("Bought").object().setActive(true);
    wait(2.5f);
    EXPECT_EQ(tapped(0.1f), "Bought");
    // The row ends at 840, so this tap is 5 units outside and is still meant for Bought.
    EXPECT_EQ(tapped(0.1f, 845), "Bought") << "a little beside it";
    // While finger 1 holds the button, a tap of another finger on it does nothing. The click comes
    // when finger 1 lifts.
    point(PointerEvent::Down, {640, 360}, 1);
    EXPECT_EQ(tapped(0.1f), "") << "another finger holds it";
    point(PointerEvent::Up, {640, 360}, 1);
    EXPECT_EQ(clicked(), "Bought");
    // The same button number 1, but from the mouse: holding it must not keep a finger from
    // tapping.
    the<Pointers>().handle({PointerEvent::Down, false, 1, {640, 360}, {}});
    EXPECT_EQ(tapped(0.1f), "Bought") << "beside the right button of the mouse";
    the<Pointers>().handle({PointerEvent::Up, false, 1, {640, 360}, {}});
    takeLog();

    // Each offer has a window of its own.
    std::vector<Object*> windows;
    // Both windows have the same name, so a path can't tell them apart; they are gathered in order
    // instead.
    for (const auto& child : the<Scenes>().findPath("Canvas")->children())
        if (child->name == "Window")
            windows.push_back(child.get());
    windows[0]->setActive(true);
    the<Pointers>().finishTap();
    wait(0.1f);
    // The press comes before the offer may be tapped and is not passed on yet. It is kept rather
    // than lost: by the time the finger lifts, the offer has been in sight long enough and the
    // click counts.
    point(PointerEvent::Down, {640, 360});
    EXPECT_EQ(takeLog().find("Buy.down"), std::string::npos) << "too early";
    wait(1.5f);
    point(PointerEvent::Up, {640, 360});
    EXPECT_EQ(clicked(), "Buy") << "but held until it counted";
    windows[0]->setActive(false);
    windows[1]->setActive(true);
    EXPECT_EQ(tapped(0.1f), "");
    // This Buy is another object than the one just tapped, in a window of its own. It refuses the
    // tap after 0.1 s but takes the one at 0.4 s, sooner than Bought did when it was new to the
    // player.
    EXPECT_EQ(tapped(0.3f), "Buy") << "the same button";
}

TEST_F(InterfaceTest, AThumbThatLooksAroundAnswersNoWindowThatComesUnasked)
{
    create(
        R"({ "name": "Caught", "components": { "RectTransform": {}, "TapOnPurpose": { "comesUnasked": true } }, "children": [
                { "name": "Jail", "components": { "RectTransform": { "size": [400, 100] }, "Image": {}, "Listener": {} } } ] })");
    // Puts a finger down, lets it slip sideways, rests for a while and lifts it. The slip lies
    // before the rest, so the frame sees the finger already moved.
    const auto clicks = [this](float slip, float restSeconds) {
        point(PointerEvent::Down, {640, 360});
        point(PointerEvent::Move, {640 + slip, 360});
        the<Frame>().advance(restSeconds);
        point(PointerEvent::Up, {640 + slip, 360});
        return takeLog().find("click") != std::string::npos;
    };
    the<Frame>().advance(0.4f);
    // The finger went down 0.4 s after the window came. Although it lifts only at 1.1 s, it is the
    // early press that counts against it.
    EXPECT_FALSE(clicks(5, 0.7f)) << "it has rested there since before he could read";
    the<Frame>().advance(0.55f);
    // About 1.65 s after the window came, a slip of 25 still means looking around, while one of 15
    // passes for a tap. A second later 25 is forgiven as well.
    EXPECT_FALSE(clicks(25, 0.1f)) << "it corrects the view";
    EXPECT_TRUE(clicks(15, 0.1f)) << "it rolls a little";
    the<Frame>().advance(1);
    EXPECT_TRUE(clicks(25, 0.1f)) << "he knows by now what it is";

    Object& window = at<RectTransform>("Caught").object();
    // Hiding and showing it starts the count anew. A press at 0.7 s is late enough, where the one
    // at 0.4 s was not.
    window.setActive(false);
    window.setActive(true);
    the<Frame>().advance(0.7f);
    EXPECT_TRUE(clicks(5, 0.4f)) << "he waits for it";
}

TEST_F(InterfaceTest, WhatItTakesDoesNotReachTheWorld)
{
    create(
        R"({ "name": "A", "components": { "RectTransform": { "anchors": "bottom left", "size": [100, 100] }, "Image": {} } })");
    Input& input = the<Input>();
    for (const float x : {50.f, 150.f}) {
        // Here the events go through Input and need a frame to take effect, unlike those of
        // point(). A ends at x 100, so 50 lies on it and 150 beside it.
        input.post({PointerEvent::Down, false, 0, {x, 50}, {}});
        the<Frame>().advance(0.02f);
        EXPECT_EQ(input.isTaken(MouseButton::Left), x < 100);
        EXPECT_EQ(input.isInterfaceAt(input.pointerPosition()), x < 100);
        input.post({PointerEvent::Up, false, 0, {x, 50}, {}});
        the<Frame>().advance(0.02f);
    }
    // What was pressed is let go, though the world has the mouse by then.
    input.post({PointerEvent::Down, false, 0, {50, 50}, {}});
    the<Frame>().advance(0.02f);
    // Locking gives the mouse to the world while A still holds the press. The release must end
    // that press all the same.
    input.lockPointer(true);
    input.post({PointerEvent::Up, false, 0, {50, 50}, {}});
    the<Frame>().advance(0.02f);
    input.lockPointer(false);
    input.post({PointerEvent::Move, false, -1, {150, 50}, {100, 0}});
    the<Frame>().advance(0.02f);
    // The whole movement arrives, so the interface holds the mouse no longer.
    EXPECT_EQ(input.mouseDelta().x, 100);
}

TEST_F(InterfaceTest, TheTopmostIsHit)
{
    const auto full = [](const std::string& name, const std::string& more) {
        return "{ \"name\": \"" + name +
               "\", \"components\": { \"RectTransform\": { \"anchors\": \"fill\", \"size\": [0, 0] }, " +
               "\"Image\": {}" + more + " } }";
    };
    create(full("Low", "") + ',' + full("High", R"(, "Canvas": { "overridesSorting": true, "sortOrder": 5 })") + ',' +
           full("Last", R"(, "CanvasGroup": {})"));
    const auto hit = [] { return the<Interface>().hit({100, 100})->name; };
    // High comes before Last among the children, but its own canvas with sort order 5 lifts it
    // above.
    EXPECT_EQ(hit(), "High");
    at<Canvas>("High").setEnabled(false);
    // With its canvas off, High is out of reach altogether: when Last lets the pointer through as
    // well, Low is hit and not High.
    EXPECT_EQ(hit(), "Last");
    at<CanvasGroup>("Last").blocksPointer = false;
    EXPECT_EQ(hit(), "Low");
    at<Image>("Low").catchesPointer = false;
    EXPECT_EQ(the<Interface>().hit({100, 100}), nullptr);
    // Finding an element gives its middle and does not depend on catching the pointer, which Low
    // has just stopped doing.
    EXPECT_EQ(the<Interface>().findElement("Canvas/Low"), (Vec2{640, 360}));
    EXPECT_FALSE(the<Interface>().findElement("High"));
}

TEST_F(InterfaceTest, AListScrollsUnderTheFinger)
{
    create(
        R"({ "name": "List", "components": { "RectTransform": { "size": [200, 200] }, "Image": {}, "Mask": {}, "ScrollView": { "content": "List/Content" } }, "children": [
                { "name": "Content", "components": { "RectTransform": { "anchors": "top wide", "size": [0, 600] }, "VerticalLayout": { "expandsWidth": true, "expandsHeight": true } }, "children": [
                  { "name": "A", "components": { "Image": {}, "Listener": {} } }, { "name": "B", "components": { "Image": {}, "Listener": {} } } ] } ] })");
    ScrollView& list = at<ScrollView>("List");
    // 1 is the top and 0 the bottom. The content is 600 high in a view of 200, so the whole way
    // from 1 to 0 is 400 units; A and B take 300 each.
    EXPECT_EQ(list.position(), (Vec2{0, 1}));
    point(PointerEvent::Down, {640, 300});
    for (float y = 320; y <= 400; y += 20) {
        point(PointerEvent::Move, {640, y});
        the<Frame>().advance(0.02f);
    }
    // The finger moved 100, but the first 20 only turn the press into a drag. 80 of 400 units make
    // 0.2.
    EXPECT_FLOAT_EQ(list.position().y, 0.8f);
    point(PointerEvent::Down, {700, 300}, 8);
    point(PointerEvent::Move, {700, 400}, 8);
    point(PointerEvent::Up, {700, 400}, 8);
    point(PointerEvent::Move, {640, 400});
    EXPECT_FLOAT_EQ(list.position().y, 0.8f) << "it follows one finger";
    point(PointerEvent::Up, {640, 400});
    // Once the drag begins, A loses the press and hears up without a click. The second finger
    // enters and leaves A but does not press it while the list is held.
    EXPECT_EQ(takeLog(), "A.enter A.select A.down A.up A.deselect A.enter A.exit A.exit ") << "no click";
    the<Frame>().advance(0.02f);
    // The list keeps the speed of the finger after it lifts.
    EXPECT_LT(list.position().y, 0.8f) << "it glides on";
    const float place = list.position().y;
    point(PointerEvent::Down, {640, 400});
    point(PointerEvent::Up, {640, 400});
    the<Frame>().advance(0.02f);
    EXPECT_EQ(list.position().y, place) << "a touch stops it";
    EXPECT_THAT(takeLog(), testing::Not(testing::HasSubstr("down"))) << "and means nothing else";
    // Ten seconds are more than enough for it to come to rest, and it must not run past the
    // bottom.
    for (int i = 0; i < 100; ++i)
        the<Frame>().advance(0.1f);
    EXPECT_GE(list.position().y, 0);
    const float rest = list.position().y;
    point(PointerEvent::Down, {640, 300});
    // 14 units are fewer than the 20 that start a drag, so the list stays and the tap clicks.
    point(PointerEvent::Move, {640, 314});
    point(PointerEvent::Up, {640, 314});
    EXPECT_EQ(list.position().y, rest) << "a finger slips";
    EXPECT_THAT(takeLog(), testing::HasSubstr("click"));
    // Added just now, so the element does not take taps yet. The list must still wait for 20 units
    // before it follows: 12 and 17 leave it, 20 and beyond move it.
    the<Interface>().hit({640, 300})->add<TapOnPurpose>();
    point(PointerEvent::Down, {640, 300});
    for (const float y : {312, 317})
        point(PointerEvent::Move, {640, y});
    EXPECT_EQ(list.position().y, rest) << "also on what takes no tap yet";
    for (const float y : {320, 400})
        point(PointerEvent::Move, {640, y});
    point(PointerEvent::Up, {640, 400});
    const float flicked = list.position().y;
    the<Frame>().advance(0.06f);
    // No frame passed between press and release, so the speed must come from the movements
    // themselves and not from a frame's share of them.
    EXPECT_LT(list.position().y, flicked) << "a whole flick in one slow frame";
    list.stop();
    list.setPosition({0, 0.5f});
    EXPECT_FLOAT_EQ(list.position().y, 0.5f);
    list.scrollTo(at<RectTransform>("List/Content/B"), 0);
    // B is brought to the middle of the view. Its middle lies 450 below the top of the content, so
    // the view starts at 350, and 1 - 350 / 400 = 0.125. The 0 makes it go there at once.
    EXPECT_FLOAT_EQ(list.position().y, 0.125f);
    // The view ends at y 460. The content reaches above that now, but what the mask cuts off
    // catches nothing.
    EXPECT_EQ(the<Interface>().hit({640, 480}), nullptr) << "what the mask hides";
}

TEST_F(InterfaceTest, ASliderFollowsTheFingerWhileItsGroupsAllowIt)
{
    create(
        R"({ "name": "Group", "components": { "RectTransform": { "anchors": "bottom left", "size": [200, 20] }, "CanvasGroup": {} }, "children": [
                { "name": "Slider", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": {}, "Slider": { "maxValue": 10, "isWhole": true } } } ] })");
    Owner owner;
    std::string log;
    at<Slider>("Group/Slider").onChange.connect(owner, [&](float value) { log += std::to_string(int(value)) + ' '; });
    const auto pull = [&] {
        point(PointerEvent::Down, {82, 10});
        point(PointerEvent::Move, {150, 10});
        point(PointerEvent::Up, {150, 10});
    };
    pull();
    // The slider is 200 wide and goes to 10, so 82 gives 4.1 and 150 gives 7.5, rounded to 4 and
    // 8. Lifting the finger reports nothing more.
    EXPECT_EQ(log, "4 8 ");
    at<CanvasGroup>("Group").setInteractable(false);
    the<Frame>().advance(0.2f);
    // The group is switched off, but it is the slider's image that pales, so the state must reach
    // the children of the group.
    EXPECT_EQ(at<Image>("Group/Slider").tint.a, 0.5f) << "it pales";
    pull();
    EXPECT_EQ(log, "4 8 ");
}

TEST_F(InterfaceTest, AnimationsPlayFromTheStateAtRest)
{
    create(R"({ "name": "A", "components": { "RectTransform": { "position": [10, 0] } } })");
    Object& element = at<RectTransform>("A").object();
    // Taken before anything moves, because every animation below is reckoned from it. Taken in the
    // middle of one, it would pass off a place on the way as the place at rest.
    const UiState rest = stateOf(element);
    int completed = 0;
    const auto count = [&] { ++completed; };

    UiAnimation show{.type = UiAnimation::Type::Show};
    EXPECT_FALSE(show.isEnabled());
    show.move = {.isEnabled = true, .from = {0, -50, 0}, .duration = 1, .ease = Ease::Linear};
    play(element, element, show, UiAnimation::Part::Move, rest, false, count);
    the<Frame>().advance(0.5f);
    // The start lies 50 below the place at rest; half of the way is left after half of the second,
    // so y is -25.
    EXPECT_EQ(element.localPosition(), (Vec3{10, -25, 0}));
    // With true it jumps to its end at once. The animation still running on the same part is
    // replaced, and its callback is called too, so nobody waits for it in vain.
    play(element, element, show, UiAnimation::Part::Move, rest, true, count);
    EXPECT_EQ(element.localPosition(), rest.position);
    EXPECT_EQ(completed, 2) << "the first one too";

    const UiAnimation& fade = *the<UiAnimationPresets>().find(UiAnimation::Type::Hide, "Fade", "OutFast");
    play(element, element, fade, UiAnimation::Part::Fade, rest, true);
    // The JSON gives A no CanvasGroup, so playing a fade has to add one.
    EXPECT_EQ(at<CanvasGroup>("A").alpha, 0);
    // A preset is found by its type as well as by its names; the same names under another type
    // find nothing.
    EXPECT_EQ(the<UiAnimationPresets>().find(UiAnimation::Type::Show, "Fade", "OutFast"), nullptr);

    UiAnimation punch{.type = UiAnimation::Type::Punch};
    punch.scale = {.isEnabled = true, .from = {}, .to = {0.5f, 0.5f, 1}, .duration = 0.6f};
    play(element, element, punch, UiAnimation::Part::Scale, rest, false);
    the<Frame>().advance(0.1f);
    // A punch goes out and comes back: the scale drops early on and is 1 again once its 0.6 s are
    // over.
    EXPECT_LT(element.localScale().x, 0.8f);
    the<Frame>().advance(0.6f);
    EXPECT_NEAR(element.localScale().x, 1, 1e-5);
}

TEST_F(InterfaceTest, AnAuthoredTweenPausesAndStops)
{
    create(
        R"({ "name": "A", "components": { "RectTransform": {}, "TweenAnimation": { "by": [8, 0, 0], "ease": "Linear", "loops": -1, "isBackAndForth": true, "isRealTime": true } } })");
    TweenAnimation& animation = at<TweenAnimation>("A");
    const auto x = [&] { return animation.object().localPosition().x; };
    the<Frame>().advance(0.75f);
    // 0.75 of the way to 8 is 6. After the pause the tween stands at 1.25 s, a quarter of the way
    // back, which is 6 again. Stopping, unlike pausing, puts the element back at its start.
    EXPECT_FLOAT_EQ(x(), 6);
    animation.pause();
    the<Frame>().advance(0.1f);
    EXPECT_FLOAT_EQ(x(), 6);
    animation.play();
    the<Frame>().advance(0.5f);
    EXPECT_FLOAT_EQ(x(), 6) << "on the way back";
    animation.stop();
    EXPECT_FLOAT_EQ(x(), 0);
}

TEST_F(InterfaceTest, AFrameKeepsTheWidthOfItsEdges)
{
    Screen screen;
    DrawList list;
    Painter painter(list, screen);
    const Sprite picture(Picture(40, 40));
    painter.frame({0, 0, 200, 100}, *picture.get(), {"", 10, 20, 5, 5}, {1, 1, 1, 1});
    // The edges divide the picture into nine parts of four vertices. This has to hold before the
    // middle part, number 4, is read at 16 to 19.
    ASSERT_EQ(list.vertices.size(), 9 * 4u);
    const DrawList::Vertex &low = list.vertices[4 * 4], &high = list.vertices[4 * 4 + 3]; // of the part in the middle
    // Left and right edges keep their 10 and 20 units and the other two their 5, so the middle
    // stretches from (10, 5) to (180, 95).
    EXPECT_EQ(low.place, (Vec2{10, 5}));
    EXPECT_EQ(high.place, (Vec2{180, 95}));
    // Of the 40 by 40 picture the middle keeps 40 - 30 = 10 across and 40 - 10 = 30 down. Texture
    // y grows downwards, so here low comes before high.
    EXPECT_FLOAT_EQ((high.texture.x - low.texture.x) * Atlas::size, 10);
    EXPECT_FLOAT_EQ((low.texture.y - high.texture.y) * Atlas::size, 30);
}

TEST_F(InterfaceTest, FingersOnTheScreenDoActions)
{
    the<Actions>().load(parseJson(R"({ "players": { "MainPlayer": 0 }, "actions": [
        { "id": 0, "name": "Right", "type": "Axis", "bindings": ["Control 0"] },
        { "id": 1, "name": "Ahead", "type": "Axis", "bindings": ["Control 1"] },
        { "id": 2, "name": "Turn", "type": "Axis", "bindings": ["Control 2"] },
        { "id": 3, "name": "Crouch", "bindings": ["Control 5"] },
        { "id": 4, "name": "Use", "bindings": ["Control 6"] } ] })"),
                        "test");
    create(
        R"({ "name": "Look", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": {}, "TouchLook": {} }, "children": [
                { "name": "Use", "components": { "RectTransform": { "size": [100, 100] }, "Image": {}, "TouchButton": { "element": 6, "isTapped": true } } } ] },
              { "name": "Stick", "components": { "RectTransform": { "anchors": "bottom left", "size": [100, 100] }, "Image": {}, "TouchStick": { "knob": "Stick/Knob" } }, "children": [
                { "name": "Knob", "components": { "RectTransform": { "size": [40, 40] } } } ] },
              { "name": "Crouch", "components": { "RectTransform": { "anchors": "bottom right", "size": [100, 100] }, "Image": {}, "TouchButton": { "element": 5 } } })");
    const InputPlayer& player = *the<Actions>().player("MainPlayer");
    const auto frame = [] { the<Frame>().advance(1 / 60.f); };
    frame();
    point(PointerEvent::Down, {75, 50}, 1);
    point(PointerEvent::Down, {1200, 50}, 2);
    point(PointerEvent::Down, {600, 300}, 3);
    point(PointerEvent::Move, {612, 300}, 3, {12, 0});
    point(PointerEvent::Down, {1250, 50}, 4); // beside the one that holds it
    point(PointerEvent::Up, {1250, 50}, 4);
    frame();
    // The stick's middle is at (50, 50) and its radius 50, so 75 is halfway to the right. Finger 3
    // gives its movement of 12 to the view, and finger 4 lifting from Crouch does not release it,
    // since finger 2 still holds it.
    EXPECT_FLOAT_EQ(player.axis(0), 0.5f);
    EXPECT_FLOAT_EQ(player.axis(1), 0);
    EXPECT_NEAR(player.axis(2), 12, 0.01);
    EXPECT_TRUE(player.isHeld(3));
    EXPECT_EQ(at<RectTransform>("Stick/Knob").anchoredPosition(), (Vec2{25, 0}));
    point(PointerEvent::Up, {75, 50}, 1);
    point(PointerEvent::Up, {1200, 50}, 2);
    frame();
    EXPECT_EQ(player.axis(0), 0);
    EXPECT_EQ(player.axis(2), 0) << "the finger rests";
    EXPECT_FALSE(player.isHeld(3));

    // A tap may tremble; a finger that goes on looks around.
    point(PointerEvent::Down, {640, 360}, 4);
    point(PointerEvent::Move, {643, 360}, 4, {3, 0});
    frame();
    // A tapped button acts when the finger lifts, not when it goes down, since until then the
    // finger might be about to look around.
    EXPECT_FALSE(player.isHeld(4));
    point(PointerEvent::Up, {643, 360}, 4);
    frame();
    EXPECT_TRUE(player.isHeld(4));
    // The 3 units of the tremble do not turn the view. In the second try 20 units are too many for
    // a tap, and the view gets all 20.
    EXPECT_EQ(player.axis(2), 0);
    point(PointerEvent::Down, {640, 360}, 4);
    point(PointerEvent::Move, {660, 360}, 4, {20, 0});
    point(PointerEvent::Up, {660, 360}, 4);
    frame();
    EXPECT_FALSE(player.isHeld(4));
    EXPECT_NEAR(player.axis(2), 20, 0.01);
    // A finger that slips while its button hides looks around, and holds the button no more.
    point(PointerEvent::Down, {1200, 50}, 2);
    frame();
    EXPECT_TRUE(player.isHeld(3));
    at<TouchButton>("Crouch").setVisible(false);
    // Once hidden, the button no longer catches the finger, and Look, which lies below it, does.
    EXPECT_EQ(the<Interface>().hit({1200, 50})->name, "Look");
    point(PointerEvent::Move, {1220, 50}, 2, {20, 0});
    frame();
    EXPECT_FALSE(player.isHeld(3));
    EXPECT_NEAR(player.axis(2), 20, 0.01);
    point(PointerEvent::Up, {1220, 50}, 2);

    // A thumb that slips while its stick is hidden waits for it, and another one until the first one lifts.
    Object& hidden = at<TouchStick>("Stick").object();
    point(PointerEvent::Down, {90, 50}, 1);
    hidden.setActive(false);
    frame();
    point(PointerEvent::Move, {70, 50}, 1, {-20, 0});
    hidden.setActive(true);
    frame();
    point(PointerEvent::Down, {50, 75}, 2);
    frame();
    // Finger 1 slipped to x 70 while the stick was away, and (70 - 50) / 50 = 0.4. The press of
    // finger 2 waits and takes over when finger 1 lifts, giving (75 - 50) / 50 = 0.5 upwards.
    EXPECT_FLOAT_EQ(player.axis(0), 0.4f);
    point(PointerEvent::Up, {70, 50}, 1);
    frame();
    frame();
    EXPECT_FLOAT_EQ(player.axis(0), 0);
    EXPECT_FLOAT_EQ(player.axis(1), 0.5f);
    point(PointerEvent::Up, {50, 75}, 2);

    // A thumb on the stick walks on after a change of scene.
    point(PointerEvent::Down, {75, 50}, 1);
    point(PointerEvent::Move, {75, 75}, 1, {0, 25});
    // Takes the whole canvas with it, so references to its objects, such as hidden, must not be
    // used from here on. Finger 1 stays down: the new stick has to find it without a new press.
    at<TouchStick>("Stick").object().parent()->destroyNow();
    frame();
    frame();
    EXPECT_EQ(player.axis(1), 0);
    create(
        R"({ "name": "Ground", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Image": {} } },
           { "name": "Stick", "components": { "RectTransform": { "anchors": "bottom left", "size": [100, 100] }, "Image": {}, "TouchStick": {} } })");
    frame();
    frame();
    EXPECT_FLOAT_EQ(player.axis(1), 0.5f);
    point(PointerEvent::Down, {20, 50}, 2);
    point(PointerEvent::Up, {20, 50}, 2);
    frame();
    EXPECT_FLOAT_EQ(player.axis(1), 0.5f) << "another finger beside it means nothing";

    // While it is hidden, one thumb stays where it was and one waits there.
    Object& stick = at<TouchStick>("Stick").object();
    stick.setActive(false);
    frame();
    EXPECT_EQ(player.axis(1), 0);
    stick.setActive(true);
    frame();
    frame();
    EXPECT_FLOAT_EQ(player.axis(1), 0.5f) << "it walks on";
    point(PointerEvent::Up, {75, 75}, 1);
    stick.setActive(false);
    // This press begins on Ground while the stick is away. Showing the stick does not yet make it
    // walk, unlike the finger that had held the stick before; the next movement does.
    point(PointerEvent::Down, {60, 50}, 1);
    point(PointerEvent::Move, {60, 80}, 1); // on what can't be dragged
    stick.setActive(true);
    frame();
    frame();
    EXPECT_EQ(player.axis(0), 0) << "it only rests";
    point(PointerEvent::Move, {50, 75}, 1);
    frame();
    EXPECT_FLOAT_EQ(player.axis(1), 0.5f);
}

TEST_F(InterfaceTest, AFilmRunsRoundAndRoundAndLeavesNothing)
{
    const std::string folder = testing::TempDir() + "film_test." + std::to_string(getpid());
    // Has to point to the new folder before the film is asked for.
    the<Folders>().shipped = folder;
    for (const char* name : {"a", "b"})
        replaceFile(folder + "/film/" + name + ".png", encodePng(Picture(2, 1)));
    Object& canvas = create(R"({ "name": "Player", "components": { "FilmPlayer": { "screen": "Screen" } } },
                               { "name": "Screen", "active": false, "components": { "Image": {} } })");
    auto& player = *canvas.allBelow<FilmPlayer>().at(0);
    const Image& screen = *player.screen;

    player.play("film");
    // The pictures are loaded by then, so what follows depends on the frames alone. The tiny frame
    // lets the film begin before the full tenths are counted.
    the<Workers>().finish();
    the<Frame>().advance(0.001f);
    the<Frame>().advance(0.1f); // a film shows ten pictures a second
    EXPECT_TRUE(screen.object().isActive());
    EXPECT_EQ(screen.sprite.name(), "film/a");
    the<Frame>().advance(0.1f);
    EXPECT_EQ(screen.sprite.name(), "film/b");
    the<Frame>().advance(0.1f);
    // Two pictures make one round, so the third tenth shows the first one again.
    EXPECT_EQ(screen.sprite.name(), "film/a");

    player.stop();
    EXPECT_FALSE(screen.object().isActive());
    // Stopping also lets go of the pictures, so that a film does not stay in memory after it was
    // shown.
    EXPECT_EQ(loadedAsset<Picture>("film/a"), nullptr);
    std::filesystem::remove_all(folder);
}
