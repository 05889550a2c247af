/*
 * Tests tooltips, which open and close with the pointer, and nametags, which follow a thing in the
 * world and stop at the edge of the screen. Their templates are loaded while frames go by, so a
 * request can outlive the finger or the thing it was meant for, and several tests aim at that gap.
 * Positions are compared as numbers on a screen of 1280 x 720 whose middle is the origin for
 * tooltips and nametags, while pointer events count from the lower left corner. Objects are used
 * again where possible, which the counts check.
 */
#include "WindowsTest.h"
#include "XGUI/Nametags/XAttacher3D.h"
#include "XGUI/Nametags/XNametag.h"
#include "XGUI/Nametags/XNametagManager.h"
#include "XGUI/Tooltips/XTooltip.h"
#include "XGUI/Tooltips/XTooltipContent.h"
#include "XGUI/Tooltips/XTooltipManager.h"
#include "XGUI/Utils/LineUtil.h"
#include "XGUI/XButton.h"
#include "engine/render/camera.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Where all tooltips and nametags of these tests stand.
template <class View>
std::vector<View*> All()
{
    return the<Scenes>().findPath("Others")->allBelow<View>();
}

// ------------------------------------------------------------------------------------------------------------ tooltips

struct Tooltips : WindowsTest
{
    Object& icon = *the<Scenes>().findPath("Icon/Tipped"); // 100 x 50, below the middle of the screen

    // Runs one frame after the event, so the reaction to it has begun before the next event is
    // sent.
    static void Press(float x, float y, PointerEvent::Kind kind)
    {
        the<Pointers>().handle({kind, true, 7, {x, y}, {}});
        Run();
    }
    static void Tap(float x, float y)
    {
        Press(x, y, PointerEvent::Down);
        Press(x, y, PointerEvent::Up);
    }
    // Lets a second pass first, so that appearing or vanishing is over. Hidden tooltips remain in
    // the scene and are skipped; two visible ones would run together in the text and fail the
    // comparison.
    static std::string Shown()
    {
        Run(20);
        std::string shown;
        for (const XTooltip* const tooltip : All<XTooltip>())
            if (tooltip->isVisible())
                shown += tooltip->labels[0]->text + '|' + tooltip->labels[1]->text;
        return shown;
    }
};

TEST_F(Tooltips, StayFromATapToTheNext)
{
    the<XTooltipManager>().Set(icon, "Tip").SetLabelsTexts({"Lockpick"});
    // The middle of the screen is (640, 360), so this is the centre of the icon, 200 below it.
    Tap(640, 160);
    RunUntil([] { return !All<XTooltip>().empty() && All<XTooltip>()[0]->isVisible(); });
    EXPECT_EQ(Shown(), "Lockpick|text"); // what is not set is as in the template
    const Vec2 place = All<XTooltip>()[0]->rectTransform().anchoredPosition();
    // The tooltip stands on the upper edge of the icon: -200 + 50 / 2 = -175. The tolerance of 3
    // allows for the movement of the pressed icon.
    EXPECT_LT(length(place - Vec2{0, -175}), 3); // the icon moves under the finger
    // Taps on the same icon alternate between hiding and showing, and a tap elsewhere hides too.
    Tap(640, 160);
    EXPECT_EQ(Shown(), "");
    Tap(640, 160);
    EXPECT_EQ(Shown(), "Lockpick|text");
    Tap(10, 10);
    EXPECT_EQ(Shown(), "");
    // Holding shows the tooltip before the finger is lifted. As the finger leaves the icon before
    // it is released, this does not count as a tap and the tooltip goes.
    Press(640, 160, PointerEvent::Down);
    EXPECT_EQ(Shown(), "Lockpick|text");
    Press(10, 10, PointerEvent::Move);
    Press(10, 10, PointerEvent::Up);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(All<XTooltip>().size(), 1u);
}

TEST_F(Tooltips, OfAButtonStayToo)
{
    // The button handles the same pointer events; the tooltip must open and close as it does
    // without one.
    icon.add<XButton>();
    the<XTooltipManager>().Set(icon, "Tip").SetLabelsTexts({"Lockpick"});
    Tap(640, 160);
    RunUntil([] { return !All<XTooltip>().empty(); });
    EXPECT_EQ(Shown(), "Lockpick|text");
    Tap(640, 160);
    EXPECT_EQ(Shown(), "");
}

