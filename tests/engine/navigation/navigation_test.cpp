/*
 * Builds small worlds out of boxes, lets time pass in steps of 0.04 seconds and checks where
 * walkers and cars end up. For walkers, a NavigationSurface is put on an object with boxes below
 * it and settle waits until it is built; then an agent gets a destination and arrive runs frames
 * until it is there. Cars need no surface: a RoadDriver follows the nodes and edges of a
 * RoadGraph. Many limits follow from the sizes of the boxes, so changing a box means working out
 * its numbers again.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/core/workers.h"
#include "engine/navigation/agent.h"
#include "engine/navigation/road_driver.h"
#include "engine/navigation/road_graph.h"
#include "engine/navigation/surface.h"
#include "engine/navigation/types.h"
#include "engine/physics/queries.h"
#include "engine/physics/types.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

using namespace engine;

namespace {

struct NavigationTest : testing::Test
{
    Runtime runtime;
    NavigationTest()
    {
        registerPhysicsTypes(the<Types>());
        registerNavigationTypes(the<Types>());
    }

    static void frame() { the<Frame>().advance(0.04f); }
    // Surfaces are built by workers across several frames. Finishing the workers after each frame
    // keeps the result from depending on how fast the machine is. A failed ASSERT leaves this
    // function but not the test that called it.
    static void settle(const NavigationSurface& surface)
    {
        for (int i = 0; i < 1000 && !surface.isReady(); ++i) {
            frame();
            the<Workers>().finish();
        }
        ASSERT_TRUE(surface.isReady());
    }

    // The position is the middle of the box, relative to the parent. A floor at y = -0.1 that is
    // 0.2 high therefore has its top at 0, where the walkers stand.
    static Object& box(Object* parent, std::string name, Vec3 position, Vec3 size)
    {
        Object& object = Object::create(std::move(name), parent);
        object.setLocalPosition(position);
        object.add<BoxCollider>().setSize(size);
        return object;
    }

    static NavigationAgent& walker(Vec3 position)
    {
        Object& object = Object::create("walker");
        object.setPosition(position);
        return object.add<NavigationAgent>();
    }

    /// Lets time pass until a walker or a car has arrived; gives how long that took.
    static float arrive(
        const auto& agent, float most, const std::function<void()>& also = [] {})
    {
        float time = 0;
        // Gives up after most seconds without failing, so a caller has to check the arrival itself
        // or compare the time with something shorter, such as 14 out of 15.
        for (; time < most && !agent.hasReachedDestination(); time += 0.04f) {
            frame();
            also();
        }
        return time;
    }
};

} // namespace

TEST_F(NavigationTest, ACharacterWalksAroundATableToAPointBehindIt)
{
    Object& room = Object::create("room");
    box(&room, "floor", {0, -0.1f, 0}, {12, 0.2f, 12});
    // Covers x from -1 to 3. For a walker at x = 0 the way past the left edge is the shorter one,
    // and the limits for left below follow from that edge.
    box(&room, "table", {1, 0.5f, 0}, {4, 1, 1}); // there is more room on its left side
    NavigationSurface& surface = room.add<NavigationSurface>();
    settle(surface);
    // A miss becomes the origin, which is about 3.6 away from the point, so it fails the check
    // instead of throwing.
    EXPECT_NEAR(distance(nearestWalkable({2, 0, 3}).value_or(Vec3()), {2, 0, 3}), 0, 0.05f);
    EXPECT_FALSE(nearestWalkable({1, 0, 0}, 0.5f)) << "there is no ground inside the table";
    EXPECT_FALSE(nearestWalkable({0, 0, 30}));

    NavigationAgent& agent = walker({0, 0, -3});
    agent.setDestination({0, 0, 3});
    // The path is not there at once. Until it is, the agent must not count as arrived, or arrive
    // would end before its first frame.
    EXPECT_TRUE(agent.isPathPending());
    EXPECT_FALSE(agent.hasReachedDestination());
    float left = 0, height = 0, backwards = 0;
    const float time = arrive(agent, 20, [&] {
        const Object& object = agent.object();
        left = std::min(left, object.position().x);
        height = std::max(height, std::abs(object.position().y));
        // The direction is compared only at a fair speed and after the first stretch from z = -3
        // to -2, which leaves the agent time to turn.
        if (length(agent.velocity()) > 1 && object.position().z > -2)
            backwards = std::max(backwards, angleBetween(object.forward(), agent.velocity()));
    });
    EXPECT_TRUE(agent.hasReachedDestination());
    EXPECT_TRUE(agent.hasReachedEndOfPath());
    EXPECT_LT(distance(agent.object().position(), {0, 0, 3}), 0.3f);
    EXPECT_LT(left, -1.2f);
    EXPECT_GT(left, -2.5f);
    EXPECT_LT(height, 0.05f);
    EXPECT_LT(backwards, 45);
    // The straight line would be 6 long and goes through the table. The way round takes more than
    // 6.5, and 10 leaves room for starting and stopping.
    EXPECT_GT(time, 6.5f / agent.maxSpeed);
    EXPECT_LT(time, 10 / agent.maxSpeed);
}

TEST_F(NavigationTest, AnAgentStopsGoesOnAndIsPutElsewhere)
{
    Object& street = box(nullptr, "street", {0, -0.1f, 0}, {60, 0.2f, 10});
    settle(street.add<NavigationSurface>());
    NavigationAgent& agent = walker({-20, 0, 0});
    const Object& object = agent.object();
    const auto run = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.04f)
            frame();
        return object.position();
    };
    agent.maxSpeed = 3;
    agent.setDestination({20, 0, 0});
    // Two seconds at speed 3 would lead from -20 to -14; getting up to speed costs a little of
    // that.
    EXPECT_NEAR(run(2).x, -14.5f, 1);
    agent.isStopped = true;
    // The first second lets the agent come to rest, and the next one must not move it any further.
    const Vec3 stop = run(1);
    EXPECT_NEAR(distance(run(1), stop), 0, 0.01f);
    // Stopping keeps the destination, so the agent goes on without being given a new one. The same
    // holds for teleport further down.
    agent.isStopped = false;
    EXPECT_GT(run(1).x, stop.x + 1.5f);
    agent.canMove = false;
    EXPECT_EQ(run(1), object.position());
    EXPECT_EQ(agent.velocity(), Vec3());
    agent.canMove = true;

    agent.teleport({10, 0, 3});
    EXPECT_EQ(object.position(), (Vec3{10, 0, 3}));
    EXPECT_FALSE(agent.hasReachedDestination());
    arrive(agent, 8);
    EXPECT_NEAR(distance(object.position(), {20, 0, 0}), 0, 0.3f);

    // Off the ground, it ends as near as it can.
    agent.setDestination({20, 0, 9});
    // The street ends at z = 5, so the agent comes to rest just inside the edge: at the end of its
    // path, but not at its destination.
    run(3);
    EXPECT_FALSE(agent.hasReachedDestination());
    EXPECT_TRUE(agent.hasReachedEndOfPath());
    EXPECT_NEAR(object.position().z, 4.7f, 0.3f);
}

TEST_F(NavigationTest, AgentsMakeWayForEachOther)
{
    Object& street = box(nullptr, "street", {0, -0.1f, 0}, {30, 0.2f, 10});
    settle(street.add<NavigationSurface>());
    NavigationAgent& one = walker({-6, 0, 0});
    NavigationAgent& other = walker({6, 0, 0});
    one.setDestination({6, 0, 0});
    other.setDestination({-6, 0, 0});
    float nearest = 100;
    // Watches the distance in every frame, since the two could pass through each other and still
    // arrive. It is measured between their middles.
    arrive(one, 15, [&] { nearest = std::min(nearest, distance(one.object().position(), other.object().position())); });
    arrive(other, 5);
    EXPECT_TRUE(one.hasReachedDestination() && other.hasReachedDestination());
    EXPECT_GT(nearest, 0.45f);

    one.setDestination(other.object().position()); // where somebody stands, beside him is there
    // Less than 14 out of 15 shows that the agent arrived rather than ran out of time.
    EXPECT_LT(arrive(one, 15), 14);
    EXPECT_GT(distance(one.object().position(), other.object().position()), 0.45f);

    // Two who have stood in one body go apart as soon as one of them wants to go.
    NavigationAgent& inside = walker({-6, 0, 3});
    walker({-6, 0, 3});
    arrive(inside, 0.2f);
    inside.setDestination({0, 0, 3});
    EXPECT_LT(arrive(inside, 15), 10);
}

TEST_F(NavigationTest, TwoWhoMeetInADoorwayGetPastEachOther)
{
    Object& rooms = box(nullptr, "rooms", {0, -0.1f, 0}, {16, 0.2f, 6});
    // Each wall reaches from 0.45 to 3.05 on its side. That leaves a doorway 0.9 wide, and as the
    // floor ends at 3, there is no way round the outside.
    for (const float side : {-1.f, 1.f})
        box(&rooms, "wall", {0, 1.1f, side * 1.75f}, {0.2f, 2, 2.6f});
    settle(rooms.add<NavigationSurface>());
    NavigationAgent& one = walker({-4, 0, 0});
    NavigationAgent& other = walker({4, 0, 0});
    one.setDestination({4, 0, 0});
    other.setDestination({-4, 0, 0});
    arrive(one, 12);
    arrive(other, 3);
    EXPECT_TRUE(one.hasReachedDestination() && other.hasReachedDestination());
}

TEST_F(NavigationTest, GroundComesGoesAndIsCutOut)
{
    Object& street = box(nullptr, "street", {0, -0.1f, 0}, {20, 0.2f, 10});
    NavigationSurface& surface = street.add<NavigationSurface>();
    settle(surface);
    NavigationAgent& agent = walker({0, 0, 0});
    agent.setDestination({0, 0, 9});
    arrive(agent, 6);
    EXPECT_FALSE(agent.hasReachedDestination());

    // A house opens behind the street: the way goes on.
    Object& house = Object::create("house");
    house.setPosition({0, 0, 50});
    box(&house, "floor", {0, -0.1f, 0}, {6, 0.2f, 6});
    NavigationSurface& inside = house.add<NavigationSurface>();
    settle(inside);
    EXPECT_TRUE(nearestWalkable({0, 0, 50}));
    // The floor is 6 deep, so around z = 8 it begins at 5, exactly where the street ends, and the
    // two surfaces join.
    house.setPosition({0, 0, 8});
    // The surface gets a frame to notice the move. Were it still to count as ready, settle would
    // return at once and the checks would see the old ground.
    frame();
    settle(inside);
    EXPECT_FALSE(nearestWalkable({0, 0, 50}));
    EXPECT_TRUE(nearestWalkable({0, 0, 9}));
    agent.setDestination({0, 0, 9});
    arrive(agent, 8);
    EXPECT_TRUE(agent.hasReachedDestination());

    // A car is parked in front of it.
    Object& car = Object::create("car");
    car.setPosition({0, 0.5f, 2});
    // The car has no collider; the cutter alone takes the ground away, and switching it off gives
    // the ground back.
    NavigationCutter& cutter = car.add<NavigationCutter>();
    frame();
    settle(surface);
    EXPECT_FALSE(nearestWalkable({0, 0, 2}, 0.4f));
    EXPECT_TRUE(nearestWalkable({0, 0, 3.5f}, 0.4f));
    cutter.setEnabled(false);
    frame();
    settle(surface);
    EXPECT_TRUE(nearestWalkable({0, 0, 2}, 0.4f));

    house.destroyNow();
    frame();
    settle(surface);
    // The search from 7.5 with a radius of 2 reaches down to 5.5, so it cannot find the street,
    // which ends at 5.
    EXPECT_FALSE(nearestWalkable({0, 0, 7.5f}, 2));
}

TEST_F(NavigationTest, WhatComesLaterBelowASurfaceBecomesGround)
{
    Object& town = Object::create("town");
    box(&town, "street", {0, -0.1f, 0}, {20, 0.2f, 10});
    NavigationSurface& surface = town.add<NavigationSurface>();
    settle(surface);
    EXPECT_FALSE(nearestWalkable({2, 0, 9}, 1));

    // Being created below town is what matters here: the surface there also gathers boxes that are
    // added later, and counts as not ready until it has been built again.
    Object& interior = Object::create("interior", &town);
    box(&interior, "floor", {0, -0.1f, 8}, {6, 0.2f, 6});
    Object& table = box(&interior, "table", {0, 0.5f, 8}, {1, 1, 1});
    EXPECT_FALSE(surface.isReady());
    settle(surface);
    EXPECT_TRUE(nearestWalkable({2, 0, 9}, 0.3f));
    EXPECT_FALSE(nearestWalkable({0, 0, 8}, 0.3f));
    // Moving the table must both close the ground at its new place and open it at the old one.
    table.setPosition({2, 0.5f, 9});
    settle(surface);
    EXPECT_FALSE(nearestWalkable({2, 0, 9}, 0.3f));
    EXPECT_TRUE(nearestWalkable({0, 0, 8}, 0.3f));

    interior.destroyNow();
    settle(surface);
    EXPECT_FALSE(nearestWalkable({-2, 0, 9}, 1));
    EXPECT_TRUE(nearestWalkable({-2, 0, 4}, 1));
}

TEST_F(NavigationTest, CarsDriveOnTheRoadsOfAGraph)
{
    createFrom(parseJson(R"({
        "name": "Police Carp Graph", "position": [100, 0, 0],
        "components": { "RoadGraph": {
            "nodes": [[0, 0, 0], [0, 0, 40], [40, 0, 40], [40, 0, 0], [200, 0, 0]],
            "edges": [[0, 1], [1, 2], [2, 3]] } } })"),
               "roads", nullptr);
    // Nodes are relative to the graph's object: [0, 0, 40] lies at x = 100 in the world. With a
    // name that no graph has, the nearest node is still found, as the next line shows.
    EXPECT_EQ(RoadGraph::nearestNode({95, 3, 35}, "Police Carp Graph"), (Vec3{100, 0, 40}));
    EXPECT_EQ(RoadGraph::nearestNode({95, 3, 35}, "no such graph"), (Vec3{100, 0, 40}));

    Object& car = createFrom(parseJson(R"({
        "name": "car", "position": [100, 0, 2],
        "components": { "RoadDriver": {
            "graph": "Police Carp Graph", "keepsRight": 0.8, "maxSpeed": 10, "arrivalDistance": 2 } } })"),
                             "car", nullptr);
    RoadDriver& driver = *car.find<RoadDriver>();
    driver.setDestination({140, 0, 1});
    float farthest = 0, lowest = 100;
    // The road leads up, across and down again, about 38 + 40 + 39 = 117. At speed 10 that takes
    // nearly 12 seconds, and the corners account for the rest of the 15.
    const float time = arrive(driver, 30, [&] {
        farthest = std::max(farthest, car.position().z);
        lowest = std::min(lowest, car.position().z);
    });
    EXPECT_TRUE(driver.hasReachedDestination());
    EXPECT_GT(farthest, 38);
    EXPECT_GE(lowest, 0) << "it does not turn back to where it came from";
    EXPECT_NEAR(time, 15, 2) << "it slows down for the corners";
    EXPECT_NEAR(eulerOf(car.rotation()).y, 180, 5);
    // The car comes down the last road towards smaller z, where its right is towards smaller x:
    // 140 - 0.8 = 139.2.
    EXPECT_NEAR(car.position().x, 139.2f, 0.2f) << "it keeps to the right";

    // The road comes no closer than x = 140, which is 10 away and so beyond the arrivalDistance of
    // 2. The path ends there without the destination being reached.
    driver.setDestination({150, 0, 0}); // beside the road
    for (int i = 0; i < 50; ++i)
        frame();
    EXPECT_TRUE(driver.hasReachedEndOfPath());
    EXPECT_FALSE(driver.hasReachedDestination());

    car.setPosition({102, 0, 38.7f});
    car.setRotation({});
    driver.setDestination({107, 0, 43}); // across the road, closer than it can turn
    for (int i = 0; i < 500; ++i)
        frame();
    EXPECT_TRUE(driver.hasReachedEndOfPath()) << "it circles round it";

    car.setPosition({100.8f, 0, 8});
    car.setRotation({});
    driver.setDestination({97, 0, 6});
    for (int i = 0; i < 50; ++i)
        frame();
    EXPECT_TRUE(driver.hasReachedEndOfPath());
    EXPECT_NEAR(eulerOf(car.rotation()).y, 0, 5) << "it turns in front of the house that it has just passed";
}

TEST_F(NavigationTest, CarsGoRoundTheBlockRatherThanTurn)
{
    Object& roads = createFrom(parseJson(R"({ "name": "block", "components": { "RoadGraph": {
        "nodes": [[0, 0, 0], [0, 0, 20], [0, 0, 40], [40, 0, 40], [40, 0, 0], [0, 0, 60]],
        "edges": [[0, 1], [1, 2], [2, 3], [3, 4], [4, 0], [2, 5]] } } })"),
                               "roads", nullptr);
    const auto& graph = *roads.find<RoadGraph>();
    std::vector<Vec3> way;
    // The destination is 21 away, and facing it takes two points. Facing the other way, the car
    // goes round the block instead, 19 + 40 + 40 + 40 = 139, through five points.
    graph.findWay({0, 0, 21}, -Vec3::forward, {0, 0, 0}, way);
    EXPECT_EQ(way.size(), 2u);
    graph.findWay({0, 0, 21}, Vec3::forward, {0, 0, 0}, way);
    EXPECT_EQ(way.size(), 5u);
    graph.findWay({0, 0, 59}, Vec3::forward, {0, 0, 20}, way); // out of a dead end there is only one way
    EXPECT_EQ(way.size(), 3u);
}

TEST_F(NavigationTest, StairsLeadToTheFloorAbove)
{
    Object& house = Object::create("house");
    box(&house, "floor", {1, -0.1f, 0}, {12, 0.2f, 8});
    box(&house, "upper floor", {-2, 2.8f, 0}, {6, 0.2f, 8}); // the stairs come up beside it
    for (int i = 1; i <= 16; ++i) {
        // Sixteen steps rise about 0.18 each. The last one is at x = 1 with its top at 2.9, which
        // is the edge and the height of the upper floor.
        const float top = 2.9f * float(i) / 16;
        box(&house, "step", {5 - 0.25f * float(i), top / 2, 2}, {0.25f, top, 1.2f});
    }
    NavigationSurface& surface = house.add<NavigationSurface>();
    settle(surface);
    NavigationAgent& agent = walker({-3, 0, 0});
    // This differs from the start in height alone, so an agent that ignored the height would count
    // as arrived at once.
    agent.setDestination({-3, 2.9f, 0});
    float highestStep = 0, height = 0, farthest = 0;
    arrive(agent, 25, [&] {
        const Vec3 feet = agent.object().position();
        // The ray starts 0.5 above the feet, so it still finds the step when the feet are slightly
        // inside it.
        const Hit ground = castRay({feet + Vec3::up * 0.5f, {0, -1, 0}});
        farthest = std::max(farthest, std::abs(ground.point.y - feet.y));
        highestStep = std::max(highestStep, std::abs(agent.object().position().y - height));
        height = agent.object().position().y;
    });
    EXPECT_TRUE(agent.hasReachedDestination());
    EXPECT_NEAR(height, 2.9f, 0.06f);
    // Less than the rise of one step, so the agent has to glide up the stairs rather than jump
    // from step to step.
    EXPECT_LT(highestStep, 0.1f);
    EXPECT_LT(farthest, 0.15f) << "its feet stay near the steps";
}
