/*
 * Checks how frames replace each other in a container and how popups take turns in a queue,
 * including what happens when one cannot be made, is destroyed early or loses its scene. Windows
 * are made over several steps of the engine, so tests request one and then run until a condition
 * holds. Frames are judged by what is left below their container, popups by their titles, their
 * visibility and a log of signals and button callbacks.
 */
#include "WindowsTest.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Windows/XFrame.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/Windows/XPopupQueue.h"
#include "XGUI/XButton.h"
#include "engine/input/actions.h"
#include "engine/text/texts.h"
#include "engine/ui/text.h"

using namespace nightlatch;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// -------------------------------------------------------------------------------------------------------------- frames

struct Frames : WindowsTest
{
    // Bound to the container of the scene that is loaded at the start. After a change of scene,
    // Default() has to be asked again.
    XFrameContainer& frames = *XFrameContainer::Default();

    void Show(const char* name) { Await(frames.ShowFrame(name)); }
    // Runs first, so that shows and hides under way can end. The names of all frames found are
    // joined, so two left open at once would give something like "AB" and fail against the single
    // active frame.
    std::string Shown() const
    {
        Run(20);
        std::string shown;
        for (const XFrame* const frame : frames.object().allBelow<XFrame>(true))
            shown += frame->frameName.Name();
        EXPECT_EQ(shown, frames.activeFrame() ? frames.activeFrame()->frameName.Name() : "");
        EXPECT_EQ(shown, frames.currentFrameName().Name());
        return shown;
    }
};

TEST_F(Frames, TheWayBackLeadsThroughAllThatWereShown)
{
    // The second C adds no step, but the second A does: going back from C passes A, B and A before
    // nothing is left.
    for (const char* const name : {"A", "B", "A", "C", "C"})
        Show(name);
    std::string way = Shown();
    while (frames.activeFrame()) {
        frames.BackToPreviousFrame();
        way += Shown();
    }
    EXPECT_EQ(way, "CABA");

    Show("A");
    Show("B");
    PressBack(); // this frame hides itself, and so ends the way back
    EXPECT_EQ(Shown(), "");
    Show("C");
    // A and B are forgotten, so going back from C leads to nothing and not to B.
    frames.BackToPreviousFrame();
    EXPECT_EQ(Shown(), "");
}

TEST_F(Frames, TheLastRequestCounts)
{
    // B overtakes A before A is shown, so A's request yields false. Asking for B again does not
    // overtake B: both requests get the same result.
    const auto a = frames.ShowFrame("A"), b = frames.ShowFrame("B"), bAgain = frames.ShowFrame("B");
    EXPECT_FALSE(Await(a));
    EXPECT_TRUE(Await(b));
    EXPECT_EQ(Await(b), Await(bAgain));
    EXPECT_EQ(Shown(), "B");

    // A frame that opens the next one may hide itself at once, also while that is still being made.
    const auto c = frames.ShowFrame("C");
    // C is still being made, so this hides B. It must not take the request for C with it.
    frames.activeFrame()->Hide();
    EXPECT_TRUE(Await(c));
    EXPECT_EQ(Shown(), "C");
}

TEST_F(Frames, OneThatCannotBeMadeChangesNothing)
{
    Show("A");
    // Not awaited yet on purpose: the failing request comes while B is under way and must not
    // cancel it.
    const auto b = frames.ShowFrame("B");
    EXPECT_THROW(Await(frames.ShowFrame("Nowhere")), std::out_of_range);
    EXPECT_TRUE(Await(b));
    EXPECT_ANY_THROW(Await(frames.ShowFrame("Broken")));
    EXPECT_EQ(Shown(), "B");
}

TEST_F(Frames, WarmUpLeavesNothingOpen)
{
    // One of the two that the scene names does not exist, and it has started all the same.
    EXPECT_TRUE(frames.IsInitialized());
    // Made does not mean shown: the container has a child, yet no frame is active.
    EXPECT_EQ(frames.object().children().size(), 1u);
    EXPECT_EQ(Shown(), "");
    EXPECT_THAT(errors, ElementsAre("Cannot find frame: Nowhere"));
}

TEST_F(Frames, ThatNobodySeesAreMadeAnewInAnotherLanguage)
{
    Show("A");
    // A Ref turns empty when its frame is destroyed, so it can still be tested after the change of
    // language.
    const Ref<XFrame> hidden = frames.activeFrame();
    Show("B");
    const Ref<XFrame> seen = frames.activeFrame();
    the<Texts>().changed.raise();
    EXPECT_EQ(Shown(), "B");
    EXPECT_TRUE(seen && !hidden);
    Show("A");
    EXPECT_EQ(Shown(), "A");
}

