/*
 * Loads sprites, sounds and JSON resources through their reference types, from the shipped folder
 * and from a small web server. A load reports through one of two callbacks, loaded or cancelled,
 * and these come only once workers and frames have moved on. The tests therefore drive both by
 * hand before they look at a result. They also count the requests to the server, which shows when
 * the cache was used.
 */
#include "TestModels.h"

#include "Database/AssetResource.h"
#include "engine/core/frame.h"
#include "engine/core/workers.h"
#include "engine/files/files.h"
#include "engine/ui/sprite.h"
#include "tests/engine/net/http_server.h"

using namespace nightlatch;
using testing::ElementsAre;
using testing::HasSubstr;

TEST_F(Database, PicturesOfTheWebAreDownloadedOnce)
{
    the<Folders>().player = the<Folders>().shipped = folder;
    HttpServer server;
    Picture picture(3, 2);
    // 3 by 2 pixels with 4 bytes each make 24.
    picture.pixels.assign(24, 200);
    // A query with a slash follows the ending, yet the kept file needs a plain name that still
    // ends in ".jpg".
    server.put("/ads/sale.jpg?v=1/2", encodePng(picture));
    const RemoteSpriteRef reference(server.address + "/ads/sale.jpg?v=1/2");
    const auto load = [&](const RemoteSpriteRef& reference) {
        std::optional<Sprite> sprite;
        reference.Load(owner, [&](const Sprite& loaded) { sprite = loaded; });
        // Gives up after 5000 rounds; value() below then throws, so a load that never reports
        // fails the test instead of hanging it.
        for (int i = 0; i < 5000 && !sprite; ++i) {
            the<Frame>().advance(0.02f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return sprite.value().size();
    };
    EXPECT_EQ(load(reference), (Vec2{3, 2}));
    EXPECT_EQ(load(reference), (Vec2{3, 2}));
    EXPECT_EQ(server.requests, 1);
    const auto kept = filesIn(folder + "/cache");
    ASSERT_THAT(kept, ElementsAre(testing::EndsWith(".jpg")));

    replaceFile(folder + "/cache/" + kept[0], "half a pict");
    EXPECT_EQ(load(reference), (Vec2{3, 2})) << "a damaged one is downloaded again";
    EXPECT_EQ(server.requests, 2);

    // A failed download still calls back, with an empty sprite of size zero.
    EXPECT_EQ(load(RemoteSpriteRef(server.address + "/gone.png")), Vec2()) << "none";
    // The only entry, so replacing the damaged picture above was not logged as an error.
    EXPECT_THAT(log, ElementsAre(HasSubstr("Error while downloading")));
    // Nothing is kept for the failed address.
    EXPECT_EQ(filesIn(folder + "/cache").size(), 1u);
}

TEST_F(Database, ResourcesAreThereAtOnceAndWhatIsMissingIsNamed)
{
    bool isCancelled = false, isThere = false;
    SpriteRef("missing").Load(owner, [&](const Sprite&) { isThere = true; });
    // The callback for success may be empty.
    SpriteRef("pictures/gone").Load(owner, {}, [&] { isCancelled = true; });
    the<Workers>().finish();
    the<Frame>().advance(0.02f);
    EXPECT_TRUE(isThere && isCancelled);
    EXPECT_EQ(log.back(), "Unable to load sprite asset = pictures/gone");

    isCancelled = false; // an address of the web is one of several
    RemoteSpriteRef("pictures/gone").Load(owner, {}, [&] { isCancelled = true; });
    the<Workers>().finish();
    the<Frame>().advance(0.02f);
    EXPECT_TRUE(isCancelled);

    the<Folders>().shipped = folder;
    const AssetResource resource("graphs/tour");
    // The file isn't there yet. The same object finds it later, so a miss is not remembered.
    EXPECT_FALSE(resource.GetAs<Value>());
    replaceFile(folder + "/graphs/tour.json", "{ \"steps\": 3 }");
    EXPECT_EQ(resource.GetAs<Value>()->find("steps")->integer(), 3);

    isCancelled = false;
    log.clear();
    replaceFile(folder + "/sounds/tick.json", R"({ "seconds": 0.1 })");
    AudioClipRef("sounds/tick").Load(owner, {}); // only to have it
    the<Workers>().finish();
    EXPECT_THAT(log, testing::IsEmpty());
    AudioClipRef("sounds/gone").Load(owner, {}, [&] { isCancelled = true; });
    the<Workers>().finish();
    // Here the cancelling arrives with the workers alone, without a frame in between.
    EXPECT_TRUE(isCancelled);
    EXPECT_EQ(log.back(), "Unable to load AudioClip asset = sounds/gone");
}
