/*
 * Draws small scenes into a window of 320 by 180 and judges the renderer by the colours of single
 * pixels. The fixture opens the window before it builds the camera and the floor; tests then add
 * boxes and lamps, draw one frame and look up the pixel at which a place of the world is seen.
 * Brightness is compared between places or with generous limits, because exact colours are not the
 * point. The tests at the end need no picture and check the shapes, patterns and times of day that
 * the drawing builds on.
 */
#include "engine/core/frame.h"
#include "engine/core/types.h"
#include "engine/render/camera.h"
#include "engine/render/light.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/outline.h"
#include "engine/render/scenery.h"
#include "engine/scene/layers.h"
#include "engine/scene/scenes.h"
#include "engine/window/window.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using namespace engine;
using namespace testing;

/// The graphics driver keeps memory of its own until the end.
extern "C" const char* __asan_default_options()
{
    // AddressSanitizer looks this function up by its plain C name when the program starts.
    return "detect_leaks=0";
}

namespace {

/// A dark world with a camera at (0, 1, 0) that looks along z, and a floor.
class RenderTest : public Test
{
protected:
    RenderTest()
    {
        the<Window>().open("test", {320, 180}, true);
        // Spelled out because the testing namespace, used here as well, has a Types of its own.
        registerRenderTypes(the<engine::Types>());
        the<Scenery>().setLook("lit_room");
        camera = &Object::create("Camera");
        camera->setPosition({0, 1, 0});
        camera->add<VirtualCamera>();
        add("ground", "#808080", {0, 0, 5}, {20, 1, 20});
    }
    // The objects go while the runtime, a member, is still there.
    ~RenderTest() override { the<Scenes>().end(); }

    Object& add(const std::string& shape, const std::string& color, Vec3 position, Vec3 size = {1, 1, 1},
                float glow = 0)
    {
        // Created inactive, so that the renderer starts with its part already in place.
        Object& object = Object::create(shape, nullptr, false);
        object.setPosition(position);
        Part part;
        part.shape = shape;
        part.color = color;
        part.glow = glow;
        part.size = size;
        object.add<MeshRenderer>().parts = {part};
        object.setActive(true);
        return object;
    }

    Object& addLamp(Vec3 position, float intensity, bool castsShadow = false)
    {
        Object& object = Object::create("Lamp", nullptr, false);
        object.setPosition(position);
        // Tipped by 90 degrees, the lamp shines straight down.
        object.setLocalRotation(Quat::euler({90, 0, 0}));
        Light& light = object.add<Light>();
        light.intensity = intensity;
        light.range = 12;
        light.castsShadow = castsShadow;
        light.inner = castsShadow ? 60 : 0;
        light.outer = castsShadow ? 70 : 0;
        object.setActive(true);
        return object;
    }

    void draw(float seconds = 0.01f)
    {
        the<Frame>().advance(seconds);
        // Colour lookups read this copy, so after each change a test has to draw before it looks.
        picture = the<Window>().capture();
    }

    /// The colour in which a place of the world is seen.
    Color32 at(Vec3 place) const
    {
        const Vec3 pixel = the<Camera>().toScreen(place);
        // Screen heights count from the bottom and picture rows from the top: with 180 rows,
        // height 0 is row 179. The place has to lie within the view.
        return picture.at(int(pixel.x), picture.height - 1 - int(pixel.y));
    }
    int brightnessAt(Vec3 place) const
    {
        const Color32 c = at(place);
        return c.r + c.g + c.b;
    }

