/*
 * Draws a white sprite tinted red in front of a camera and reads the captured picture to see
 * whether size, colour and alpha arrive on screen. Each probe advances a frame first, so that the
 * last change is drawn before it is measured.
 */
#include "engine/core/frame.h"
#include "engine/render/camera.h"
#include "engine/render/scenery.h"
#include "engine/scene/scenes.h"
#include "engine/sprites/sprite_renderer.h"
#include "engine/window/window.h"

#include <gtest/gtest.h>

using namespace engine;

// What the graphics driver never gives back is not ours to find.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options()
{
    return "detect_leaks=0";
}

namespace {

TEST(SpriteRenderer, StandsInTheWorldInItsSizeAndColour)
{
    Runtime runtime;
    the<Window>().open("test", {320, 180}, true);
    the<Scenery>().setLook("lit_room");
    Object::create("Camera").add<VirtualCamera>();

    Picture white(4, 4);
    std::fill(white.pixels.begin(), white.pixels.end(), std::uint8_t(255));
    Object& object = Object::create("Hint");
    object.setPosition({0, 0, 5});
    SpriteRenderer& hint = object.add<SpriteRenderer>();
    // The picture is square, but this reaches 1 sideways and 0.5 upwards from the centre: 0.9 to
    // the right is inside, 0.9 above is outside.
    hint.setSize({2, 1});
    hint.setSprite(Sprite(white));
    hint.setColor({1, 0, 0, 1});

    const auto redAt = [](Vec3 place) {
        the<Frame>().advance(0.01f);
        const Vec3 pixel = the<Camera>().toScreen(place);
        // Screen places count y from the bottom and the picture from the top, hence 179 - y for a
        // height of 180.
        const Color32 color = the<Window>().capture().at(int(pixel.x), 179 - int(pixel.y));
        return color.r - color.b;
    };
    EXPECT_GT(redAt({0.9f, 0, 5}), 150);
    EXPECT_LT(redAt({0, 0.9f, 5}), 50);
    hint.setAlpha(0);
    EXPECT_LT(redAt({0.9f, 0, 5}), 50);
    the<Scenes>().end();
}

} // namespace