TEST_F(Frames, EachSceneHasItsOwn)
{
    Show("A");
    GameStateManager::Instance()->ChangeScene("scenes/city");
    RunUntil([] { return GameStateManager::Instance()->CurrentState() == GameState::City && !IsLoading(); });
    ASSERT_TRUE(XFrameContainer::Default());
    // Nothing here asked for B. It belongs to the new scene, and the A shown before does not carry
    // over.
    EXPECT_EQ(XFrameContainer::Default()->currentFrameName(), "B");
    EXPECT_TRUE(XFrameContainer::Default()->activeFrame()->isVisible());
}

// -------------------------------------------------------------------------------------------------------------- popups

struct Popups : WindowsTest
{
    Popups()
    {
        Bus().Subscribe<ShowWindowUISignal>(listener, [this](const auto& signal) { log += "+" + signal.Name + " "; });
        Bus().Subscribe<HideWindowUISignal>(listener, [this](const auto& signal) { log += "-" + signal.Name + " "; });
    }
    // Each popup made here has the same name, so the log reads "+Ask" for whichever it is; the
    // title tells them apart. Button 0 notes "yes" and button 1 "no".
    XPopupCreator Ask(const std::string& title)
    {
        return XPopup::Create(listener, "Ask").SetLabelsTexts({title}).SetButtonsCallbacks({Note("yes"), Note("no")});
    }
    static std::vector<XPopup*> All(const char* canvas = "Popups")
    {
        return the<Scenes>().findPath(canvas)->allBelow<XPopup>();
    }
    static std::string Title(const XPopup* popup) { return popup ? popup->labels[0]->text : ""; }
    /// Until it is the one that the player sees.
    static void WaitFor(const std::string& title)
    {
        // Looks at the default queue alone, so a popup in a separate queue is never found. One
        // that is still on its way to Visible does not count either.
        RunUntil([&] {
            const XPopup* const popup = XPopupQueue::Default().activePopup();
            return Title(popup) == title && popup->visibilityStatus().get() == XViewVisibilityState::Visible;
        });
    }
};

TEST_F(Popups, OfAQueueShowOneAfterTheOther)
{
    Ask("first").AddToQueue();
    XPopupCreator second = Ask("second");
    second.AddToQueue();
    // The second is made ahead while the first has its turn. Only one "+Ask" in the log shows that
    // it still waits.
    RunUntil([&] { return second.isDone().get(); });
    WaitFor("first");
    EXPECT_TRUE(XPopupQueue::Default().Contains("Ask"));
    EXPECT_EQ(TakeLog(), "+Ask ");

    All()[0]->buttons[1]->ExecutePress();
    WaitFor("second");
    EXPECT_EQ(All().size(), 1u);
    // The callback comes first, then the next popup is announced, and only then is the old one
    // reported as hidden.
    EXPECT_EQ(TakeLog(), "no +Ask -Ask ");

    // Closing this way calls neither button's callback, so the log has just the hide.
    PressBack();
    EXPECT_TRUE(XPopupQueue::Default().IsEmpty());
    EXPECT_EQ(All().size(), 0u);
    EXPECT_EQ(TakeLog(), "-Ask ");
}

TEST_F(Popups, AloneOrOnAnotherCanvasDoNotWait)
{
    Ask("first").AddToQueue();
    Ask("alone").AddToSeparateQueue();
    XPopupQueue elsewhere("Others");
    Ask("elsewhere").AddToQueue(elsewhere);
    WaitFor("first");
    // Two on the default canvas and one on the other are open together; All() counts only the
    // default canvas.
    RunUntil([&] { return elsewhere.activePopup() && All().size() == 2 && All()[1]->isVisible(); });
    EXPECT_EQ(Title(All("Others")[0]), "elsewhere");
    EXPECT_TRUE(All()[0]->isVisible());
}

