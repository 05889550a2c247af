/*
 * Tests what people in the town perceive and what they do about it. The first fixture spawns one
 * NPC at the origin with a small body built from a template; the tests warp a fake player around
 * him, let time pass and read the properties of the NPC model or the signals on the bus. Senses,
 * navigation and doors are tested without a behaviour. For the other tests follow() loads a
 * behaviour tree from the game's content and runs it each frame, and a second fixture adds a house
 * with waypoints for tenants.
 */
#include "tests/src/Game/Managers/World/FakeRules.h"

#include "BehaviourTree/BehaviourTree.h"
#include "BehaviourTree/BehaviourTreeRunner.h"
#include "BehaviourTree/RegisterTypes.h"
#include "Data/Items/Item.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Utility/LayerHelper.h"
#include "Data/Variables/Global.h"
#include "Data/World/House.h"
#include "Data/World/Noise.h"
#include "Data/World/Openable.h"
#include "Game/Controllers/NPCs/NPCAnimatorController.h"
#include "Game/Controllers/NPCs/NPCController.h"
#include "Game/Controllers/NPCs/NPCNavigationController.h"
#include "Game/Controllers/NPCs/NPCSensor.h"
#include "Game/Controllers/NPCs/OpenableNPCOpener.h"
#include "Game/Controllers/NPCs/RegisterTypes.h"
#include "Game/Interfaces/World/IHouseController.h"
#include "Game/Map/NPCPath.h"
#include "Game/Map/NPCPathGroup.h"
#include "Game/Map/NPCWaypoint.h"
#include "Game/Map/RegisterTypes.h"
#include "engine/navigation/agent.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"

using namespace nightlatch;

namespace {

// A house without rooms or tenants, just enough for a tenant to have a model to belong to and
// waypoints to walk by. The object is borrowed from the waypoints, so ways must be set before
// anybody asks for it.
struct House12 final : Owner, IHouseController
{
    ModelPtr<nightlatch::House> model;
    nightlatch::NPCPathGroup* ways = nullptr;

    Object& object() const override { return ways->object(); }
    ModelPtr<nightlatch::House> House() const override { return model; }
    ITextBlip* MinimapTextBlip() const override { return nullptr; }
    std::vector<ModelPtr<NPC>> Tenants() const override { return {}; }
    nightlatch::NPCPathGroup* NPCPathGroup() const override { return ways; }
    Vec3 GetBaseNPCSpawnPosition() const override { return {}; }
    Object* PoliceArrivalPosition() const override { return nullptr; }
    void describe(Description&) {}
};

/// Somebody with a real body, who looks north; and the player. Nobody can walk here, so people give up after five
/// seconds wherever they want to go.
struct People : TownWithPeople
{
    People()
    {
        RegisterBehaviourTreeTypes(types);
        RegisterNPCControllers(types);
        // The recipe runs when something spawns "npc", so it has to be in place before
        // people->Spawn below. The sensor, the body's controller and the trigger of 14 m sit on
        // one object.
        spawner.templates["npc"] = [](Object& object) {
            object.tag = "NPCSensor";
            object.layer = LayerHelper::InteractableSensorLayer;
            object.add<NavigationAgent>();
            object.add<NPCNavigationController>();
            object.add<NPCAnimatorController>();
            object.add<Tolvex::BehaviourTreeRunner>();
            object.add<NPCSensor>();
            object.add<NPCController>();
            auto& reach = object.add<SphereCollider>();
            reach.setTrigger(true);
            reach.setRadius(14);
        };
        Object& body = Object::create("Player");
        body.tag = "Player";
        body.layer = LayerHelper::IgnoreRaycast;
        body.add<CapsuleCollider>().setCenter({0, 1, 0});
        player = &body.add<FakePlayer>();
        scope.addAs<IPlayerController>(*player);
        // Far outside the trigger of 14 m, so that each test begins with nobody noticed.
        player->WarpTo({0, 0, 100});

        npc = make<NPC>("Neighbour");
        npc->type.set(NPCType::Pedestrian); // tenants may be away at this hour
        npc->seeDistance.set(8);
        npc->seeAngle.set(60);
        npc->touchDistance.set(1);
        npc->walkSpeed.set(1);
        npc->runSpeed.set(3);
        // Spawned at the origin, and as nobody can walk he stays there unless a test warps him.
        // The z of the player is therefore also his distance straight ahead.
        somebody = dynamic_cast<NPCController*>(&people->Spawn(*npc, {}));
        wait(0.2f);
    }

