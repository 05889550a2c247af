/*
 * Drives buttons, toggles, toggle groups and dropdowns as a player would, by taps and keys, and
 * compares the log of their events with the expected order. Elements are described in JSON, so
 * reading the authored settings is tested along with the behaviour. One signal bus, set as the
 * current one by the fixture, carries the selection states that controls report. Several tests
 * also disable or destroy a control midway to pin down what must not happen then.
 */
#include "XGUITest.h"

#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "XGUI/XDropdown.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"
#include "engine/input/actions.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

using namespace nightlatch;

namespace {

struct ControlTest : XGUITest
{
    SignalBus bus;
    Owner observer;

    // Set before a test creates its elements, so that the controls find a bus to fire on.
    ControlTest() { Current<SignalBus>::Set(bus); }

    // Call it when state changes should appear in the log too; they then mix with the events in
    // the order in which they occur.
    void LogStates()
    {
        bus.Subscribe<SelectableUISignal>(
            observer, [this](const SelectableUISignal& signal) { log += textOf(signal.State) + ' '; });
    }
};

} // namespace

TEST_F(ControlTest, AButtonReportsPressesWhileItCanBeUsed)
{
    Create(R"({ "name": "Group", "components": { "RectTransform": {}, "CanvasGroup": {} }, "children": [
                { "name": "Button", "components": { "Image": {}, "XButton": { "executeBackButtonOnPress": true } } } ] })");
    XButton& button = At<XButton>("Group/Button");
    button.onClick.engineEvent.connect(observer, Note("click"));
    // Returns true through the comma expression, so this listener takes the back press and its
    // word appears once.
    BackButtonBridge::Instance().AddListener(observer, [this] { return log += "back ", true; });
    LogStates();

    Tap("Group/Button");
    // Back is handled before the click listeners run, and Selected comes after them. A change in
    // this order alone fails the test.
    EXPECT_EQ(TakeLog(), "Highlighted Highlighted Pressed Highlighted back click Selected ");
    EXPECT_TRUE(button.punchAnimation.isPlaying());

    // The button is blocked first by its group and then by its own setting; either must be enough
    // to stop a tap.
    At<CanvasGroup>("Group").setInteractable(false);
    EXPECT_EQ(button.currentSelectionState(), SelectableState::Disabled);
    Tap("Group/Button");
    At<CanvasGroup>("Group").setInteractable(true);
    button.setInteractable(false);
    Tap("Group/Button");
    EXPECT_EQ(the<Pointers>().selected(), nullptr);
    // States are still being logged, so the empty log also shows that switching off and on sends
    // no state signal.
    EXPECT_EQ(TakeLog(), "");

    button.setInteractable(true);
    // The listener destroys the button in the middle of its own click. The tap has to finish
    // without touching the destroyed button.
    button.onClick.engineEvent.connect(observer, [&] { button.object().destroyNow(); });
    Tap("Group/Button");
}

TEST_F(ControlTest, AKeyPressesTheSelectedButtonOnceWhereverItIs)
{
    // Inner is a frame inside a popup, so the first button lies in two windows at once, while Lone
    // lies in none. One key stroke must still give one click, "inner " and not "inner inner ".
    Create(R"({ "name": "Outer", "components": { "RectTransform": {}, "XPopup": {} }, "children": [
                { "name": "Inner", "components": { "RectTransform": {}, "XFrame": {} }, "children": [
                  { "name": "Button", "components": { "Image": {}, "XButton": {} } } ] } ] },
              { "name": "Lone", "components": { "Image": {}, "XButton": {} } })");
    the<Actions>().load(parseJson(R"({ "players": { "MainPlayer": 0 }, "actions": [
        { "id": 6, "name": "Submit", "category": "UI", "bindings": ["Return"] } ] })"),
                        "actions.json");
    At<XPopup>("Outer").object().setActive(true);
    At<XFrame>("Outer/Inner").object().setActive(true);
    At<XButton>("Outer/Inner/Button").onClick.engineEvent.connect(observer, Note("inner"));
    At<XButton>("Lone").onClick.engineEvent.connect(observer, Note("lone"));
    const auto submit = [this] {
        // Goes through pointers to the two member functions, press and then release, with a frame
        // after each, so one submit is one complete key stroke.
        for (const auto key : {&Input::press, &Input::release}) {
            (the<Input>().*key)(Key::Return);
            the<Frame>().advance(0.02f);
        }
        return TakeLog();
    };
    // Nothing is selected yet, so the key has no target.
    EXPECT_EQ(submit(), "");
    At<XButton>("Outer/Inner/Button").Select();
    EXPECT_EQ(submit(), "inner ");
    At<XButton>("Lone").Select();
    EXPECT_EQ(submit(), "lone ");
    the<Input>().lockPointer(true);
    the<Frame>().advance(0.02f);
    EXPECT_EQ(submit(), "") << "the player is in the world";
    the<Input>().lockPointer(false);
    auto& group = At<XButton>("Lone").object().add<CanvasGroup>();
    group.blocksPointer = false;
    EXPECT_EQ(submit(), "") << "a finger would miss it, too";
    group.blocksPointer = true;
    // Selection alone is not enough: an inactive button ignores the key as well.
    At<XButton>("Lone").object().setActive(false);
    EXPECT_EQ(submit(), "");
}

