/*
 * Sends pointer events through the input system and checks which events the bells in front of the
 * camera raise. The fixture puts the services into a scope, injects them, builds the scene and
 * starts the processors; after that a test posts one event at a time and lets one frame pass. The
 * handlers of the bells write to a shared log, whose order is part of what is checked. The last
 * tests use the same scene to check the conversion between screen and interface units and an
 * element that follows an object.
 */
#include "Architecture/Input/MappedInputPlayerProvider.h"
#include "Architecture/Input/MobileInput.h"
#include "Game.Common/CameraHelper.h"
#include "Game.Common/Clickable3D.h"
#include "Game.Common/Clickable3DProcessor.h"
#include "Game.Common/UI/PointerMonitor.h"
#include "Game.Common/UI/UIAttacher3D.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "engine/render/camera.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"

#include <gmock/gmock.h>

using namespace nightlatch;
using testing::ElementsAre;

namespace {

/// A camera that looks at two bells, one on the left and one straight ahead.
struct Clickable3DTest : testing::Test
{
    // The two numbers must match the ids of the actions loaded in the constructor, which tie them
    // to the left and the right mouse button.
    struct Config : Owner, IClickable3DProcessorConfig
    {
        std::vector<LayerMask> masks{rayLayers};
        int PrimaryActionInputID() const override { return 1; }
        int SecondaryActionInputID() const override { return 2; }
        const std::vector<LayerMask>& RaycastLayerMasks() const override { return masks; }
        void describe(Description&) {}
    };

    // Members are built in this order and destroyed in reverse, so the runtime is there before the
    // services and outlives them.
    Runtime runtime;
    Scope scope{"Test"};
    Config config;
    MappedInputPlayerProvider input;
    MobileInput mobile;
    PointerMonitor pointer;
    CameraHelper camera;
    Clickable3DProcessor processor;
    Clickable3DProcessorMobileInputSupport support;
    std::vector<std::string> log;
    // The scene owns the bells. A pointer is no longer valid once a test has destroyed its object.
    Clickable3D* left;
    Clickable3D* middle;

    Clickable3DTest()
    {
        the<Actions>().load(parseJson(R"({ "players": { "MainPlayer": 0 }, "actions": [
            { "id": 1, "bindings": ["Mouse Left"] }, { "id": 2, "bindings": ["Mouse Right"] }] })"),
                            "actions");
        scope.add(&config);
        scope.add(&input);
        scope.add(&mobile);
        scope.add(&pointer);
        scope.add(&camera);
        scope.add(&processor);
        // Comes after everything has been added, so that each service can find the others in the
        // scope whatever the order above.
        for (const Described service : {Described(&processor), Described(&support)})
            scope.inject(service);

        Object::create("Camera").add<VirtualCamera>();
        left = &makeBell("left", {-2, 0, 5});
        middle = &makeBell("middle", {0, 0, 5});
        mobile.Initialize().detach();
        support.Initialize().detach();
        processor.Initialize().detach();
        // One frame lets the detached tasks and the new objects take effect before the first event
        // arrives.
        the<Frame>().advance(0.02f);
    }
    // Ends the scene while the services and the log still exist, since the bells refer to them.
    ~Clickable3DTest() override { the<Scenes>().end(); }

    Clickable3D& makeBell(const std::string& name, Vec3 place)
    {
        // Created inactive and switched on at the end, so that the bell does not start before it
        // has been injected and its handlers are connected.
        Object& object = Object::create(name, nullptr, false);
        object.setPosition(place);
        object.add<BoxCollider>();
        auto& bell = object.add<Clickable3D>();
        scope.inject(&bell);
        const auto write = [&](AuthoredEvent& event, const char* what) {
            // The text is put together now and kept by value, because the name does not outlive
            // this call.
            event.connect(bell, [this, text = name + ' ' + what] { log.push_back(text); });
        };
        write(bell.onHoverIn, "in");
        write(bell.onHoverOut, "out");
        write(bell.onPressedIn, "down");
        write(bell.onPressedOut, "up");
        write(bell.onClick, "click");
        write(bell.onClickSecondary, "second click");
        object.setActive(true);
        return bell;
    }

    Vec2 screenOf(const Clickable3D* bell)
    {
        Vec2 place;
        float depth;
        EXPECT_TRUE(camera.CheckVisibilityOnScreen(bell->object(), place, depth));
        return place;
    }
    // Clears the log first, so the result holds what this single event caused. Button -1 is a move
    // with nothing pressed, while a move with the default 0 is a drag.
    std::vector<std::string> act(PointerEvent::Kind kind, Vec2 place, int button = 0)
    {
        log.clear();
        the<Input>().post({kind, false, button, place, {}});
        the<Frame>().advance(0.02f);
        return log;
    }
};