TEST_F(Popups, ThatWaitDoNotComeOverOneThatIsAlone)
{
    Ask("first").AddToQueue();
    Ask("second").AddToQueue();
    WaitFor("first");
    Ask("alone").AddToSeparateQueue();
    // The second is already made and counts among the three, though it waits.
    RunUntil([] { return All().size() == 3 && All()[2]->isVisible(); });
    All()[0]->Hide();
    Run(20);
    // The first is gone by now, so index 0 is the second and index 1 the one that is alone.
    EXPECT_FALSE(All()[0]->isVisible());

    All()[1]->Hide();
    WaitFor("second");

    Ask("third").AddToQueue();
    Ask("alone").AddToSeparateQueue();
    RunUntil([] { return All().size() == 3 && All()[2]->isVisible(); });
    All()[0]->Hide();
    Run(20);
    Ask("answer").AddToQueue(); // to what is asked there, so that it can end; but nobody overtakes
    // The new request lets the queue go on although the lone popup is still open. The third was
    // asked for earlier, so it comes before the answer.
    WaitFor("third");
    XPopupQueue::Default().activePopup()->Hide();
    WaitFor("answer");
}

TEST_F(Popups, NothingStopsTheQueue)
{
    XPopup::Create(listener, "Broken").AddToQueue();
    {
        // Ends with this block, before its popup has had a turn. Such an entry must not hold up
        // those behind it.
        const Owner gone;
        XPopup::Create(gone, "Ask").SetLabelsTexts({"nobody asks any more"}).AddToQueue();
    }
    Ask("destroyed while it hides").AddToQueue();
    WaitFor("destroyed while it hides");
    Ask("next").AddToQueue();
    All()[0]->Hide();
    // The hide is cut off midway, and the queue has to move on all the same.
    All()[0]->object().destroy();
    WaitFor("next");

    // With the state of the game all go whose services it had: the one that is shown, and what is being made.
    Ask("lost").AddToQueue();
    GameStateManager::Instance()->ChangeScene("scenes/menu");
    RunUntil([] { return !GameStateManager::Instance()->IsChangingScene() && !IsLoading(); });
    EXPECT_TRUE(All().empty());
    Ask("last").AddToQueue();
    WaitFor("last");
}

TEST_F(Popups, KeepMouseAndKeysUntilTheLastOneIsGone)
{
    the<Actions>().load(parseJson(R"({ "players": { "MainPlayer": 0 }, "actions": [
        { "id": 1, "name": "Walk", "type": "Axis", "bindings": ["W"] }, { "id": 2, "name": "Use", "bindings": ["E"] } ] })"),
                        "actions.json");
    const InputPlayer& player = *the<Actions>().player("MainPlayer");
    // Sums up what reaches the game: the pointer lock, the Walk axis (1) and the Use action (2).
    // An empty string means that popups hold everything back.
    const auto hands = [&] {
        return std::string(the<Input>().isPointerLocked() ? "mouse " : "") + (player.axis(1) > 0 ? "walks " : "") +
               (player.isHeld(2) ? "uses" : "");
    };
    the<Input>().lockPointer(true);
    the<Input>().press(Key::W);
    Run();
    EXPECT_EQ(hands(), "mouse walks ");

    Ask("first").AddToQueue();
    Ask("alone").AddToSeparateQueue();
    WaitFor("first");
    RunUntil([] { return All().size() == 2 && All()[1]->isVisible(); });
    // Asked for while popups are open, the lock has no effect yet but is remembered, and comes
    // back when the last one goes.
    the<Input>().lockPointer(true); // the world may want it meanwhile
    the<Input>().press(Key::E);
    Run();
    EXPECT_EQ(hands(), "");
    All()[0]->Hide();
    Run(20);
    EXPECT_EQ(hands(), "");
    // Index 0 is now the lone popup. It is destroyed without being hidden, which must release the
    // input too.
    All()[0]->object().destroy();
    Run(2);
    EXPECT_EQ(hands(), "mouse walks ") << "what E was pressed for is over";
    the<Input>().release(Key::E);
    Run();
    the<Input>().press(Key::E);
    Run();
    EXPECT_EQ(hands(), "mouse walks uses");
}

TEST_F(Popups, AreAskedForOnce)
{
    XPopupCreator creator = Ask("once");
    // Do only makes the popup and leaves it invisible. From then on the creator is spent, and both
    // another Do and a change of labels throw.
    creator.Do();
    EXPECT_THROW(creator.Do(), std::logic_error);
    EXPECT_THROW(creator.SetLabelsTexts({}), std::logic_error);
    RunUntil([&] { return creator.isDone().get(); });
    EXPECT_FALSE(creator.popup().get()->isVisible());
    // Unknown names of popups or canvases throw right here, whereas "Broken" passes Create and
    // fails only while it is made.
    EXPECT_THROW(XPopup::Create(listener, "Nothing"), std::out_of_range);
    EXPECT_THROW(XPopup::Create(listener, "Ask", "Nowhere"), std::out_of_range);
}

} // namespace