TEST_F(ControlTest, StylesFollowTheStateAndReturnToTheAuthoredLook)
{
    // Colour, scale and font size are configured for Selected alone, so in Normal they must fall
    // back to the authored red, scale 1 and size 20. Mark is the reverse: hidden by its Normal
    // entry. With autoSelectedState off, the test sets the selected state itself.
    Create(R"({ "name": "Button", "components": { "Image": { "color": "#ff0000" }, "XButton": { "style": [
                  { "graphics": "Button", "mode": "MainColor", "configs": { "Selected": { "mainColor": "#00ff00" } } },
                  { "graphics": "Text", "mode": "TweenScale", "animationTime": 3, "configs": { "Selected": { "localScale": 2 } } },
                  { "graphics": "Text", "mode": "FontSize", "configs": { "Selected": { "fontSize": 30 } } },
                  { "graphics": "Mark", "mode": "ObjectVisibility", "configs": { "Normal": { "visibility": false } } } ],
                "autoSelectedState": false } }, "children": [
                { "name": "Text", "components": { "Text": { "fontSize": 20 } } }, { "name": "Mark", "components": { "Image": {} } } ] })");
    XButton& button = At<XButton>("Button");
    Object& text = At<Text>("Button/Text").object();
    const auto look = [&] {
        return std::tuple(At<Image>("Button").color == Color{0, 1, 0, 1}, text.localScale().x,
                          text.find<Text>()->fontSize, At<Image>("Button/Mark").object().isActive());
    };
    EXPECT_EQ(look(), std::tuple(false, 1.f, 20.f, false));
    button.SetSelectedState(true);
    // The colour is complete after 0.2 seconds, while the scale has 3 seconds to go from 1 to 2
    // and must still be below 2.
    the<Frame>().advance(0.2f);
    EXPECT_EQ(std::get<0>(look()), true);
    EXPECT_LT(text.localScale().x, 2) << "still on its way";

    // The state changes while the object is inactive and its scale is halfway. The 4 seconds
    // afterwards are longer than the animation of 3, so a leftover tween would have arrived at 2
    // and be noticed.
    button.object().setActive(false);
    button.SetSelectedState(false);
    button.object().setActive(true);
    the<Frame>().advance(4);
    EXPECT_EQ(look(), std::tuple(false, 1.f, 20.f, false)) << "at once, and the way before is forgotten";

    Create(R"({ "name": "Switch", "components": { "Image": {}, "XToggle": { "toggleStyle": [
                  { "graphics": "Switch", "mode": "ColorTint", "configs": { "On": { "colorTint": "#ff0000" } } } ] } } })");
    At<XToggle>("Switch").SetIsOn(true);
    At<XToggle>("Switch").setInteractable(false);
    the<Frame>().advance(0.2f);
    // Two tints are multiplied: red from being on keeps its red channel at 0.8 and its alpha at
    // 0.5 from being disabled, and green and blue stay 0.
    EXPECT_EQ(At<Image>("Switch").tint, (Color{0.8f, 0, 0, 0.5f})) << "paler, and still red";

    Create(R"({ "name": "Lamp", "components": { "Image": {}, "XToggle": { "isOn": true,
                  "style": [{ "graphics": "Lamp", "mode": "MainColor", "configs": { "Normal": { "mainColor": "#00ff00" } } }],
                  "toggleStyle": [{ "graphics": "Lamp", "mode": "MainColor", "configs": { "On": { "mainColor": "#ff0000" } } }] } } })");
    // Both styles set the main colour, green for Normal and red for On. It is read without
    // advancing a frame, so the right one must be applied while the toggle is created.
    EXPECT_EQ(At<Image>("Lamp").color, (Color{1, 0, 0, 1})) << "being on wins";
}