    // Declared first, so it is made before and destroyed after the other members.
    Runtime runtime;
    Object* camera = nullptr;
    Picture picture;
};

TEST_F(RenderTest, XPointsRightAndYUp)
{
    add("box", "#ff0000", {2, 0, 5}, {1, 1, 1}, 2);
    add("box", "#0000ff", {-2, 1.5f, 5}, {1, 1, 1}, 2);
    draw();
    // Row 90 is the middle: the red box is looked for right of it and a bit below, the blue one
    // left and above.
    const Color32 right = picture.at(320 * 3 / 4, 100), left = picture.at(320 / 4, 60);
    EXPECT_GT(right.r, 150);
    EXPECT_LT(right.b, 80);
    EXPECT_GT(left.b, 150);
    EXPECT_LT(left.r, 80);
}

TEST_F(RenderTest, LampsLightWhatIsNearThemAndGoWithTheirObject)
{
    Object& lamp = addLamp({-3, 1.5f, 6}, 4);
    draw();
    // The brightness is the sum of three channels, at most 765, so 100 is a clear but not extreme
    // difference.
    EXPECT_GT(brightnessAt({-3, 0, 6}), brightnessAt({3, 0, 6}) + 100);
    lamp.setPosition({3, 1.5f, 6});
    draw();
    EXPECT_GT(brightnessAt({3, 0, 6}), brightnessAt({-3, 0, 6}) + 100);
    lamp.setActive(false);
    draw();
    EXPECT_NEAR(brightnessAt({3, 0, 6}), brightnessAt({-3, 0, 6}), 20);
}

TEST_F(RenderTest, OnlyWetGroundMirrorsALamp)
{
    Object& lamp = Object::create("Lamp", nullptr, false);
    lamp.setPosition({0, 0, 10});
    SoftSpot mirrored;
    mirrored.facing = SoftSprite::Facing::Puddle;
    mirrored.size = {2, 1};
    lamp.add<SoftSpots>().spots = {mirrored};
    const Vec3 between{0, 0, 5}; // eye and lamp are 1 m above the ground
    // Draws the same view without and with the lamp, so that only the light it adds on the ground
    // is left.
    const auto mirroredLight = [&] {
        lamp.setActive(false);
        draw();
        const int without = brightnessAt(between);
        lamp.setActive(true);
        draw();
        return brightnessAt(between) - without;
    };
    EXPECT_EQ(mirroredLight(), 0);

    Object& road = Object::create("Road", nullptr, false);
    // A centimetre above the floor, so that it covers it.
    road.setPosition({0, 0.01f, 5});
    Part asphalt;
    asphalt.shape = "ground";
    asphalt.material = "asphalt";
    asphalt.size = {20, 1, 20};
    road.add<MeshRenderer>().parts = {asphalt};
    road.setActive(true);
    EXPECT_GT(mirroredLight(), 30);
}

TEST_F(RenderTest, TheShadowFollowsItsThingAndIsKeptWhileNothingMoves)
{
    addLamp({0, 5, 6}, 8, true);
    Object& table = add("box", "#ffffff", {-1.5f, 1.2f, 6}, {1, 0.1f, 1});
    draw();
    // Seen from the lamp at height 5, a thing at height 1.2 throws its shadow 5 / 3.8 = 1.3 times
    // as far out: from x -1.5 to about -2. The place at x 1.9 is the lit counterpart.
    EXPECT_LT(brightnessAt({-1.9f, 0, 6}) + 60, brightnessAt({1.9f, 0, 6}));
    const int drawn = the<Scenery>().renderer.numbers().shadowsDrawn;
    camera->setPosition({0.1f, 1, 0});
    draw();
    // Moving just the camera must not cost a new shadow.
    EXPECT_EQ(the<Scenery>().renderer.numbers().shadowsDrawn, drawn);
    for (const float side : {1.f, -1.f, 1.f}) { // the first time it leaves what stands still
        table.setPosition({1.5f * side, 1.2f, 6});
        draw();
        EXPECT_GT(brightnessAt({-1.9f * side, 0, 6}), brightnessAt({1.9f * side, 0, 6}) + 60);
    }
    // Appears where the table first stood, while the table, now on the right, goes. The shadow
    // must change sides although just as many things are there as before.
    Object& chair = add("box", "#ffffff", {-1.5f, 1.2f, 6}, {1, 0.1f, 1});
    table.destroy();
    draw();
    EXPECT_LT(brightnessAt({-1.9f, 0, 6}) + 60, brightnessAt({1.9f, 0, 6}));
    chair.destroy();
    draw();
    EXPECT_NEAR(brightnessAt({-1.9f, 0, 6}), brightnessAt({1.9f, 0, 6}), 20);
}

TEST_F(RenderTest, BetweenTwoLampsTheShadowDoesNotJumpWithEveryStep)
{
    addLamp({-3, 3, 0}, 8, true);
    addLamp({3, 3, 0}, 8, true);
    camera->setPosition({-0.1f, 1, 0});
    draw();
    const int drawn = the<Scenery>().renderer.numbers().shadowsDrawn;
    // The nearer lamp changes with this step, from 2.9 against 3.1 sideways to the reverse, yet
    // the shadow has to stay with its lamp. At x 2 it is 1 against 5, and the shadow is drawn anew
    // once.
    camera->setPosition({0.1f, 1, 0});
    draw();
    EXPECT_EQ(the<Scenery>().renderer.numbers().shadowsDrawn, drawn);
    camera->setPosition({2, 1, 0});
    draw();
    EXPECT_EQ(the<Scenery>().renderer.numbers().shadowsDrawn, drawn + 1);
}

TEST_F(RenderTest, ShadowsGoWithTheSunAndDoNotHop)
{
    add("box", "#808080", {0, 0, 6}, {1, 4, 1});
    long sum = 0, most = 0;
    Picture before;
    for (int i = 0; i < 60; ++i, before = picture) {
        // Each frame moves the clock by 0.004 hours, about 14 seconds, so the 60 frames cover
        // nearly a quarter of an hour.
        the<Scenery>().setHour(15 + float(i) * 0.004f);
        draw();
        long change = 0;
        // Looks at the ground only, from ten rows below the middle. The first picture has none
        // before it to compare with. Differences of up to 2 are ignored as noise.
        for (int y = picture.height / 2 + 10; i && y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x)
                change += std::max(std::abs(int(picture.at(x, y).g) - int(before.at(x, y).g)) - 2, 0);
        sum += change;
        most = std::max(most, change);
    }
    EXPECT_GT(sum, 0);
    // A smooth shadow spreads the change over all frames; one that hops would put much of it into
    // a single frame.
    EXPECT_LT(most, sum / 60 * 4);
}

TEST_F(RenderTest, ACoverHidesTheColoursOfAllParts)
{
    auto& thing = *add("box", "#0000ff", {0, 0.5f, 5}, {1, 1, 1}, 2).find<MeshRenderer>();
    thing.coverWith("missing");
    draw();
    // The box is 1 deep around z 5, so its front is at 4.5.
    EXPECT_LT(at({0, 1, 4.5f}).b, 80);
    thing.coverWith("");
    draw();
    EXPECT_GT(at({0, 1, 4.5f}).b, 150);
}

TEST_F(RenderTest, AnOutlineHasItsColourAndShowsThroughWallsIfItMay)
{
    Object& chosen = add("box", "#202020", {0, 0.5f, 6});
    // Stands between the camera and the chosen box and is wide and high enough to hide it.
    add("box", "#202020", {0, 0, 4}, {4, 2, 0.1f});
    Outline& outline = chosen.add<Outline>();
    outline.color = {0, 1, 0, 1};
    // With an invisible fill the count sees just the line itself.
    outline.fill = {0, 0, 0, 0};
    const auto countGreen = [&] {
        int count = 0;
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x)
                count += picture.at(x, y).g > 150 && picture.at(x, y).r < 100;
        return count;
    };
    draw();
    EXPECT_GT(countGreen(), 60);
    outline.throughWalls = false;
    draw();
    EXPECT_EQ(countGreen(), 0);
    // In front of the wall, the outline has to show even though it may no longer shine through.
    chosen.setPosition({0, 0.5f, 3});
    draw();
    EXPECT_GT(countGreen(), 60);
    outline.setEnabled(false);
    draw();
    EXPECT_EQ(countGreen(), 0);
}

