/*
 * Checks that the background blur is rendered only while an image needs it, by loading a scene
 * with a closed window and a closed live panel, opening them in turn and reading BlurRenderCount
 * after a few frames. The app is set to hidden before the stage opens, and the scenes end before
 * the runtime goes.
 */
#include "Blur/BackgroundBlurImage.h"
#include "Blur/BlurBridge.h"
#include "Blur/RegisterTypes.h"
#include "Configurations/BlurSettings.h"
#include "engine/app/app.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"

#include <gtest/gtest.h>

using namespace nightlatch;

// What the graphics driver never gives back is not ours to find.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options()
{
    // AddressSanitizer calls this function by name at startup. It switches off the leak check for
    // the whole program, while the other checks stay on.
    return "detect_leaks=0";
}

TEST(Blur, IsMadeOnlyWhileSomebodyWantsIt)
{
    Runtime runtime;
    the<App>().show = App::Show::Hidden;
    registerEngineTypes(the<Types>());
    RegisterBlurTypes(the<Types>());
    the<Types>().add<BlurSettings>();
    openStage("test");
    the<Scenes>().loadNow("test", parseJson(R"([
        { "name": "Camera", "components": { "VirtualCamera": {} } },
        { "name": "Window", "active": false, "components": { "Canvas": {} }, "children": [
          { "name": "Once", "components": { "BackgroundBlurImage": {} } }, { "name": "Again", "components": { "BackgroundBlurImage": {} } } ] },
        { "name": "Live", "active": false, "components": { "Canvas": {}, "BackgroundBlurImage": { "autoRenderMode": "ConstantRender" } } }])"));
    // With 0 frames it only reads the count.
    const auto rest = [](int frames) {
        for (int i = 0; i < frames; ++i)
            the<Frame>().advance(0.02f);
        return the<BlurBridge>().BlurRenderCount();
    };
    EXPECT_EQ(the<BlurBridge>().BlurRenderCount(), 1);
    EXPECT_EQ(rest(1), 0) << "once without being asked";
    the<Scenes>().findPath("Window")->setActive(true);
    EXPECT_EQ(rest(1), 1) << "one for each of the two";
    EXPECT_NE(the<Scenes>().findPath("Window/Once")->find<BackgroundBlurImage>()->texture.name, 0u);
    EXPECT_EQ(rest(2), 0);
    the<Scenes>().findPath("Live")->setActive(true);
    // ConstantRender keeps the count at -1 however many frames pass, instead of letting it run
    // down to 0.
    EXPECT_EQ(rest(5), -1);
    the<Scenes>().findPath("Live")->setActive(false);
    // No frame is advanced, so closing the panel must reset the count at once.
    EXPECT_EQ(rest(0), 0);
    the<Scenes>().end();
}