TEST_F(Clickable3DTest, AClickIsAPressAndAReleaseOnTheSameThing)
{
    const Vec2 there = screenOf(middle), away{5, 5};
    EXPECT_LT(screenOf(left).x, there.x);
    EXPECT_THAT(act(PointerEvent::Move, there, -1), ElementsAre("middle in"));
    EXPECT_TRUE(mobile.IsOverUI() || processor.Hovered()) << "the camera keeps still meanwhile";
    EXPECT_THAT(act(PointerEvent::Down, there), ElementsAre("middle down"));
    EXPECT_THAT(act(PointerEvent::Up, there), ElementsAre("middle up", "middle click"));

    act(PointerEvent::Down, there);
    // Leaving the bell lets go of it: the hover changes hands first and "up" follows, without a
    // click. The release over the other bell then has nothing to end.
    EXPECT_THAT(act(PointerEvent::Move, screenOf(left)), ElementsAre("middle out", "left in", "middle up"));
    EXPECT_THAT(act(PointerEvent::Up, screenOf(left)), ElementsAre());

    act(PointerEvent::Move, away, -1);
    // The press begins on an empty place, so dragging onto the bell and releasing there must not
    // count as a click.
    act(PointerEvent::Down, away);
    act(PointerEvent::Move, there);
    EXPECT_THAT(act(PointerEvent::Up, there), ElementsAre());
    act(PointerEvent::Down, there, 1);
    EXPECT_THAT(act(PointerEvent::Up, there, 1), ElementsAre("middle up", "middle second click"));
}

TEST_F(Clickable3DTest, AFingerPressesWhatItComesDownOn)
{
    the<Input>().isMobile = true;
    const Vec2 there = screenOf(middle);
    // No move comes before a touch, so the same frame has to find the bell, hover it and press it,
    // in that order.
    EXPECT_THAT(act(PointerEvent::Down, there), ElementsAre("middle in", "middle down"));
    EXPECT_THAT(act(PointerEvent::Up, there), ElementsAre("middle up", "middle click"));
}

TEST_F(Clickable3DTest, WhatStandsInFrontOrIsGoneCannotBeClicked)
{
    const Vec2 there = screenOf(middle);
    Object& wall = Object::create("Wall");
    // At depth 3 the wall stands between the camera and the bell at depth 5. It cannot be clicked
    // itself, but it stops the ray.
    wall.setPosition({0, 0, 3});
    wall.add<BoxCollider>();
    EXPECT_THAT(act(PointerEvent::Move, there, -1), ElementsAre());
    wall.destroyNow();
    act(PointerEvent::Down, there);
    act(PointerEvent::Down, there);
    // The bell goes while it is pressed. The processor must forget it at once, before another
    // frame, and the release must not reach it.
    middle->object().destroyNow();
    EXPECT_FALSE(processor.Hovered());
    EXPECT_THAT(act(PointerEvent::Up, there), ElementsAre());
}

TEST_F(Clickable3DTest, InterfaceUnitsStartAtTheTopLeft)
{
    const Vec2 size = pointer.UIResolution();
    // Screen y grows upwards and interface y downwards, so the top of the screen is y 0 in the
    // interface and the bottom is its full height.
    EXPECT_EQ(pointer.ConvertScreenToUIPosition({0, float(the<Window>().size().y)}), Vec2{});
    EXPECT_EQ(pointer.ConvertUIToScreenPosition({0, size.y}), Vec2{});
    act(PointerEvent::Move, {0, 0}, -1);
    // A box of 8 by 8 around the pointer, measured from the middle of the interface with y
    // upwards. For an interface of 1920 by 1080 and the pointer in the lower left corner it is
    // {-964, -544, 8, 8}.
    EXPECT_EQ(middle->GetScreenBounds(), (Rect{-size.x / 2 - 4, -size.y / 2 - 4, 8, 8}));
}

TEST_F(Clickable3DTest, AnElementFollowsAThingOrShowsItsDirection)
{
    Object& lamp = Object::create("Lamp", nullptr, false);
    auto& attacher = lamp.add<UIAttacher3D>();
    scope.inject(&attacher);
    lamp.setActive(true);
    const Vec2 center = pointer.UIResolution() / 2;
    // Returns the distance from the middle of the interface, after a frame in which the attacher
    // can follow.
    const auto placeAt = [&](Vec3 position) {
        lamp.setPosition(position);
        the<Frame>().advance(0.02f);
        return attacher.GetUIScreenPosition() - center;
    };
    EXPECT_NEAR(length(placeAt({0, 0, 5})), 0, 0.1f);
    EXPECT_TRUE(attacher.RecentVisibility().get());
    // More than half the width away from the middle, so the position lies beyond the right edge
    // and is not pulled back to it.
    EXPECT_GT(placeAt({20, 0, 5}).x, center.x);
    EXPECT_FALSE(attacher.RecentVisibility().get());
    // Dividing by a negative depth would mirror the point: -5 / -5 is 1, which is on the right.
    // The attacher must still point left.
    EXPECT_LT(placeAt({-5, 0, -5}).x, 0) << "behind on the left";
    EXPECT_NEAR(length(placeAt({0, 0, -5})), 0, 0.1f);
}

} // namespace