TEST_F(RenderTest, HandsAreInFrontOfEverythingAndHaveAFieldOfViewOfTheirOwn)
{
    add("box", "#202020", {0, 0, 1}, {4, 2, 0.1f});
    Object& tool = add("box", "#ff0000", {0.3f, 0.9f, 2}, {0.2f, 0.2f, 0.2f}, 2);
    draw();
    EXPECT_LT(at({0.3f, 1, 2}).r, 100);
    tool.layer = handLayer;
    // The tool sits behind the wall but is drawn over it once it is on the hand layer.
    the<Camera>().setHandFieldOfView(60);
    draw();
    EXPECT_GT(at({0.3f, 1, 2}).r, 150);
    // A narrower field magnifies: from 60 to 20 degrees things move about 3.3 times as far from
    // the picture's middle, so the tool is no longer at this pixel.
    the<Camera>().setHandFieldOfView(20);
    draw();
    EXPECT_LT(at({0.3f, 1, 2}).r, 100);
}

TEST_F(RenderTest, ALayerDisappearsBeyondItsDistance)
{
    Object& key = add("box", "#ff0000", {0, 0.5f, 8}, {1, 1, 1}, 2);
    key.layer = 6;
    // The key is 8 away from the first camera position and 4 from the second, on either side of
    // the limit.
    the<Camera>().setCullDistance(key.layer, 5);
    draw();
    EXPECT_LT(at({0, 1, 8}).r, 150);
    camera->setPosition({0, 1, 4});
    draw();
    EXPECT_GT(at({0, 1, 8}).r, 150);
}

