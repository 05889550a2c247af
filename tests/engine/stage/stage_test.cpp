/*
 * Renders a small furnished room with a menu button on top and judges the captured picture by the
 * brightness of a few points. Points in the room are found through the camera, while those on the
 * button are fixed pixels and so depend on the size of the window. The types must be registered
 * before the scene is loaded, since its JSON names them.
 */
#include "engine/app/app.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/types.h"
#include "engine/core/value.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/stage/stage.h"
#include "engine/window/window.h"

#include <gtest/gtest.h>

using namespace engine;

// What the graphics driver never gives back is not ours to find.
extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options()
{
    return "detect_leaks=0";
}

TEST(Stage, ShowsTheLitRoomBehindTheInterface)
{
    Runtime runtime;
    // Set before openStage(), which opens the window.
    the<App>().show = App::Show::Hidden;
    registerEngineTypes(the<Types>());
    openStage("test");
    the<Scenes>().loadNow("room", parseJson(R"([
        { "name": "Daylight", "components": { "Daylight": { "look": "lit_room" } } },
        { "name": "Floor", "components": { "MeshRenderer": { "parts": [{ "shape": "box", "material": "planks", "color": "#b07d54", "position": [0, -0.1, 0], "size": [6.4, 0.1, 5.4] }] } } },
        { "name": "Table", "template": "props/furniture/table", "position": [0.35, 0, 0.15] },
        { "name": "Lamp", "template": "props/furniture/pendant_lamp", "position": [0.35, 2.65, 0.15] },
        { "name": "HUD", "components": { "Canvas": {} }, "children": [
          { "name": "Menu", "components": { "RectTransform": { "anchors": "top right", "position": [-22, -20], "size": [110, 44] }, "Image": { "sprite": "pill" } }, "children": [
            { "name": "Text", "components": { "RectTransform": { "anchors": "fill", "size": [0, 0] }, "Text": { "text": "Menu", "style": "strong", "align": "center" } } }] }] },
        { "name": "Eyes", "position": [-2.45, 1.63, -1.7], "rotation": [0, 44, 0], "components": { "VirtualCamera": {} } }])"));
    for (int i = 0; i < 3; ++i)
        the<Frame>().advance(0.02f);
    const Picture picture = the<Window>().capture();
    const auto brightness = [&](int x, int y) {
        const Color32 c = picture.at(x, y);
        // The sum runs from 0 for black to 765 for white, which is the scale of all limits below.
        return c.r + c.g + c.b;
    };
    const auto at = [&](Vec3 place) {
        const Vec3 pixel = the<Camera>().toScreen(place);
        // Turns y over, because the picture has its first row at the top.
        return brightness(int(pixel.x), picture.height - 1 - int(pixel.y));
    };
    EXPECT_GT(at({0.4f, 0.755f, -0.2f}), 450) << "the table below the lamp";
    EXPECT_LT(at({-0.6f, 0.02f, -0.9f}), 300) << "the floor beside it";

    int text = 0;
    for (int y = 30; y < 55; ++y)
        for (int x = 1175; x < 1230; ++x)
            text += brightness(x, y) > 650;
    EXPECT_GT(text, 100) << "what stands on the button";
    EXPECT_LT(brightness(1165, 42), 150) << "the button itself";
    // Ends the scene while the runtime that holds it is still there.
    the<Scenes>().end();
}