TEST_F(Tooltips, GoWithTheirElementAndServeTheNext)
{
    the<XTooltipManager>().Set(icon, "Tip");
    Press(640, 160, PointerEvent::Down); // only a look: it is over before the tooltip is there
    Press(10, 10, PointerEvent::Move);
    Press(10, 10, PointerEvent::Up);
    // The tooltip arrives after the finger has gone, so it must be kept hidden although it was
    // asked for.
    RunUntil([] { return !All<XTooltip>().empty(); });
    EXPECT_EQ(Shown(), "");

    // The copy brings its tooltip settings along. At 200 above the middle it is hit at y = 360 +
    // 200 = 560.
    Object& other = icon.clone(icon.parent());
    other.find<RectTransform>()->setAnchoredPosition({0, 200});
    Tap(640, 160);
    EXPECT_EQ(Shown(), "title|text");
    icon.destroy();
    EXPECT_EQ(Shown(), "");
    Tap(640, 560);
    EXPECT_EQ(Shown(), "title|text");
    // The tooltip of the destroyed icon serves the copy, so there is still one.
    EXPECT_EQ(All<XTooltip>().size(), 1u);
}

TEST_F(Tooltips, GoWhenTheirListMovesOrTheyAreHidden)
{
    Object& list = Object::create("List", icon.parent());
    list.add<RectTransform>().setSizeDelta({1000, 700});
    Object& content = Object::create("Content", &list);
    // Twice the height of the list, 1400 against 700, so there is room to scroll. The icon keeps
    // its world position when it moves in and is still hit at (640, 160).
    content.add<RectTransform>().setSizeDelta({1000, 1400});
    list.add<ScrollView>().content = content.find<RectTransform>();
    icon.setParent(&content, Object::Keep::World);
    the<XTooltipManager>().Set(icon, "Tip");

    Tap(640, 160);
    RunUntil([] { return !All<XTooltip>().empty() && All<XTooltip>()[0]->isVisible(); });
    // Down at 160, then dragged to 170 and 190: the list scrolls by 30 and takes the icon along,
    // which is why the later taps are at 190.
    for (const float y : {160.f, 170.f, 190.f})
        Press(640, y, y == 160 ? PointerEvent::Down : PointerEvent::Move);
    EXPECT_EQ(Shown(), "") << "it would stay behind";
    Press(640, 190, PointerEvent::Up);
    EXPECT_EQ(Shown(), "");

    Tap(640, 190);
    EXPECT_EQ(Shown(), "title|text");
    // Hiding has to reset the tooltip as well. If it still counted as open, the first tap after
    // reactivation would close it instead of showing it.
    icon.setActive(false);
    EXPECT_EQ(Shown(), "");
    icon.setActive(true);
    Tap(640, 190);
    EXPECT_EQ(Shown(), "title|text") << "at the first tap";
}

TEST_F(Tooltips, StandBesideTheirElementWithinTheScreen)
{
    using enum XTooltipAnchor;
    XTooltip& tooltip = *Await(the<XTooltipManager>().GetTooltip("Tip")); // 200 x 100
    const Rect middle{-10, -10, 20, 20}, right{600, 200, 20, 20};
    // Rectangles are x, y, width and height from the middle of the screen, whose right edge is at
    // 640. In the first case a tooltip of 200 centred at 610 would reach 710, so it moves left to
    // 540. With Right it would begin at 620 and end at 820, so it begins at 440 instead.
    const struct
    {
        XTooltipAnchor anchor;
        Rect beside;
        Vec2 place, pivot;
    } cases[] = {
        // clang-format off
        {Auto,       right,  {540, 200}, {0.5f, 1}}, // below what is above the middle, and not beyond the edge
        {Auto,       middle, {0, -10},   {0.5f, 1}},
        {Top,        middle, {0, 10},    {0.5f, 0}},
        {TopRight,   middle, {10, 10},   {0, 0}},
        {BottomLeft, middle, {-10, -10}, {1, 1}},
        {Right,      right,  {440, 210}, {0, 0.5f}},
        // clang-format on
    };
    for (const auto& each : cases) {
        // The placement is read without running a frame, so SetAnchor must apply it directly.
        tooltip.SetAnchor(each.anchor, each.beside);
        EXPECT_EQ(tooltip.rectTransform().pivot(), each.pivot) << textOf(each.anchor);
        EXPECT_EQ(tooltip.rectTransform().anchoredPosition(), each.place) << textOf(each.anchor);
    }
}

// ------------------------------------------------------------------------------------------------------------ nametags

struct Nametags : WindowsTest
{
    XNametagManager& manager = the<XNametagManager>();
    Object& chest = Object::create("Chest");

