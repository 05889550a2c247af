/*
 * Tests small components that belong to places and things: debris, interiors loaded by nearness,
 * spawners, springs and triggers. A test describes one object in JSON, has the fixture load and
 * inject it, and moves time on by hand while it watches positions, references or signals. Loading
 * and injection come before the first frame, so a component has its services before it is updated.
 */
#include "tests/src/Game/TestSpawner.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Utility/TagHelper.h"
#include "Game/Controllers/Scene/Activators.h"
#include "Game/Controllers/Scene/AnimatedSpring.h"
#include "Game/Controllers/Scene/DestructableRigidbody.h"
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"
#include "Game/Controllers/Scene/RegisterTypes.h"
#include "Game/Controllers/Scene/SimplePrefabSpawner.h"
#include "Game/Controllers/Scene/VolumeEventTrigger.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/light.h"
#include "engine/scene/scenes.h"
#include "engine/scope/scope.h"
#include "engine/stage/stage.h"

#include <gmock/gmock.h>

using namespace nightlatch;

namespace {

struct SceneControllers : testing::Test, Owner
{
    SceneControllers()
    {
        registerEngineTypes(the<Types>());
        RegisterSceneControllers(the<Types>());
        the<Types>().add<TestSpawner>();
        scope.addAs(bus);
        scope.add(&spawner);
    }
    // The scene ends here, while the bus, the spawner and the scope still exist. These are
    // destroyed after this body, in reverse order of declaration, with the runtime last.
    ~SceneControllers() override { the<Scenes>().end(); }

    // Loads a scene of one object named "Thing" and returns the asked component. Only this one is
    // injected, not its neighbours on the object. The text must be a JSON object that contains T,
    // as the result of find() is used unchecked.
    template <class T>
    T& Make(const std::string& components)
    {
        the<Scenes>().loadNow("test", parseJson("[{ \"name\": \"Thing\", \"components\": " + components + " }]"));
        T& made = *the<Scenes>().findPath("Thing")->find<T>();
        scope.inject(&made);
        return made;
    }
    static void Wait(float seconds)
    {
        // Runs whole frames of 0.05 s and rounds up: 0.1 takes two, and a shorter time still takes
        // one.
        for (float passed = 0; passed < seconds; passed += 0.05f)
            the<Frame>().advance(0.05f);
    }

    Runtime runtime;
    SignalBus bus;
    TestSpawner spawner;
    Scope scope{"City"};
};

TEST_F(SceneControllers, WhatACarHasHitIsGoneAfterAWhile)
{
    auto& bin = Make<DestructableRigidbody>(
        R"({ "RigidBody": {}, "BoxCollider": {}, "SoftSpots": {}, "DestructableRigidbody": {} })");
    // The object destroys itself in the end. The Ref then turns false, whereas bin may no longer
    // be touched.
    const Ref<Object> object = &bin.object();
    // Until it is hit it stands still, although it has a rigid body and nothing beneath it.
    Wait(0.5f);
    EXPECT_EQ(object->position(), Vec3::zero);
    bin.Destruct();
    EXPECT_FALSE(object->find<SoftSpots>()->isEnabled()); // its shade stays neither where it stood nor in the air
    Wait(3);
    EXPECT_LT(object->position().y, -1);
    // A second hit while it falls must not upset what has begun: 6 s after the first one the body
    // is frozen, and after 15.5 s the object is gone.
    bin.Destruct();
    Wait(3);
    EXPECT_TRUE(object->find<RigidBody>()->isKinematic());
    Wait(9.5f);
    EXPECT_FALSE(object);
}

TEST_F(SceneControllers, AHouseIsFurnishedWhileThePlayerIsNear)
{
    auto& house = Make<InteriorAsyncLoader>(
        R"({ "BoxCollider": { "isTrigger": true, "size": [4, 4, 4] }, "InteriorAsyncLoader": { "interiorAsset": "room" } })");
    // The trigger reaches 2 m from the middle, so x = 0 is inside and x = 20 outside.
    Object& player = Object::create("Player");
    player.tag = TagHelper::Player;
    player.setPosition({20, 0, 0});
    player.add<RigidBody>().setKinematic(true);
    player.add<SphereCollider>();
    const auto go = [&](float x, float seconds) {
        player.setPosition({x, 0, 0});
        Wait(seconds);
    };
    go(0, 0.3f);
    const Ref<Object> room = house.Interior();
    EXPECT_TRUE(room);
    // The interior outlasts an absence of 2 s but not one of 4 s. Coming back cancels the removal:
    // the same room is still there 6 s after he first left.
    go(20, 2);
    go(0, 4);
    EXPECT_TRUE(room);
    go(20, 4);
    EXPECT_FALSE(room);
    EXPECT_FALSE(house.Interior());
    go(0, 0.3f);
    EXPECT_TRUE(house.Interior());
}

TEST_F(SceneControllers, ASpawnerMakesOneThingAndNotWhatWasGivenUp)
{
    // This name hides the fixture's own spawner, which makes the objects in the background.
    auto& spawner = Make<SimplePrefabSpawner>(R"({ "SimplePrefabSpawner": { "prefabReference": "old" } })");
    int complete = 0;
    std::vector<std::string> made;
    // The signal is static and shared by all spawners, so it is counted apart from the callbacks.
    SimplePrefabSpawner::OnPrefabSpawnerComplete().connect(*this, [&] { ++complete; });
    const auto note = [&](Object& object) { made.push_back(object.name); };
    spawner.ScheduleSpawn(*this, note);
    // Gives up "old" before a frame has run. Its callback must not come, and the two requests
    // after it must share one instance: note is called once and there is one child.
    spawner.Rebind(AssetReference("new"), false);
    spawner.ScheduleSpawn(*this, note);
    spawner.ScheduleSpawn(*this, note);
    Wait(0.2f);
    EXPECT_THAT(made, testing::ElementsAre("new"));
    EXPECT_EQ(spawner.object().children().size(), 1U);
    EXPECT_EQ(spawner.Instance()->name, "new");
    EXPECT_EQ(complete, 2);

    // With true no ScheduleSpawn() is needed. Completion is reported even though there is no
    // instance in the end, so whoever waits for it goes on.
    spawner.Rebind(AssetReference("none"), true);
    Wait(0.2f);
    EXPECT_FALSE(spawner.Instance());
    EXPECT_EQ(complete, 3);
}

TEST_F(SceneControllers, ASpringIsPressedFlat)
{
    the<Scenes>().loadNow("test",
                          parseJson(R"([{ "name": "Spring", "components": { "AnimatedSpring": { "level": 0.5 } },
        "children": [{ "name": "Bone" }, { "name": "Foot", "position": [1, 0, 0.2], "rotation": [40, 0, 0] },
                     { "name": "Head", "position": [0, 0, 2], "rotation": [0, 30, 0] }] }])"));
    auto& spring = *the<Scenes>().findPath("Spring")->find<AnimatedSpring>();
    const Object &foot = *the<Scenes>().findPath("Spring/Foot"), &head = *the<Scenes>().findPath("Spring/Head");
    // The level is applied on loading and scales z alone: 2 * 0.5 = 1 here, 2 * 1.5 = 3 at the
    // end. x stays as it was.
    EXPECT_EQ(head.localPosition(), Vec3(0, 0, 1));