TEST_F(RenderTest, TheHighestPriorityTakesTheViewWithABlend)
{
    // Gives the view to the first camera, so that there is something to blend from.
    draw();
    Object& other = Object::create("Passage");
    other.setPosition({10, 1, 0});
    VirtualCamera& passage = other.add<VirtualCamera>();
    passage.priority = 20;
    draw(0.35f);
    // Half of the way from x 0 to 10 after 0.35 s. Another 0.4 s is more than the blend still
    // needs.
    EXPECT_NEAR(the<Camera>().position().x, 5, 0.1f);
    draw(0.4f);
    EXPECT_EQ(the<Camera>().position(), (Vec3{10, 1, 0}));
    passage.setEnabled(false);
    // Ends the blend at once: the position is right without another frame.
    the<Camera>().cut();
    EXPECT_EQ(the<Camera>().position(), (Vec3{0, 1, 0}));
}

TEST_F(RenderTest, ARayGoesThroughThePixelThatAPlaceIsSeenAt)
{
    camera->setLocalRotation(Quat::euler({10, 30, 0}));
    // The turn reaches the view with the next frame.
    draw();
    const Vec3 place{3, 0.5f, 4}, pixel = the<Camera>().toScreen(place);
    const Ray ray = the<Camera>().rayThrough({pixel.x, pixel.y});
    // The point on the ray that is as far from its origin as the place must be the place itself.
    EXPECT_LT(distance(ray.at(distance(ray.origin, place)), place), 0.01f);
    // A negative depth tells that a place is behind the camera.
    EXPECT_LT(the<Camera>().toScreen({0, 1, -5}).z, 0);
}

