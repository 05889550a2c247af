/*
 * Checks the lookup tables behind the interface: canvases by name, identifiers by name and index,
 * and listeners of the back button by priority. It needs a Runtime but no game services, and makes
 * its objects in code. Objects are created inactive, configured and then activated, so that their
 * components wake up with their names already set.
 */
#include "XGUI/Names/XCanvasNames.h"
#include "XGUI/Names/XIdentifierNames.h"
#include "XGUI/Windows/BackButtonBridge.h"
#include "XGUI/XCanvas.h"
#include "XGUI/XIdentifier.h"
#include "engine/core/frame.h"
#include "engine/input/input.h"
#include "engine/scene/scenes.h"
#include "engine/ui/canvas.h"
#include "engine/ui/interface.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct CanvasTest : testing::Test
{
    Runtime runtime;
    ~CanvasTest() override { the<Scenes>().end(); }

    // The third argument of create keeps the object asleep while order, name and the Content child
    // are put in place; setActive at the end wakes it complete.
    static Object& MakeCanvas(const char* name, int order = 0)
    {
        Object& object = Object::create("Sheet", nullptr, false);
        object.add<engine::Canvas>().sortOrder = order;
        object.add<XCanvas>().canvasName = name;
        Object::create("Content", &object).add<RectTransform>();
        object.setActive(true);
        return object;
    }
    static XIdentifier& MakeExit()
    {
        Object& object = Object::create("Exit", nullptr, false);
        auto& identifier = object.add<XIdentifier>();
        identifier.identifierName = XIdentifierNames::FrameExitButton;
        object.setActive(true);
        return identifier;
    }
};

TEST_F(CanvasTest, CanvasesAreFoundByNameInEveryScene)
{
    // Kept as a plain pointer to show that loading the next scene leaves this very canvas alive
    // and registered.
    XCanvas* const first = MakeCanvas("Popup Canvas").find<XCanvas>();
    the<Scenes>().loadNow("next", parseJson("[]"));
    EXPECT_EQ(&XCanvas::Get(XCanvasNames::PopupCanvas), first);

    // The next scene brings the canvas again, with something on it that must not wake up.
    const Ref<Object> second = &MakeCanvas("Popup Canvas");
    EXPECT_FALSE(second->children().front()->isActiveInHierarchy());
    the<Frame>().advance(0.1f);
    EXPECT_FALSE(second);
    EXPECT_EQ(&XCanvas::Get(XCanvasNames::PopupCanvas), first);

    first->object().destroyNow();
    // A missing canvas is reported by an exception, not by a null result.
    EXPECT_THROW(XCanvas::Get(XCanvasNames::PopupCanvas), std::out_of_range);
}

TEST_F(CanvasTest, ContentMovesIntoTheSafeArea)
{
    // On waking, the canvas puts an object between itself and Content, so Content ends up one
    // level deeper. The anchors from 0 to 1 show that the safe area fills the whole canvas here.
    const Object& canvas = MakeCanvas("HUD", 100);
    ASSERT_EQ(canvas.children().size(), 1u);
    const Object& safe = *canvas.children().front();
    EXPECT_EQ(safe.find<RectTransform>()->anchorMin(), (Vec2{0, 0}));
    EXPECT_EQ(safe.find<RectTransform>()->anchorMax(), (Vec2{1, 1}));
    EXPECT_EQ(safe.children().front()->name, "Content");
    // One step higher in order, 101 against 100, and no safe area is put in between: Content stays
    // a direct child.
    EXPECT_EQ(MakeCanvas("Curtain", 101).children().front()->name, "Content"); // covers the whole screen
}

TEST_F(CanvasTest, IdentifiersAreListedAsTheyWakeUp)
{
    // The reference is taken while the list is still empty and read again after each change, so
    // the list must stay in place and be updated there.
    const auto& exits = XIdentifier::GetList(XIdentifierNames::FrameExitButton);
    EXPECT_THAT(exits, IsEmpty());
    XIdentifier &a = MakeExit(), &b = MakeExit(), &c = MakeExit();
    // Switching off removes an identifier and switching on appends it: a b c becomes a c, then a c
    // b, and without a it is c b.
    b.object().setActive(false);
    EXPECT_THAT(exits, ElementsAre(&a, &c));
    // With true as the last argument inactive identifiers count too, so index 1 is b although the
    // list holds just a and c.
    EXPECT_EQ(XIdentifier::Get(XIdentifierNames::FrameExitButton, 1, true), &b);
    b.object().setActive(true);
    a.object().destroyNow();
    EXPECT_THAT(exits, ElementsAre(&c, &b));
    // Two identifiers are left, at 0 and 1, so index 2 gives null rather than an exception.
    EXPECT_EQ(XIdentifier::Get(XIdentifierNames::FrameExitButton, 2, true), nullptr);
}

TEST_F(CanvasTest, BackGoesToTheHighestThatWantsIt)
{
    std::vector<std::string> asked;
    // One owner for each listener, so a single listener can be ended by erasing its owner.
    std::map<std::string, Owner> owners;
    const auto add = [&](std::string name, int priority, bool takes) {
        BackButtonBridge::Instance().AddListener(
            owners[name], [&asked, name, takes] { return asked.push_back(name), takes; }, priority);
    };
    const auto press = [&] {
        the<Input>().press(Key::Escape);
        the<Frame>().advance(0.1f);
        the<Input>().release(Key::Escape);
        the<Frame>().advance(0.1f);
        return std::exchange(asked, {});
    };
    add("popup", BackButtonBridge::POPUP, false);
    add("old frame", BackButtonBridge::FRAME, true);
    add("frame", BackButtonBridge::FRAME, true);
    // The popup is asked first and declines, so the press goes on. Of the two with equal priority
    // the one added later is asked first, and as it takes the press, the old frame hears nothing.
    EXPECT_THAT(press(), ElementsAre("popup", "frame"));

    BackButtonBridge::Instance().Disable();
    EXPECT_THAT(press(), IsEmpty());
    BackButtonBridge::Instance().Enable();

    // Two ways to end a listener: removing it by its owner, and destroying the owner. Both must
    // leave the old frame as the one that is asked.
    BackButtonBridge::Instance().RemoveListener(owners["popup"]);
    owners.erase("frame");
    EXPECT_THAT(press(), ElementsAre("old frame"));
}

} // namespace
