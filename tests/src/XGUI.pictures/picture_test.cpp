/*
 * Renders the demo interface, reads the pixels back and compares a few of them with expected
 * colours. The fixture opens a 1280 by 720 window, registers the types and loads the scene; draw
 * advances the frames, paints over a cleared ground and returns the capture, which it also saves
 * as PNG. The coordinates in its tests are pixels of that layout and have to move with it.
 */
#include "Binder/RegisterTypes.h"
#include "XGUI/RegisterTypes.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/types.h"
#include "engine/scene/scenes.h"
#include "engine/ui/components.h"
#include "engine/ui/interface.h"
#include "engine/window/window.h"

#include <GLES3/gl3.h>
#include <fstream>
#include <gmock/gmock.h>

using namespace nightlatch;

// What the graphics driver never gives back is not ours to find.
extern "C" const char* __asan_default_options();
// AddressSanitizer looks this up by name when it starts, hence the C linkage; its checks other
// than the one for leaks stay on.
extern "C" const char* __asan_default_options()
{
    return "detect_leaks=0";
}

/// The demo scene on a plain ground, as a player sees it. The pictures stay in the folder for temporary files.
struct InterfacePicture : testing::Test
{
    Runtime runtime;

    InterfacePicture()
    {
        the<Window>().open("test", {1280, 720}, true);
        registerInterfaceTypes(the<Types>());
        RegisterXGUITypes(the<Types>());
        RegisterBinderTypes(the<Types>());
        the<Interface>();
        the<Scenes>().loadNow("scenes/demo_ui");
    }
    // Ends the scenes while runtime still exists, as members are destroyed after this body.
    ~InterfacePicture() override { the<Scenes>().end(); }

    Picture draw(const std::string& name)
    {
        for (int frame = 0; frame < 2; ++frame)
            the<Frame>().advance(0.5f);
        glViewport(0, 0, 1280, 720);
        // Times 255 this rounds to 61, 43 and 41, the ground colour that the tests compare with.
        glClearColor(0.24f, 0.17f, 0.16f, 1);
        glClear(GL_COLOR_BUFFER_BIT);
        the<Interface>().draw();
        const Picture picture = the<Window>().capture();
        const std::vector<std::uint8_t> png = encodePng(picture);
        std::ofstream(testing::TempDir() + name + ".png", std::ios::binary)
            .write(reinterpret_cast<const char*>(png.data()), std::streamsize(png.size()));
        return picture;
    }
};

// Adds up the distances of the three colour channels, from 0 to 765, and ignores alpha.
int difference(Color32 a, Color32 b)
{
    return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
}

TEST_F(InterfacePicture, ShowsPanelsTextAndIconsOverTheWorld)
{
    const Picture picture = draw("ui_hud");
    constexpr Color32 ground{61, 43, 41, 255}, amber{255, 190, 92, 255}, white{255, 246, 228, 255};
    EXPECT_EQ(picture.at(640, 200), ground);
    EXPECT_EQ(picture.at(23, 21), ground) << "a panel's corner is round";
    EXPECT_GT(difference(picture.at(60, 24), ground), 40) << "the panel";
    EXPECT_LT(difference(picture.at(475, 639), amber), 40) << "the ring around the chosen tool";
    // Counts the nearly white pixels in an area of 160 by 25, so the exact shape of the letters
    // does not matter.
    int bright = 0;
    for (int y = 30; y < 55; ++y)
        for (int x = 90; x < 250; ++x)
            bright += difference(picture.at(x, y), white) < 60;
    EXPECT_GT(bright, 250) << "the task's text";
}

TEST_F(InterfacePicture, AWindowCoversTheRestAndMasksItsList)
{
    the<Scenes>().findPath("Windows/Bag")->setActive(true);
    const Picture picture = draw("ui_bag");
    EXPECT_LT(difference(picture.at(640, 129), picture.at(640, 131)), 6) << "no card sticks out at the top";
    EXPECT_LT(difference(picture.at(160, 400), picture.at(164, 400)), 6);
    EXPECT_GT(difference(picture.at(226, 165), picture.at(180, 165)), 100) << "an icon on a card";
}

TEST(Interface, IsSmallerWhereTheScreenIsNarrow)
{
    // The fixture is not used, as it would open the window at 1280 by 720.
    const Runtime runtime;
    the<Window>().open("test", {480, 720}, true);
    EXPECT_EQ(Interface::pixelsPerUnit(), 0.5f);
}