    // Runs a shipped behaviour on the NPC until the end of the test. The tree is bound to his
    // object, his runner and the scope before it is hooked into the frame, as Update needs them.
    // The hook is owned by the tree, and the tree is a member of the fixture, so it is destroyed
    // before the town in the base class.
    void follow(const char* behaviour)
    {
        const std::string file = std::string("content/behaviours/") + behaviour + ".json";
        tree = std::make_unique<Tolvex::BehaviourTree>(file, std::make_shared<const Value>(readJson(file)));
        tree->Bind({&somebody->object(), &somebody->BehaviourTreeRunner(), &scope});
        the<Frame>().on(Phase::Update, *tree, [this] { tree->Update(); });
    }
    // A sheet 4 m wide and high and 0.2 m thick across the line of sight. The collider is returned
    // and not the object, but callers reach the object through it to change its layer or destroy
    // it.
    BoxCollider& wall(Vec3 position)
    {
        Object& object = Object::create("Wall");
        object.setPosition(position);
        auto& box = object.add<BoxCollider>();
        box.setSize({4, 4, 0.2f});
        return box;
    }

    FakePlayer* player;
    ModelPtr<NPC> npc;
    NPCController* somebody;
    std::unique_ptr<Tolvex::BehaviourTree> tree;
};

TEST_F(People, SeeWhoIsBeforeThemUnlessSomethingIsBetween)
{
    // Signals are recorded from here on, so the counts at the end cover each change of sight in
    // this test.
    const auto seen = hear<NPCStartSeeingPlayer>();
    const auto lost = hear<NPCStopSeeingPlayer>();
    const auto stepTo = [this](Vec3 place) {
        player->WarpTo(place);
        wait(0.2f);
        return npc->isSeeingPlayer.get();
    };
    EXPECT_FALSE(somebody->Senses().IsSensorActive());
    // The angle of 60 is the whole cone, 30 to each side. {2, 0, 5} lies 22 degrees off and is
    // seen, {4, 0, 5} lies 39 degrees off and is not, though at 6.4 m it is within the 8 m. {5, 0,
    // 1} is 79 degrees off.
    EXPECT_TRUE(stepTo({0, 0, 5}));
    EXPECT_TRUE(somebody->Senses().IsSensorActive());
    EXPECT_FALSE(stepTo({5, 0, 1})); // beside him
    EXPECT_FALSE(stepTo({0, 0, 9})); // too far
    EXPECT_TRUE(stepTo({2, 0, 5}));
    EXPECT_FALSE(stepTo({4, 0, 5}));
    BoxCollider& between = wall({0, 1, 3});
    EXPECT_FALSE(stepTo({0, 0, 5}));
    EXPECT_FALSE(npc->isSeeingPlayerThrough.get());

    // The same wall is a glass door
    const auto door = make<Openable>();
    door->canSeeThrough.set(true);
    between.object().layer = LayerHelper::InteractablesLayer;
    between.object().add<FakeThing>().model = door;
    // Behind closed glass he isn't seen in the usual sense; the separate flag tells that he can be
    // made out through it. The two flags are never true together in this test.
    EXPECT_FALSE(stepTo({0, 0, 5.1f}));
    EXPECT_TRUE(npc->isSeeingPlayerThrough.get());
    // The braces copy both properties, so set() reaches the door only because a copy shares the
    // value of its original. Each is reset before the next, to show that one of them alone is
    // enough.
    for (const Property<bool>& hole : {door->isOpened, door->isBroken}) { // and hides nobody then
        hole.set(true);
        EXPECT_TRUE(stepTo({0, 0, 5}));
        EXPECT_FALSE(npc->isSeeingPlayerThrough.get());
        hole.set(false);
        EXPECT_FALSE(stepTo({0, 0, 5.1f}));
    }

    stepTo({0, 0, 100});
    EXPECT_FALSE(somebody->Senses().IsSensorActive());
    EXPECT_FALSE(npc->isSeeingPlayerThrough.get());
    // One sighting at {0, 0, 5}, one at {2, 0, 5}, and one each for the opened and the broken
    // door. Being seen through glass adds none, and each sighting has ended by now.
    EXPECT_EQ(seen->size(), 4u);
    EXPECT_EQ(lost->size(), 4u);
}

TEST_F(People, FindWhoHidesBeforeTheirEyes)
{
    // 1.3 m is in sight but beyond the touch distance of 1, so the touch below comes from hiding
    // and not from being near.
    player->WarpTo({0, 0, 1.3f});
    wait(0.2f);
    EXPECT_TRUE(npc->isSeeingPlayer.get());
    EXPECT_FALSE(npc->isCollidingPlayer.get());
    Global().PlayerState.set(PlayerState::Hiding);
    wait(0.2f);
    EXPECT_TRUE(npc->isCollidingPlayer.get());

    // He leaves his hiding place before he moves, so that the second time he starts to hide
    // unseen. The distance is the same, which leaves being seen as the only difference.
    Global().PlayerState.set(PlayerState::Normal);
    player->WarpTo({0, 0, -1.3f}); // behind his back
    wait(0.2f);
    Global().PlayerState.set(PlayerState::Hiding);
    wait(0.2f);
    EXPECT_FALSE(npc->isCollidingPlayer.get());
}

TEST_F(People, NoticeThingsAndNoises)
{
    const auto seen = hear<NPCStartSeeingItem>();
    const auto lost = hear<NPCStopSeeingItem>();
    const auto heard = hear<NPCHearSuspiciousNoiseSignal>();
    const auto trash = make<Item>();
    Object& object = Object::create("Trash");
    object.setPosition({0, 0.5f, 4});
    object.add<SphereCollider>();
    auto& thing = object.add<FakeThing>();
    thing.model = trash;
    player->WarpTo({0, 0, -5});
    wait(0.2f);
    // The thing is handed to the sensor by hand. It is 4 m ahead, inside the cone and nearer than
    // 8 m, and the player is kept behind his back so that only the item can be seen.
    somebody->Senses().AddToScan(thing);
    wait(0.3f);
    ASSERT_EQ(seen->size(), 1u);
    EXPECT_EQ(seen->at(0).item, trash);
    // Stands between him and the item at 4 m. Sight is tested again and again: the item is lost
    // while the wall is there and reported a second time when it has gone.
    BoxCollider& between = wall({0, 1, 2});
    wait(0.3f);
    EXPECT_EQ(lost->size(), 1u);
    between.object().destroy();
    wait(0.3f);
    EXPECT_EQ(seen->size(), 2u);

    // The noise reaches 5 m and the edge is already too far: at 5 m it isn't heard, at 4 m it is.
    // One that isn't suspicious is ignored even at 4 m.
    const auto crash = make<Noise>();
    const auto noise = [&](float distance, bool isSuspicious) {
        bus.Fire(NoiseOneShotSignal(crash, {distance, 0, 0}, {1, 2, 3}, 5, true, isSuspicious));
    };
    noise(4, false);
    noise(5, true);
    EXPECT_TRUE(heard->empty());
    noise(4, true);
    ASSERT_EQ(heard->size(), 1u);
    // The search goes to the second position of the signal, {1, 2, 3}, and not to where the noise
    // sounded, whose z is 0.
    EXPECT_EQ(heard->at(0).searchPosition.z, 3);
}

TEST_F(People, GiveUpWhereTheyCannotGo)
{
    // After 4.5 s he still tries, after 5.5 s he has given up. Giving up counts as having arrived:
    // the destination falls back to where he stands, so whoever waits for his arrival isn't stuck.
    somebody->Agent().MoveTo({0, 0, 30});
    wait(4.5f);
    EXPECT_FALSE(somebody->Agent().HasReachedDestination());
    wait(1);
    EXPECT_TRUE(somebody->Agent().HasReachedDestination());
    EXPECT_EQ(somebody->Agent().Destination().z, 0);
}

// ----------------------------------------------------------------------------------------------------- their behaviour

struct AtHome : People
{
    // The fields below are initialised before this body runs, so the houses are offered and calls
    // are being recorded by now. The NPC was spawned even earlier, by the base, as a pedestrian;
    // he becomes a tenant here once his house is complete.
    AtHome()
    {
        address.model = make<House>("House");
        RegisterMapTypes(types);
        // The group names its waypoints by the names of its children, so these must agree with the
        // children listed below it.
        Object& garden = createFrom(parseJson(R"({ "name": "Ways",
            "components": { "NPCPathGroup": { "exitWaypoint": "Door", "outWaypoints": ["Corner"] } },
            "children": [{ "name": "Door", "components": { "NPCWaypoint": {} } },
                         { "name": "Corner", "components": { "NPCWaypoint": {} } }] })"),
                                    "ways", nullptr);
        address.ways = garden.find<NPCPathGroup>();
        houses.controllers.add(&address);
        npc->house.SetModel(address.model);
        npc->type.set(NPCType::Tenant);
        npc->housePaths.set("kitchen");
    }
    FakeHouses& houses = offer<FakeHouses>();
    House12 address;
    std::shared_ptr<std::vector<CallPoliceSignal>> calls = hear<CallPoliceSignal>();
};