    // Nametags are placed by projecting world positions, so a camera is needed; the frame lets it
    // take effect before the first tag is asked for.
    Nametags()
    {
        Object::create("Camera").add<VirtualCamera>(); // at the origin, looking along z
        Run();
    }
    // Moves the chest first, then waits for its nametag and runs one more frame so that the tag
    // stands at the new place.
    XNametag& TagAt(Vec3 place)
    {
        chest.setPosition(place);
        XNametag& nametag = *Await(manager.Get(chest, "Tag"));
        Run();
        return nametag;
    }
};

TEST_F(Nametags, FollowTheirThingAndPointToIt)
{
    XNametag& nametag = TagAt({0, 0, 5}); // 100 x 40, on a screen of 1280 x 720
    EXPECT_EQ(nametag.rectTransform().anchoredPosition(), (Vec2{0, 0}));
    EXPECT_FALSE(nametag.IsClamped().get());

    // An anchor of -1 puts the lower edge on the point, which lifts the centre by half the height:
    // 40 / 2 = 20.
    chest.find<XAttacher3D>()->anchor = {0, -1}; // its lower edge stands there
    Run();
    EXPECT_EQ(nametag.rectTransform().anchoredPosition(), (Vec2{0, 20}));

    chest.setPosition({50, 0, 5});
    Run();
    // The chest is far out to the right, so the tag stops with its own edge at the screen's: 640 -
    // 100 / 2 = 590. The height of 20 is kept.
    EXPECT_EQ(nametag.rectTransform().anchoredPosition(), (Vec2{590, 20}));
    EXPECT_EQ(nametag.ClampedDirection().get(), (Vec2{1, 0}));
    // The second value reserves space on the right: 590 - 90 = 500.
    nametag.edge = {0, 90, 0, 0}; // buttons stand there
    Run();
    EXPECT_EQ(nametag.rectTransform().anchoredPosition(), (Vec2{500, 20}));

    chest.setPosition({0, 0, -5}); // right behind
    Run();
    // Behind the camera there is no usable point on the screen, so the tag goes to the lower edge,
    // at -360 + 40 / 2 = -340, and counts as clamped.
    EXPECT_EQ(nametag.rectTransform().anchoredPosition(), (Vec2{0, -340}));
    EXPECT_TRUE(nametag.IsClamped().get());
}

TEST_F(Nametags, AreOneForAThingAndGoWithIt)
{
    // The second request comes while the first is still being served. Both must end with the same
    // nametag instead of making two.
    const auto first = manager.Get(chest, "Tag"), second = manager.Get(chest, "Tag");
    EXPECT_TRUE(Await(first));
    EXPECT_EQ(Await(first), Await(second));
    EXPECT_EQ(manager.ActiveNametags().size(), 1u);

    Object& door = Object::create("Door");
    const auto tooLate = manager.Get(door, "Tag");
    // Clearing while the tag is still on its way ends the request with null, so callers have to
    // check the result.
    manager.ClearAll(door);
    EXPECT_FALSE(Await(tooLate));

    chest.destroy();
    Run(2);
    EXPECT_THAT(manager.ActiveNametags(), IsEmpty());
    Await(manager.Get(door, "Tag"));
    // Counts objects, not active tags: the door is the one thing with a tag by now, yet two
    // objects stand in the scene.
    EXPECT_EQ(All<XNametag>().size(), 2u);
    // An unknown template name ends in an exception, unlike the cancelled request above, which
    // gives null.
    EXPECT_THROW(Await(manager.Get(door, "Nothing")), std::out_of_range);

    // Raised by hand to play the end of the state without leaving it. The nametag objects
    // themselves must go, not just be hidden.
    GameStateManager::Instance()->OnStateDisposed.raise();
    EXPECT_THAT(All<XNametag>(), IsEmpty()) << "the services that they were given have ended";
}

TEST(Lines, MeetInOnePoint)
{
    using LineUtil::IntersectLineSegments2D;
    EXPECT_EQ(IntersectLineSegments2D({0, 0}, {2, 2}, {0, 2}, {2, 0}), (Vec2{1, 1}));
    // Both lie on one line and overlap from x = 1 to 2; the result is the middle of that stretch,
    // 1.5.
    EXPECT_EQ(IntersectLineSegments2D({0, 0}, {2, 0}, {1, 0}, {3, 0}), (Vec2{1.5f, 0}));
    // Parallel lines with a distance between them give no point.
    EXPECT_FALSE(IntersectLineSegments2D({0, 0}, {2, 0}, {0, 1}, {2, 1}));
    // The lines would cross at (2, 0), but the first segment ends at x = 1, so there is no result.
    EXPECT_FALSE(IntersectLineSegments2D({0, 0}, {1, 0}, {2, -1}, {2, 1}));
}

} // namespace
