/*
 * Checks three small UI components, each in a scene of its own: one that shows a single page of
 * several, one that keeps an object at an offset from another, and one that fills an image by the
 * progress of a Progressor. The fixture gives each test a fresh runtime.
 */
#include "Game/UI/Utility/PageDisplayer.h"
#include "Game/UI/Utility/ProgressTargetSlicedFillImage.h"
#include "Game/UI/Utility/TransformUpdater.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/value.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"

#include <gtest/gtest.h>

using namespace nightlatch;

namespace {

struct SmallHelpers : testing::Test
{
    Runtime runtime;
    SmallHelpers() { registerEngineTypes(the<Types>()); }
    // The scenes end here because this body runs before the runtime member is destroyed.
    ~SmallHelpers() override { the<Scenes>().end(); }

    static Object& object(const char* path) { return *the<Scenes>().findPath(path); }
};

TEST_F(SmallHelpers, PagesGoRoundInACircle)
{
    the<Types>().add<PageDisplayer>();
    the<Scenes>().loadNow(
        "test", parseJson(R"([{ "name": "Book", "components": { "PageDisplayer": { "pages": ["1", "2", "3"] } },
        "children": [{ "name": "1" }, { "name": "2" }, { "name": "3" }] }])"));
    the<Frame>().advance(0.1f);
    auto& book = *object("Book").find<PageDisplayer>();
    // Joins the names of all active pages, so a single name also proves that the others are
    // hidden.
    const auto shown = [] {
        std::string pages;
        for (const auto& page : object("Book").children())
            pages += page->isActive() ? page->name : "";
        return pages;
    };
    EXPECT_EQ(shown(), "1");
    book.MoveLeft();
    EXPECT_EQ(shown(), "3");
    book.MoveRight();
    EXPECT_EQ(shown(), "1");
    // A page number out of range stops at the last page; going round would have given "1" or "2".
    book.SetPage(7);
    EXPECT_EQ(shown(), "3");
}

TEST_F(SmallHelpers, AnObjectStaysBesideAnotherUntilThatIsGone)
{
    the<Types>().add<TransformUpdater>();
    the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Car", "position": [5, 1, 3] },
        { "name": "Sign", "components": { "TransformUpdater": { "targetTransform": "Car", "offset": [0, 2, 1], "ForceY": true } } }])"));
    the<Frame>().advance(0.1f);
    // Adding the offset to the car's position would give a height of 1 + 2 = 3. ForceY takes the
    // offset's own 2 instead, while x and z are still added: 5 + 0 and 3 + 1.
    EXPECT_EQ(object("Sign").position(), (Vec3{5, 2, 4}));
    object("Car").destroyNow();
    the<Frame>().advance(0.1f);
    EXPECT_EQ(object("Sign").position(), (Vec3{5, 2, 4}));
}

TEST_F(SmallHelpers, ABarShowsHowFarAThingHasCome)
{
    the<Types>().add<ProgressTargetSlicedFillImage>();
    the<Scenes>().loadNow(
        "test", parseJson(R"([{ "name": "Canvas", "components": { "Canvas": {}, "Progressor": {} }, "children": [
        { "name": "Done", "components": { "Image": {}, "ProgressTargetSlicedFillImage": {} } },
        { "name": "Left", "components": { "Image": {}, "ProgressTargetSlicedFillImage": { "TargetProgress": "InverseProgress" } } }] }])"));
    // The bars name no Progressor in their data, yet follow the one on their parent. 0.75 and 1 -
    // 0.75 = 0.25 are exact as floats, so plain equality is enough.
    object("Canvas").find<Progressor>()->setProgress(0.75f);
    EXPECT_EQ(object("Canvas/Done").find<Image>()->fillAmount, 0.75f);
    EXPECT_EQ(object("Canvas/Left").find<Image>()->fillAmount, 0.25f);
}

} // namespace