TEST_F(AtHome, ResidentsCallThePoliceWhenABurglarStays)
{
    follow("tenant");
    player->WarpTo({0, 0, 5});
    wait(5);
    EXPECT_EQ(npc->alertnessLevel.get(), NPCAlertnessLevel::None); // in the street anybody may stand
    // He steps out of sight before the house counts as entered, so that the next sighting begins
    // inside it and the five seconds in the street are not carried over.
    player->WarpTo({0, 0, -5});
    wait(0.2f);
    houses.entered.set(address.model);
    player->WarpTo({0, 0, 5});
    wait(0.5f);
    player->WarpTo({0, 0, -5}); // was there somebody?
    wait(5);
    EXPECT_TRUE(calls->empty());
    player->WarpTo({0, 0, 5});
    // A glimpse of half a second did not suffice, 1.5 s do. The alarm comes first and the call
    // within the next 4 s, which leaves the burglar time to act.
    wait(1.5f);
    EXPECT_EQ(npc->alertnessLevel.get(), NPCAlertnessLevel::High);
    EXPECT_TRUE(calls->empty()); // still on the phone
    wait(4);
    ASSERT_EQ(calls->size(), 1u);
    EXPECT_EQ(calls->at(0).toHouse, address.model);
    EXPECT_EQ(calls->at(0).callingNPC, npc);
    wait(40);
    EXPECT_EQ(calls->size(), 1u); // once is enough for a while
}

