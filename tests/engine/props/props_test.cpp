/*
 * Loads a room and a cup from JSON and probes with lines and rays where their prop colliders are
 * solid. Openings in a wall must let a line through, and surfaces must be as high as the parts
 * that are drawn.
 */
#include "engine/core/runtime.h"
#include "engine/physics/queries.h"
#include "engine/physics/types.h"
#include "engine/props/prop_collider.h"
#include "engine/props/types.h"
#include "engine/render/scenery.h"
#include "engine/scene/scenes.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(PropCollider, IsSolidWhereThePropIs)
{
    Runtime runtime;
    registerPhysicsTypes(the<Types>());
    registerRenderTypes(the<Types>());
    registerPropTypes(the<Types>());
    the<Scenes>().loadNow("room", parseJson(R"([
        { "name": "Room", "position": [10, 0, 0], "rotation": [0, 90, 0], "components": { "PropCollider": {}, "MeshRenderer": {
            "shapes": { "wall": { "walls": [{ "width": 4, "height": 3, "holes": [[0.5, 0, 1, 2], [-1.5, 1, 1, 1]] }] } },
            "parts": [{ "shape": "wall", "position": [0, 0, 2] },
                      { "shape": "ground", "size": [4, 1, 4] },
                      { "shape": "ball", "position": [1, 1, 1.9], "size": [0.05, 0.05, 0.05] }] } } },
        { "name": "Cup", "position": [0, 1, 0], "components": { "PropCollider": {}, "MeshRenderer": {
            "parts": [{ "shape": "round", "size": [0.08, 0.1, 0.08] }] } } }])"));
    // The wall is seen along the world's x axis now, and its right points to -z.
    const auto isFree = [](float right, float height) {
        // The wall is 2 before the room's middle, so at x 12 after the turn, and the line from x
        // 10 to 14 crosses it.
        return isLineFree({10, height, -right}, {14, height, -right});
    };
    EXPECT_FALSE(isFree(0, 1.5f));
    // The opening spans 0.5 to 1.5 sideways and 0 to 2 upwards, so 1.5 is free and 2.2 is wall.
    EXPECT_TRUE(isFree(1, 1.5f)) << "the door, whose knob is too small to count";
    EXPECT_FALSE(isFree(1, 2.2f));
    EXPECT_TRUE(isFree(-1, 1.5f)) << "the window";
    EXPECT_FALSE(isFree(-1, 0.5f));
    EXPECT_NEAR(castRay({{10, 1, 0}, -Vec3::up}).point.y, 0, 1e-3f) << "a floor is as high as it looks";
    // The cup stands at y 1 and is 0.1 high.
    EXPECT_NEAR(castRay({{0, 2, 0}, -Vec3::up}).point.y, 1.1f, 1e-3f) << "of a small thing all counts";
}
