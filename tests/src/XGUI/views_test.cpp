/*
 * Drives a view, an animation and an action step by step and compares the exact order of what they
 * report. Handlers append words to one shared log, and TakeLog hands over what has gathered since
 * the last call, so an expectation covers just the steps before it. The tests advance the frame
 * clock themselves, so a half-finished show or hide can be interrupted.
 */
#include "XGUITest.h"

#include "XGUI/Core/XBaseView.h"

using namespace nightlatch;

namespace {

struct ViewTest : XGUITest
{
    XBaseView* view;
    Owner observer;

    // The fields go in as raw JSON between the braces of the component, so they must be whole
    // members without outer braces. The object starts inactive, so that Show has to activate it.
    void CreateView(const std::string& fields = "")
    {
        Create(R"({ "name": "View", "active": false, "components": { "XBaseView": {)" + fields + "} } }");
        view = &At<XBaseView>("View");
        view->onShow.engineEvent.connect(observer, Note("onShow"));
        view->onHide.engineEvent.connect(observer, Note("onHide"));
    }
    // Apart from CreateView, so that a test can log onShow and onHide without the states.
    void ObserveStates()
    {
        view->visibilityStatus().onChange(observer, [this](XViewVisibilityState state) { log += textOf(state) + ' '; });
    }
};

} // namespace

TEST_F(ViewTest, ComesAndGoesAndTellsEachStepOnce)
{
    CreateView();
    ObserveStates();
    EXPECT_FALSE(view->isVisible());
    view->Show();
    view->Show();
    EXPECT_TRUE(view->object().isActive()) << "though it was never active before";
    // The content blocks the pointer only once the view is Visible, which takes a frame even
    // without an animation.
    EXPECT_FALSE(view->contentCanvasGroup->blocksPointer);
    EXPECT_EQ(TakeLog(), "Showing onShow ");
    the<Frame>().advance(1);
    EXPECT_EQ(TakeLog(), "Visible ");
    EXPECT_TRUE(view->contentCanvasGroup->blocksPointer);

    view->Hide();
    view->Hide();
    EXPECT_EQ(TakeLog(), "Hiding ");
    EXPECT_TRUE(view->object().isActive());
    the<Frame>().advance(1);
    EXPECT_EQ(TakeLog(), "Hidden onHide ");
    EXPECT_FALSE(view->object().isActive());

    view->ShowInstant();
    view->HideInstant();
    EXPECT_EQ(TakeLog(), "Showing onShow Visible Hiding Hidden onHide ");
}

TEST_F(ViewTest, TurnsBackOnItsWay)
{
    CreateView(R"("hideAnimation": { "uiAnimation": { "fade": { "isEnabled": true, "to": 0, "duration": 5 } } })");
    ObserveStates();
    view->Show();
    view->Hide();
    the<Frame>().advance(1);
    EXPECT_EQ(TakeLog(), "Showing onShow Hiding ") << "it is not visible when the time for that has come";

    view->Show();
    // The fade has run for 1 of its 5, so 4 are left. These steps add 6, and a fade that still ran
    // would end at alpha 0.
    the<Frame>().advance(1);
    the<Frame>().advance(5);
    EXPECT_EQ(TakeLog(), "Showing onShow Visible ") << "it was never hidden";
    EXPECT_EQ(view->find<CanvasGroup>()->alpha, 1) << "what was left of the hiding does not go on";
}

TEST_F(ViewTest, ReturnsToItsPlaceWhateverAnimationHidIt)
{
    CreateView(
        R"("showAnimation": { "presetCategory": "Pop", "presetName": "In" }, "hideAnimation": { "presetCategory": "Slide", "presetName": "ToBottom" })");
    view->ShowInstant();
    view->HideInstant();
    view->ShowInstant();
    EXPECT_EQ(view->rectTransform().anchoredPosition(), (Vec2{0, 0}));
}

TEST_F(ViewTest, HidesBeforeItIsDestroyed)
{
    // Once fully visible and once midway through Hide, which has not raised onHide yet. In both
    // cases exactly one is still owed.
    for (const bool isHiding : {false, true}) {
        CreateView();
        view->ShowInstant();
        if (isHiding)
            view->Hide();
        TakeLog();
        view->object().destroyNow();
        EXPECT_EQ(TakeLog(), "onHide ");
    }
}

TEST_F(ViewTest, AnAnimationEndsWithAllOfItsTargets)
{
    Create(
        R"({ "name": "A", "components": { "RectTransform": {} } }, { "name": "B", "components": { "RectTransform": {} } })");
    XAnimation animation(XAnimationType::Show);
    animation.uiAnimation.move = {.isEnabled = true, .from = {0, -50, 0}, .duration = 1};
    animation.moveTargets.additionalTargets = {&At<RectTransform>("B").object()};
    animation.onAnimationStart.engineEvent.connect(observer, Note("start"));
    animation.onAnimationFinish.engineEvent.connect(observer, Note("finish"));

    animation.Play(At<RectTransform>("A").object());
    EXPECT_EQ(At<RectTransform>("B").anchoredPosition(), (Vec2{0, -50})) << "at once, before it is drawn";
    At<RectTransform>("B").object().destroyNow();
    the<Frame>().advance(0.5f);
    EXPECT_EQ(TakeLog(), "start ");
    // 0.5 and 0.6 make 1.1, just past the duration of 1, so the finish comes with A alone left.
    the<Frame>().advance(0.6f);
    EXPECT_EQ(TakeLog(), "finish ") << "also if one was destroyed";

    animation.Play(At<RectTransform>("A").object(), true);
    EXPECT_EQ(TakeLog(), "start finish ");
    // Cancel ends the first run without a finish, hence two starts and nothing else.
    animation.Play(At<RectTransform>("A").object());
    animation.Cancel();
    animation.Play(At<RectTransform>("A").object());
    EXPECT_EQ(TakeLog(), "start start ");
}

TEST_F(ViewTest, AnActionThatFailsIsLoggedAndEnds)
{
    XAction action;
    action.gameEvents = {"phone.rang"};
    the<XGameEvents>().sent.connect(observer, [&](const std::string& name) { log += name + ' '; });
    the<Log>().shown = LogLevel(99);
    the<Log>().written.connect(observer, [&](const LogEntry& entry) { log += entry.text + ' '; });
    action.engineEvent.connect(observer, Note("event"));
    action.SetAction(observer, Note("replaced"));
    action.SetAction(observer, Note("action"));
    action.command.connect(observer, Note("command"));
    action.Invoke();
    EXPECT_EQ(TakeLog(), "phone.rang event action command ");
    action.SetAction(observer, {});
    action.Invoke();
    EXPECT_EQ(TakeLog(), "phone.rang event command ");

    // Connected after the handler that notes "event", which therefore still runs. Invoke must not
    // let the exception out, and only the beginning of the log is compared because the text of the
    // error follows.
    action.engineEvent.connect(observer, [] { throw std::runtime_error("no"); });
    action.Invoke();
    EXPECT_THAT(TakeLog(), testing::StartsWith("phone.rang event "));
}