TEST_F(AtHome, NobodyLeavesForGoodBeforeThePlayersEyes)
{
    auto& eyes = Object::create("Eyes").add<VirtualCamera>();
    eyes.object().setPosition({0, 1.6f, -6});
    // The camera looks north at him over the bin. From 1.6 m high, the line over the rear top
    // edge, 1.2 m high and 5.25 m away, is down to 1.14 m where he stands. What is above that can
    // still be seen, and that must be enough to keep him.
    Object& bin = Object::create("Bin");
    bin.setPosition({0, 0.6f, -1});
    bin.add<BoxCollider>().setSize({2, 1.2f, 0.5f}); // hides him up to his chest
    follow("tenant");
    npc->shouldLeaveHouse.set(true);
    wait(20);
    EXPECT_TRUE(somebody->object().isActive());
    EXPECT_TRUE(npc->shouldLeaveHouse.get());
    // Only the camera turns away; the wish to leave has stood all the time. It is cleared once he
    // has gone.
    eyes.object().setRotation(Quat::euler({0, 180, 0}));
    wait(15);
    EXPECT_FALSE(somebody->object().isActive());
    EXPECT_FALSE(npc->shouldLeaveHouse.get());
}

TEST_F(AtHome, NoisesAreLookedInto)
{
    follow("tenant");
    player->WarpTo({0, 0, -5});
    wait(1);
    bus.Fire(NPCHearSuspiciousNoiseSignal(make<NPC>(), {}, {3, 0, 3}, {3, 0, 3}));
    wait(0.5f);
    EXPECT_EQ(npc->iconOverride.get(), NPCIconOverride::Default); // somebody else heard it
    // The noise lies at the origin, where he stands himself.
    bus.Fire(NPCHearSuspiciousNoiseSignal(npc, {}, {}, {}));
    wait(0.5f);
    EXPECT_EQ(npc->iconOverride.get(), NPCIconOverride::Default); // his own voice
    bus.Fire(NPCHearSuspiciousNoiseSignal(npc, {}, {3, 0, 3}, {3, 0, 3}));
    wait(2.5f);
    EXPECT_EQ(npc->iconOverride.get(), NPCIconOverride::Loudness);
    // Read after 2.5 s, before the five seconds are over in which he gives up a place he can't
    // reach. After that he calms down, which the last expectation waits for.
    EXPECT_EQ(somebody->Agent().Destination().x, 3);
    wait(15);
    EXPECT_EQ(npc->alertnessLevel.get(), NPCAlertnessLevel::None);
}