    spring.SetLevel(0);
    EXPECT_EQ(foot.localPosition(), Vec3(1, 0, 0));
    EXPECT_EQ(head.localPosition(), Vec3(0, 0, 0));
    // It lies along the way to the next one, and the last one stays as it is.
    EXPECT_LT(length(foot.localRotation() * Vec3::up - Vec3(-1, 0, 0)), 0.001f);
    EXPECT_LT(length(head.localRotation() * Vec3::forward - Quat::euler({0, 30, 0}) * Vec3::forward), 0.001f);

    spring.SetLevel(1.5f);
    EXPECT_EQ(head.localPosition(), Vec3(0, 0, 3));
    // Stretched again, it has its first rotation back, so that must be kept and not worked out
    // from the flattened one.
    EXPECT_LT(length(foot.localRotation() * Vec3::up - Quat::euler({40, 0, 0}) * Vec3::up), 0.001f);
}

TEST_F(SceneControllers, PartsCanWaitForTheirObjectToStart)
{
    auto& activator = Make<DelayedArchitectureActivator>(
        R"({ "BoxCollider": {}, "DelayedArchitectureActivator": { "components": ["Thing.BoxCollider"] } })");
    const Component& part = *activator.components.at(0);
    // The collider is switched off as soon as the scene is loaded and comes back within two
    // frames.
    EXPECT_FALSE(part.isEnabled());
    Wait(0.1f);
    EXPECT_TRUE(part.isEnabled());
}

TEST_F(SceneControllers, AVolumeTellsWhoComesIn)
{
    auto& trigger = Make<VolumeEventTrigger>(R"({ "BoxCollider": {}, "VolumeEventTrigger": {} })");
    std::string heard;
    trigger.TriggerEnter.connect(*this, [&](Collider* other) { heard += '+' + other->object().name; });
    trigger.TriggerExit.connect(*this, [&](Collider* other) { heard += '-' + other->object().name; });
    // It begins at the origin, inside the volume, but is moved out before a frame runs, so no
    // entry is noticed.
    Object& ball = Object::create("ball");
    ball.add<BoxCollider>();
    const auto moveTo = [&](float x) {
        ball.setPosition({x, 0, 0});
        Wait(0.1f);
    };
    moveTo(20);
    EXPECT_EQ(heard, "");
    moveTo(0.2f);
    EXPECT_EQ(heard, "+ball");
    moveTo(20);
    // One entry and one exit, in this order; staying inside for several frames adds nothing.
    EXPECT_EQ(heard, "+ball-ball");
}

} // namespace