TEST_F(ControlTest, TogglesOfAGroupTakeTurns)
{
    // A finds its group through its parent and B names it by path. Both are authored as on, and
    // the group has to settle for one of them.
    Create(
        R"({ "name": "Tabs", "components": { "RectTransform": { "size": [400, 50] }, "XToggleGroup": {} }, "children": [
                { "name": "A", "components": { "Image": {}, "XToggle": { "isOn": true, "autoResolveToggleGroupFromParent": true } } },
                { "name": "B", "components": { "Image": {}, "RectTransform": { "position": [200, 0] }, "XToggle": { "isOn": true, "toggleGroup": "Tabs" } } } ] })");
    XToggleGroup& group = At<XToggleGroup>("Tabs");
    XToggle& a = At<XToggle>("Tabs/A");
    XToggle& b = At<XToggle>("Tabs/B");
    EXPECT_THAT(group.selectedToggles(), testing::ElementsAre(&a));
    for (XToggle* toggle : {&a, &b}) {
        const std::string name = toggle->object().name;
        toggle->onValueChanged.engineEvent.connect(observer,
                                                   [=, this](bool isOn) { log += name + (isOn ? "=on " : "=off "); });
        toggle->onToggledOn.engineEvent.connect(observer, Note("on"));
        toggle->onToggledOff.engineEvent.connect(observer, Note("off"));
        toggle->onClick.engineEvent.connect(observer, Note("click"));
    }
    group.onSelectionChanged.engineEvent.connect(observer, Note("changed"));

    Tap("Tabs/B");
    // The old toggle goes off completely before the new one goes on, with the value event ahead of
    // the on or off event. The group reports once, after both, and the click comes last.
    EXPECT_EQ(TakeLog(), "A=off off B=on on changed click ");
    Tap("Tabs/B");
    // Neither tapping the active toggle nor switching it off in code changes the value; the single
    // "click " stems from the tap.
    b.SetIsOn(false);
    EXPECT_EQ(TakeLog(), "click ") << "one of them stays on";
    // Switched on in code, so the log has the changes but no click.
    a.ToggleOn(true);
    EXPECT_EQ(TakeLog(), "B=off off A=on changed ");
    // Now the last active toggle may go off, and the group reports the empty selection as a change
    // too.
    group.canDeselect = true;
    a.SetIsOn(false);
    EXPECT_EQ(TakeLog(), "A=off off changed ");

    a.object().destroyNow();
    // A destroyed toggle leaves its group at once, with no frame in between.
    EXPECT_EQ(group.toggles().size(), 1u);
}

TEST_F(ControlTest, ADropdownOpensAboveTheRestAndClosesByItself)
{
    // Under stands 300 to the right and the list 200 below, so Under is covered by neither the
    // dropdown nor its list. The item in the list serves as the template from which the options
    // are made.
    Create(
        R"({ "name": "Under", "components": { "Image": {}, "RectTransform": { "position": [300, 0] }, "XButton": {} } },
              { "name": "Language", "components": { "Image": {}, "XDropdown": {
                  "options": [{ "text": "English" }, { "text": "Deutsch" }], "selectedIndex": 0,
                  "itemLabel": "Language/Label", "viewport": "Language/List", "itemTemplate": "List/Item" } }, "children": [
                { "name": "Label", "components": { "Text": {} } },
                { "name": "List", "components": { "RectTransform": { "position": [0, -200] }, "VerticalLayout": {} }, "children": [
                  { "name": "Item", "components": { "Image": {}, "XToggle": {}, "XDropdownItemTemplate": { "toggle": "Item", "label": "Item/Label" } },
                    "children": [{ "name": "Label", "components": { "Text": {} } }] } ] } ] })");
    XDropdown& dropdown = At<XDropdown>("Language");
    dropdown.onValueChanged.engineEvent.connect(observer, [this](int index) { log += std::to_string(index) + ' '; });
    At<XButton>("Under").onClick.engineEvent.connect(observer, Note("under"));
    EXPECT_EQ(At<Text>("Language/Label").text, "English");

    Tap("Language");
    EXPECT_TRUE(dropdown.isExpanded());
    // While the list is open something lies over the other controls and takes the tap: the first
    // tap on Under closes the list, and the second one reaches the button.
    Tap("Under");
    EXPECT_FALSE(dropdown.isExpanded());
    EXPECT_EQ(TakeLog(), "") << "a tap elsewhere only closes it";
    Tap("Under");
    EXPECT_EQ(TakeLog(), "under ");

    Tap("Language");
    const auto& items = At<RectTransform>("Language/List").object().children();
    // The template stays as child 0, so option i is child i + 1: items[1] is "English" and
    // items[2] is "Deutsch", which reports index 1.
    ASSERT_EQ(items.size(), 3u) << "with the template";
    EXPECT_TRUE(items[1]->find<XToggle>()->isOn());
    items[2]->find<XToggle>()->ExecutePress();
    EXPECT_FALSE(dropdown.isExpanded());
    EXPECT_EQ(At<Text>("Language/Label").text, "Deutsch");
    EXPECT_EQ(TakeLog(), "1 ");
    // The selection was index 1 and the new list has a single option, so listeners are told -1.
    dropdown.SetOptions({"Français"});
    EXPECT_EQ(TakeLog(), "-1 ");

    dropdown.Expand();
    // Destroyed while expanded: if whatever catches the taps outside were left behind, the next
    // tap would not reach Under.
    dropdown.object().destroyNow();
    Tap("Under");
    EXPECT_EQ(TakeLog(), "under ") << "an open list takes its blocker along";
}
