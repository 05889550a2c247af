/*
 * Checks the minimap in two stages: first the projection from a place in the world to a pixel of
 * the map picture, then the place of the blips in the HUD window. The fixture builds a map object
 * with its projector, the minimap from the HUD template, a manager that hands out blips, and a
 * camera that stands for the player's eyes. Changes to a blip or to the camera reach the screen
 * only when frames run, so positions are read after a wait.
 */
#include "tests/src/Game/Managers/World/TownTest.h"

#include "Configurations/MinimapConfiguration.h"
#include "Game.Common/CameraHelper.h"
#include "Game/Controllers/Minimap/MinimapController.h"
#include "Game/Controllers/Minimap/MinimapProjector.h"
#include "Game/Controllers/Minimap/RegisterTypes.h"
#include "Game/Managers/World/CarManager.h"
#include "Game/Managers/World/MinimapManager.h"
#include "Game/UI/HUD/RegisterTypes.h"
#include "engine/render/camera.h"
#include "engine/sprites/sprite_renderer.h"
#include "engine/stage/stage.h"
#include "engine/ui/image.h"
#include "engine/ui/interface.h"

using namespace nightlatch;

namespace {

/// 100 m around 0, on a picture of 200 pixels; the window is 152 wide and shows 20 m to each side.
struct MinimapOnScreen : Town
{
    MinimapOnScreen()
    {
        registerEngineTypes(types);
        RegisterMinimapControllers(types);
        RegisterHUDViews(types);
        the<Camera>();
        the<Interface>();
        offer<MinimapConfiguration>();
        offer<CameraHelper>();
        start<CarManager>();

        // Created inactive, so that the projector has been injected before setActive(true) brings
        // it to life. The HUD below keeps the same order: build, inject, activate.
        Object& map = Object::create("Map", nullptr, false);
        map.setRotation(Quat::euler({90, 90, 0}));
        auto& picture = map.add<SpriteRenderer>();
        picture.sprite = Sprite(Picture(200, 200));
        picture.size = {100, 100};
        projector = &map.add<MinimapProjector>();
        scope.inject(projector.get());
        map.setActive(true);

        Object& canvas = createFrom(parseJson(R"({ "name": "HUD", "components": { "Canvas": {} },
            "children": [{ "name": "Minimap", "active": false, "template": "ui/hud/minimap" }] })"),
                                    "test", nullptr);
        minimap = canvas.findBelow<MinimapController>();
        scope.add(minimap.get());
        scope.add(projector.get());
        manager = &start<MinimapManager>();
        scope.inject(minimap.get());
        manager->SetOverrideProjector(projector.get());
        minimap->object().setActive(true);
        eyes = &Object::create("Eyes");
        eyes->add<VirtualCamera>();
        wait(1);
    }
    /// From the middle of the map, in units of the screen.
    std::pair<int, int> placeOf(IBlip& blip)
    {
        // Both positions are in world space, where the scale of the minimap is contained in them;
        // dividing by it gives units that don't depend on that scale. The cast to a reference
        // throws if the blip is of another class.
        const Vec3 way =
            dynamic_cast<MinimapBlip&>(blip).object().position() - minimap->object().children().front()->position();
        const float unit = minimap->object().scale().x;
        return {int(std::lround(way.x / unit)), int(std::lround(way.y / unit))};
    }
    Ref<MinimapProjector> projector;
    Ref<MinimapController> minimap;
    Ref<MinimapManager> manager;
    Ref<Object> eyes;
};

TEST_F(MinimapOnScreen, ShowsTheWorldFromAboveAndNotMirrored)
{
    // 200 pixels for 100 m make 2 pixels per metre, with the origin of the world at (100, -100).
    // So 50 m along x gives -100 + 2 * 50 = 0, and -100 m along z gives 100 + 2 * 100 = 300, which
    // is not clamped to the picture.
    const auto onPicture = [this](Vec3 place) {
        const Vec2 found = projector->Project(place);
        return std::pair(std::lround(found.x), std::lround(found.y));
    };
    EXPECT_THAT(onPicture({0, 5, 0}), testing::Pair(100, -100));
    EXPECT_THAT(onPicture({50, 0, 0}), testing::Pair(100, 0)) << "x runs up";
    EXPECT_THAT(onPicture({0, 0, 50}), testing::Pair(0, -100)) << "z to the left";
    EXPECT_THAT(onPicture({0, 0, -100}), testing::Pair(300, -100)) << "beyond the picture too";
    // Height is dropped from a direction: {0, 3, 2} counts as z alone, a quarter turn. Straight up
    // leaves nothing to measure, and the answer is 0.
    EXPECT_FLOAT_EQ(projector->Rotate({0, 3, 2}), 90);
    EXPECT_FLOAT_EQ(projector->Rotate(Vec3::up), 0);
}

TEST_F(MinimapOnScreen, PutsMarkersWhereTheThingsAreSeenFromThePlayer)
{
    // He looks along x, which puts z on his left. 76 units for 20 m are 3.8 per metre: 10 m ahead
    // becomes 38, 5 m to the left becomes -19, and the blip 404 m to the right is held at 76.
    eyes->setPosition({3, 0, 4});
    eyes->setRotation(Quat::euler({0, 90, 0}));
    IIconBlip& ahead = manager->CreateIconBlip();
    IBlip &toTheLeft = manager->CreateTextBlip(), &far = manager->CreateIconBlip();
    EXPECT_NE(toTheLeft.tint, Color(1, 1, 1, 1)) << "white is the number of the job's house";
    ahead.worldPosition = {13, 0, 4};
    Object& thing = Object::create("Thing");
    // The thing moves after it was attached, so its place has to be read while frames run and not
    // at this assignment.
    toTheLeft.attachedTo = &thing;
    thing.setPosition({3, 0, 9});
    far.worldPosition = {3, 0, -400};
    far.edgeClamped = far.keepFaced = true;
    wait(0.1f);
    EXPECT_THAT(placeOf(ahead), testing::Pair(0, 38));
    EXPECT_THAT(placeOf(toTheLeft), testing::Pair(-19, 0));
    EXPECT_THAT(placeOf(far), testing::Pair(76, 0)) << "at the edge";
    const Image& sign = *dynamic_cast<MinimapBlip&>(ahead).object().children().front()->find<Image>();
    EXPECT_FALSE(sign.isEnabled()) << "without a picture it would be a plain block";
    ahead.icon = BlipIcon::Car;

    // Looking along -z puts x on his left, the thing's last place behind him and the far blip
    // straight ahead. The distances are as before, so only the axes and signs of the results
    // change.
    eyes->setRotation(Quat::euler({0, 180, 0}));
    thing.destroyNow();
    wait(0.1f);
    EXPECT_THAT(placeOf(ahead), testing::Pair(-38, 0)) << "it looks up to where the player looks";
    EXPECT_TRUE(sign.isEnabled());
    EXPECT_THAT(placeOf(toTheLeft), testing::Pair(0, -19)) << "it stays where its thing was last";
    EXPECT_THAT(placeOf(far), testing::Pair(0, 76));

    // The Ref turns false when its blip is destroyed, here without a frame in between. The plain
    // reference must not be used after DestroyBlip.
    const Ref<IBlip> gone = &far;
    manager->DestroyBlip(far);
    EXPECT_FALSE(gone);
    ahead.enabled = false;
    wait(0.1f);
    EXPECT_FALSE(dynamic_cast<MinimapBlip&>(ahead).object().isActive());
}

} // namespace