TEST_F(People, ThePoliceCatchWhomTheyTouch)
{
    const auto caught = hear<CaughtByPoliceSignal>();
    follow("policeman");
    player->WarpTo({0, 0, 5});
    wait(1);
    // He runs for the player but can't move, so the distance stays 5 m and nobody is caught. At
    // 0.8 m the player is within the touch distance of 1. He stays there for a second and is still
    // caught just once.
    EXPECT_EQ(somebody->Agent().Destination().z, 5);
    EXPECT_TRUE(npc->isRunning.get());
    EXPECT_TRUE(caught->empty());
    player->WarpTo({0, 0, 0.8f});
    wait(1);
    EXPECT_EQ(caught->size(), 1u);
}

// A door that is only a flag, without leaves or sound, so that a test can shut it behind the
// opener's back by writing isOpen.
struct Door final : Component, IOpenableController
{
    Object& object() const override { return Component::object(); }
    const ReadOnlyProperty<ModelPtr<Openable>>& PropertyModel() const override { return model; }
    void Rebind(Openable&, bool) override {}
    bool IsOpen() const override { return isOpen; }
    void OpenDoors(bool) override { isOpen = true; }
    void CloseDoors(bool) override { isOpen = false; }
    void describe(Description& d) { Component::describe(d); }

    Property<ModelPtr<Openable>> model;
    bool isOpen = false;
};

TEST_F(People, OpenADoorOnlyToGoThroughAndAgainIfItIsClosedOnThem)
{
    // The opener sits on a trigger below the door and meets a tagged trigger that hangs on the
    // NPC. As the probe is his child, it moves with him when he is warped.
    auto& door = Object::create("Door").add<Door>();
    Object& doorway = Object::create("Doorway", &door.object());
    doorway.add<BoxCollider>().setTrigger(true);
    doorway.add<OpenableNPCOpener>();
    Object& probe = Object::create("Probe", &somebody->object());
    probe.tag = "NPCOpenable";
    probe.add<SphereCollider>().setTrigger(true);
    wait(0.2f);
    EXPECT_TRUE(door.isOpen);
    // Shut without CloseDoors(), while he still stands in the doorway. Nobody enters the trigger
    // anew, so the opener has to notice the state itself.
    door.isOpen = false;
    wait(0.2f);
    EXPECT_TRUE(door.isOpen);
    // At 20 m he has left the doorway. At 0.6 m he stands just past the door's middle, still
    // looking north and away from it, and that must not open it.
    for (const float away : {20.f, 0.6f}) {
        somebody->Warp({0, 0, away});
        wait(0.2f);
        EXPECT_FALSE(door.isOpen);
    }
}

TEST_F(People, WhoIsRunOverStaysDown)
{
    const auto calls = hear<CallPoliceSignal>();
    follow("pedestrian");
    wait(1);
    // The car touches him for 0.3 s only. What follows must outlast the flag: 10 s later he has
    // called once, and his agent is still off.
    npc->isCollidingPlayerCar.set(true);
    wait(0.3f);
    npc->isCollidingPlayerCar.set(false);
    wait(10);
    ASSERT_EQ(calls->size(), 1u);
    EXPECT_EQ(calls->at(0).callingNPC, npc);
    EXPECT_FALSE(somebody->Agent().isEnabled());
}

} // namespace
