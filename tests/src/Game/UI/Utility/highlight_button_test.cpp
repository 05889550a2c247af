/*
 * Checks that a highlighted button fades out and in again, and that hiding it ends the pulse at
 * full opacity. Time moves by hand in frames of 1/60 second.
 */
#include "Game/UI/Utility/HighlightButton.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/value.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/ui/image.h"

#include <gtest/gtest.h>

using namespace nightlatch;

TEST(HighlightButton, PulsesUntilItIsHidden)
{
    Runtime runtime;
    registerEngineTypes(the<Types>());
    the<Types>().add<HighlightButton>();
    the<Scenes>().loadNow("test", parseJson(R"([{ "name": "Canvas", "components": { "Canvas": {} }, "children": [
        { "name": "Button", "components": { "Image": {}, "HighlightButton": { "_isHighlighted": true } } }] }])"));
    Object& button = *the<Scenes>().findPath("Canvas/Button");
    const Image& image = *button.find<Image>();
    const auto wait = [](int frames) {
        for (int i = 0; i < frames; ++i)
            the<Frame>().advance(1 / 60.f);
    };
    // Alpha is near 0 after 26 frames, about 0.43 s, and near 1 after 51, about 0.85 s.
    wait(26);
    EXPECT_LT(image.color.a, 0.1f);
    wait(25);
    EXPECT_GT(image.color.a, 0.9f);
    wait(10);
    // Hidden in mid-pulse, the image must be opaque at once, with no frame between.
    button.setActive(false);
    EXPECT_EQ(image.color.a, 1);
    button.setActive(true);
    wait(10);
    EXPECT_EQ(image.color.a, 1);
    the<Scenes>().end();
}