TEST_F(RenderTest, TheBlurredCopyIsSmallAndKeepsWhatIsWhere)
{
    add("box", "#ffffff", {3, 0, 5}, {4, 4, 1}, 4);
    Picture blurred(40, 22);
    const Owner whileDrawn;
    the<Scenery>().renderer.pictureDrawn.connect(whileDrawn, [&] {
        // Blurs and reads within the signal, while the picture just drawn is still at hand. The
        // copy is an eighth of the window in each direction, 320 / 8 = 40.
        the<Scenery>().renderer.blur({});
        glReadPixels(0, 0, 40, 22, GL_RGBA, GL_UNSIGNED_BYTE, blurred.pixels.data());
    });
    draw();
    EXPECT_GT(blurred.at(30, 11).r, 130);
    EXPECT_LT(blurred.at(5, 11).r, 100);
    // Column 21 lies at the box's edge, so its value is between those of the bright and the dark
    // side.
    EXPECT_GT(blurred.at(30, 11).r, blurred.at(21, 11).r); // the edge has become soft
    EXPECT_GT(blurred.at(21, 11).r, blurred.at(5, 11).r);
}

TEST(Catalogue, BuildsAllShapesAndPaintsAllPatternsOfTheContent)
{
    Runtime runtime;
    Catalogue catalogue;
    for (int i = 0; i < catalogue.shapeCount(); ++i)
        EXPECT_GT(catalogue.form(i).mesh.triangles(), 0u);
    for (int i = 0; i < catalogue.patternCount(); ++i)
        EXPECT_FALSE(paint(catalogue.patternAt(i), 16).isEmpty());
    // An unknown shape is an error whose message names it.
    EXPECT_THAT([&] { catalogue.shape("sphinx"); }, ThrowsMessage<std::invalid_argument>(HasSubstr("sphinx")));
}

TEST(Catalogue, TheLightOfAnHourLiesBetweenItsNeighbours)
{
    std::vector<Look> looks(3);
    looks[0].hour = 22, looks[0].exposure = 1;
    looks[1].hour = 6, looks[1].exposure = 2;
    // No hour is set. Its exposure is so large that mixing it in would show at once in the
    // results.
    looks[2].exposure = 50; // only by name
    EXPECT_FLOAT_EQ(lookAtHour(looks, 22).exposure, 1);
    // From 22 to 6 the way leads over midnight and takes 8 hours, so 2 o'clock is halfway. At 14,
    // halfway between 6 and 22, the mix is the same.
    EXPECT_FLOAT_EQ(lookAtHour(looks, 2).exposure, 1.5f);
    EXPECT_FLOAT_EQ(lookAtHour(looks, 14).exposure, 1.5f);
}

/// Every triangle of a solid looks away from its middle.
TEST(Shape, FacesLookOutwards)
{
    Shape shapes[5];
    shapes[0].boxes.resize(1);
    shapes[1].boxes = {{.soft = true}};
    shapes[2].lathes = {{{{0.5f, 0}, {0.5f, 1}}, 12, true}};
    shapes[3].balls.resize(1);
    shapes[4].outlines = {{{{-0.5f, 0}, {0.5f, 0}, {0.5f, 1}, {-0.5f, 1}}}};
    for (const Shape& shape : shapes) {
        const Mesh mesh = build(shape);
        const auto corner = [&](std::size_t i) {
            const Vertex& v = mesh.vertices[mesh.indices[i]];
            // The inset belongs to the corner's place, so it is applied here with 5 cm before the
            // triangle is judged.
            return v.position - Vec3{float(v.inset[0]), float(v.inset[1]), float(v.inset[2])} * 0.05f;
        };
        for (std::size_t i = 0; i < mesh.indices.size(); i += 3) {
            const Vec3 a = corner(i), b = corner(i + 1), c = corner(i + 2);
            // The solids stand on y 0 and are 1 high, so (0, 0.5, 0) is their middle. The
            // triangle's normal must point the same way as the line from there to the triangle's
            // own middle.
            EXPECT_GT(dot(cross(b - a, c - a), (a + b + c) / 3 - Vec3{0, 0.5f, 0}), 0);
        }
    }
    Shape crossed;
    // In this order of points two sides cross at (0.5, 0.5), so the outline has no clear inside
    // and must be rejected.
    crossed.outlines = {{{{0, 0}, {1, 1}, {1, 0}, {0, 1}}}};
    EXPECT_THROW(build(crossed), std::invalid_argument);
}

} // namespace
