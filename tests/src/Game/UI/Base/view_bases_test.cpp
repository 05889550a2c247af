/*
 * Checks when a view behaviour gets its late start and its enable calls, and that a Binder below
 * it reads its properties. The fixture makes a window with a Notes popup and a hidden title, and
 * Notes writes each call into the log of Told. After lets frames pass, then returns the log and
 * empties it, so an expectation sees only what was added since.
 */
#include "Binder/RegisterTypes.h"
#include "Game/UI/Base/RegisterTypes.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "engine/ui/text.h"
#include "tests/src/XGUI/XGUITest.h"

using namespace nightlatch;

namespace {

struct Told
{
    std::string log;
};

struct Notes final : XPopupBehaviour
{
    Property<std::string> title = std::string("Empty");
    void describe(Description& d)
    {
        XPopupBehaviour::describe(d);
        // The Binder in the content below asks for title by name, so it has to be described here.
        d.runtime(NAMED(title));
    }
    void LateStart() override { the<Told>().log += "late "; }
    void OnEnableStarted() override { the<Told>().log += "enabled "; }
};

struct ViewBases : XGUITest
{
    ViewBases()
    {
        RegisterBinderTypes(the<Types>());
        RegisterViewBases(the<Types>());
        the<Types>().add<Notes>();
        Create(R"({ "name": "Notes", "components": { "Notes": {} }, "children": [
            { "name": "Title", "active": false, "components": { "Text": {}, "Binder": { "sourceMember": "title", "targetMember": "text" } } }] })");
    }
    static Object& Window() { return *the<Scenes>().findPath("Canvas/Notes"); }
    std::string After(int frames)
    {
        while (frames-- > 0)
            the<Frame>().advance(0.1f);
        return std::exchange(the<Told>().log, {});
    }
};

TEST_F(ViewBases, AViewStartsAFrameLateAndHearsOfEachReturn)
{
    EXPECT_EQ(After(1), "");
    // The late start is still due at this point; switching off and on must neither lose it nor
    // double it.
    Window().setActive(false);
    Window().setActive(true);
    EXPECT_EQ(After(3), "late enabled ") << "once, however often it was switched before";
    Window().setActive(false);
    Window().setActive(true);
    EXPECT_EQ(After(1), "enabled ");
}

TEST_F(ViewBases, ADestroyedViewDoesNotStart)
{
    After(1);
    // One frame has passed, so the view is destroyed while its late start is pending.
    Window().destroyNow();
    EXPECT_EQ(After(3), "");
}

TEST_F(ViewBases, WhatIsBelowReadsItsProperties)
{
    After(2);
    EXPECT_EQ(At<Text>("Notes/Title").text, "Empty") << "also what is not seen yet";
    Window().find<Notes>()->title.set("Full");
    EXPECT_EQ(At<Text>("Notes/Title").text, "Full");
}

} // namespace
