/*
 * Runs small physics scenes in simulated time and compares where things end up with values worked
 * out from their sizes and speeds. The fixture starts a fresh runtime for each test, and its
 * helpers put boxes into the world and advance frames of 0.02 s, so a test never waits for a real
 * clock. A component that notes its callbacks shows which touches were told to whom and in which
 * order. The scenes go from falling bodies, triggers and ray queries to characters, a driven car
 * and batched rays.
 */
#include "engine/core/frame.h"
#include "engine/core/runtime.h"
#include "engine/physics/character_controller.h"
#include "engine/physics/contact.h"
#include "engine/physics/queries.h"
#include "engine/physics/rigid_body.h"
#include "engine/physics/types.h"
#include "engine/physics/wheel_collider.h"
#include "engine/scene/scenes.h"

#include <gmock/gmock.h>

#include <random>

using namespace engine;
using testing::ElementsAre;

namespace {

/// Notes what touches its object.
struct Feeler : Component
{
    std::vector<std::string> notes;
    int stayed = 0;
    Vec3 normal, point;

    // Empties the notes, so each expectation sees just what was told since the last call.
    std::vector<std::string> take() { return std::exchange(notes, {}); }
    void onTriggerEntered(Collider& other) override { notes.push_back("+" + other.object().name); }
    void onTriggerStayed(Collider&) override { ++stayed; }
    void onTriggerLeft(Collider& other) override { notes.push_back("-" + other.object().name); }
    void onCollisionEntered(const Contact& contact) override
    {
        notes.push_back("!" + contact.object().name);
        // A later touch overwrites these, so they describe the latest one. There has to be at
        // least one contact point.
        normal = contact.normal;
        point = contact.points.front();
    }
    void describe(Description&) {}
};

struct PhysicsTest : testing::Test
{
    Runtime runtime;
    // The runtime is a member and therefore exists already here. Tests that build objects from
    // JSON need the component names registered.
    PhysicsTest() { registerPhysicsTypes(the<Types>()); }

    static void run(float seconds)
    {
        // The sum of floats may end just below the wanted time, which gives one frame more, so
        // tolerances must not depend on the exact number of frames.
        for (float time = 0; time < seconds; time += 0.02f)
            the<Frame>().advance(0.02f);
    }

    // The position is the middle of the box. Without a RigidBody it stays where it is put.
    static Object& box(std::string name, Vec3 position, Vec3 size, int layer = 0)
    {
        Object& object = Object::create(std::move(name));
        object.setPosition(position);
        object.layer = layer;
        object.add<BoxCollider>().setSize(size);
        return object;
    }
    // One metre thick around y -0.5, so its top is at y 0 and heights in the tests count from
    // there.
    static Object& ground() { return box("ground", {0, -0.5f, 0}, {200, 1, 200}); }
};

} // namespace

TEST_F(PhysicsTest, ABoxFallsAndLandsWhereItWasLeftAndTurned)
{
    ground();
    Object& crate = box("crate", {3, 2, -4}, {1, 0.5f, 2});
    crate.setRotation(Quat::euler({0, 30, 0}));
    crate.add<RigidBody>();
    Feeler& feeler = crate.add<Feeler>();
    run(0.5f);
    // Under earth's gravity half a second of falling is about 1.2 m, so the crate should be near
    // 0.8, still in the air.
    EXPECT_GT(crate.position().y, 0.3f);
    EXPECT_LT(crate.position().y, 1.5f);
    run(2);
    // The crate is 0.5 high and lies flat, so its middle comes to rest at 0.25. The place and the
    // turn given by code must survive the landing.
    EXPECT_NEAR(distance(crate.position(), {3, 0.25f, -4}), 0, 0.03f);
    EXPECT_NEAR(eulerOf(crate.rotation()).y, 30, 1);
    // Landing is told once, however long the crate then lies there.
    EXPECT_THAT(feeler.take(), ElementsAre("!ground"));
    EXPECT_NEAR(distance(feeler.normal, Vec3::up), 0, 0.01f);
    EXPECT_NEAR(feeler.point.y, 0, 0.15f);

    // Code may put it elsewhere, and what lies on a thing falls when that goes.
    Object& shelf = box("shelf", {0, 1, 0}, {2, 0.1f, 2});
    // The shelf's top is at 1.05. With half the crate on it, 0.25, the middle rests at 1.3, just
    // below where it is let go.
    crate.setPosition({0, 1.4f, 0});
    run(4);
    EXPECT_NEAR(crate.position().y, 1.3f, 0.03f);
    // The crate has been lying still for a while by now. Moving its support away must set it in
    // motion again.
    shelf.setPosition({10, 1, 0});
    run(2);
    EXPECT_NEAR(crate.position().y, 0.25f, 0.03f);
}

TEST_F(PhysicsTest, FastSmallThingsDoNotFallThroughTheFloor)
{
    box("floor", {}, {10, 0.1f, 10});
    // After 30 m of fall it does about 24 m/s, almost half a metre in 0.02 s, while the floor is
    // 0.1 thick. Checking for overlaps only at the end of a step would miss it. It should rest at
    // 0.05 + 0.01 = 0.06.
    Object& coin = box("coin", {0, 30, 0}, {0.05f, 0.02f, 0.05f});
    coin.add<RigidBody>();
    run(5);
    EXPECT_NEAR(coin.position().y, 0.06f, 0.03f);
}

TEST_F(PhysicsTest, BodiesMoveSmoothlyBetweenSteps)
{
    for (const bool interpolates : {true, false}) {
        Object& ball = createFrom(parseJson(R"({ "name": "ball", "components": { "SphereCollider": {}, "RigidBody": {
            "usesGravity": false, "angularDrag": 0, "interpolates": )" +
                                            std::string(interpolates ? "true" : "false") + " } } }"),
                                  "ball", nullptr);
        ball.find<RigidBody>()->setVelocity({0, 0, 10});
        run(0.1f);
        float shortest = 1, longest = 0;
        // Frames of 5 ms are four times shorter than a physics step, so three of four frames have
        // no step of their own.
        for (int i = 0; i < 40; ++i) {
            const float before = ball.position().z;
            the<Frame>().advance(0.005f);
            shortest = std::min(shortest, ball.position().z - before);
            longest = std::max(longest, ball.position().z - before);
        }
        // At 10 m/s an interpolated ball moves 10 * 0.005 = 0.05 in each frame. Without
        // interpolation it stands still between steps and then jumps 10 * 0.02 = 0.2.
        EXPECT_NEAR(shortest, interpolates ? 0.05f : 0, 2e-3f);
        EXPECT_NEAR(longest, interpolates ? 0.05f : 0.2f, 2e-3f);
        ball.destroyNow();
    }
}

TEST_F(PhysicsTest, AnImpulsePushesAndSpinsToTheRight)
{
    Object& puck = box("puck", {}, {1, 1, 1});
    RigidBody& body = puck.add<RigidBody>();
    body.setUsesGravity(false);
    body.setMass(2);
    // 2 units of impulse on a mass of 2 give 1 m/s. The lever (-0.5, 0, 0) crossed with (0, 0, 2)
    // is (0, 1, 0), a turn around the upward axis that swings the front to the right.
    body.addImpulse({0, 0, 2}, {-0.5f, 0, 0}); // forward, on its left side
    run(0.2f);
    EXPECT_GT(puck.position().z, 0.1f);
    EXPECT_GT((puck.rotation() * Vec3::forward).x, 0.1f);
    // In degrees per second: a solid cube of this mass and size would turn at about 170.
    EXPECT_GT(body.angularVelocity().y, 30);
}

TEST_F(PhysicsTest, TriggersTellBothSidesUntilOneIsGone)
{
    Object& room = box("room", {}, {4, 4, 4});
    room.find<BoxCollider>()->setTrigger(true);
    Feeler& roomFeeler = room.add<Feeler>();
    // It reaches into the room's volume from the start, yet the room must not be told of it.
    box("wall", {2, 0, 0}, {0.2f, 4, 4}); // scenery
    Object& guest = box("guest", {0, 0, 10}, {1, 1, 1});
    Feeler& guestFeeler = guest.add<Feeler>();
    run(0.1f);
    EXPECT_THAT(roomFeeler.take(), ElementsAre());

    guest.setPosition({0, 0, 1});
    run(0.1f);
    EXPECT_THAT(roomFeeler.take(), ElementsAre("+guest"));
    EXPECT_THAT(guestFeeler.take(), ElementsAre("+room"));
    // Staying is told again and again; 0.1 s holds about five steps, of which three are asked for.
    EXPECT_GE(roomFeeler.stayed, 3);

    // A volume made around something that is inside already, and a trigger within another one.
    Object& closet = box("closet", {0, 0, 1}, {1, 1, 1});
    closet.find<BoxCollider>()->setTrigger(true);
    run(0.1f);
    EXPECT_THAT(guestFeeler.take(), ElementsAre("+closet"));
    EXPECT_THAT(roomFeeler.take(), ElementsAre("+closet"));

    // Becoming a trigger is no reason to leave; being switched off is, at once.
    guest.find<BoxCollider>()->setTrigger(true);
    run(0.1f);
    EXPECT_THAT(roomFeeler.take(), ElementsAre());
    // Leaving is told within this call: no frame runs before the next two checks. The guest's own
    // component still hears it, although its object is going inactive.
    guest.setActive(false);
    EXPECT_THAT(roomFeeler.take(), ElementsAre("-guest"));
    // The order in which the two volumes are left is not part of the promise.
    EXPECT_THAT(guestFeeler.take(), testing::UnorderedElementsAre("-room", "-closet"));
    // Again told from within the call, while the name of the leaving object can still be read.
    closet.destroyNow();
    EXPECT_THAT(roomFeeler.take(), ElementsAre("-closet"));
    // It is switched on while inside the room, which counts as entering. The notes of both runs
    // are taken together to check the order too.
    guest.setActive(true);
    run(0.1f);
    guest.setPosition({50, 0, 0});
    run(0.1f);
    EXPECT_THAT(roomFeeler.take(), ElementsAre("+guest", "-guest"));
}

TEST_F(PhysicsTest, ABodyIsOneThingWithSeveralColliders)
{
    Object& car = box("car", {0, 5, 0}, {1, 1, 1});
    Object& wing = Object::create("wing", &car);
    // The wing's sphere is at x 2 and the car's own box ends at 0.5, so only the sphere can meet
    // the gate, which begins at 1.5.
    wing.setLocalPosition({2, 0, 0});
    wing.add<SphereCollider>();
    RigidBody& body = car.add<RigidBody>();
    body.setKinematic(true);
    Object& gate = box("gate", {2, 0, 0}, {1, 1, 1});
    gate.find<BoxCollider>()->setTrigger(true);
    Feeler& gateFeeler = gate.add<Feeler>();
    Feeler& carFeeler = car.add<Feeler>();

    // No frame has run yet. The collider sits on the child, but the body it reports is the
    // parent's.
    EXPECT_EQ(castRay({{2, 9, 0}, {0, -1, 0}}).collider->body(), &body);
    car.setPosition({0, 0, 0});
    run(0.1f);
    // The gate is told the name of the collider that came in, the wing, while the touch also
    // reaches the component on the car, where the body is.
    EXPECT_THAT(gateFeeler.take(), ElementsAre("+wing"));
    EXPECT_THAT(carFeeler.take(), ElementsAre("+gate"));
    EXPECT_EQ(car.position(), Vec3()) << "a kinematic body stays where code puts it";
    body.setKinematic(false);
    run(0.3f);
    // The gate is a trigger and does not hold the car. In 0.3 s it would fall about 0.44 m, and
    // the wing goes along.
    EXPECT_LT(wing.position().y, -0.2f);
}

TEST_F(PhysicsTest, RaysFindTheDoorThroughTheMasks)
{
    Object& door = box("door", {0, 1, 5}, {1, 2, 0.1f}, 7);
    Object& glass = box("glass", {0, 1, 3}, {1, 2, 0.1f}, 8);
    glass.find<BoxCollider>()->setTrigger(true);
    box("self", {0, 1, 0}, {1, 1, 1}, 2);
    // No direction is given, so the ray goes forward along z. It starts inside the box called
    // self, which must not be found.
    const Ray look{{0, 1, 0}};

    const Hit hit = castRay(look);
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit.collider->object().name, "glass");
    EXPECT_EQ(castRay(look, 10, rayLayers, Triggers::Ignore).collider->object().name, "door");
    const Hit far = castRay(look, anyDistance, 1 << 7);
    EXPECT_EQ(&far.collider->object(), &door);
    // The door is 0.1 deep around z 5, so its front is at 4.95.
    EXPECT_NEAR(far.distance, 4.95f, 1e-3f);
    EXPECT_NEAR(distance(far.normal, {0, 0, -1}), 0, 1e-3f);
    EXPECT_FALSE(castRay(look, 4, 1 << 7));
    // The line ends 0.05 before the door's front; the next one goes on to its middle.
    EXPECT_TRUE(isLineFree({0, 1, 0}, {0, 1, 4.9f}, 1 << 7));
    EXPECT_FALSE(isLineFree({0, 1, 0}, {0, 1, 5}, 1 << 7));

    std::vector<Hit> hits;
    castLine({0, 1, 0}, {0, 1, 9}, hits);
    ASSERT_EQ(hits.size(), 2u);
    // The nearest hit comes first: the glass at 3, then the door at 5.
    EXPECT_EQ(hits[1].collider, far.collider);

    // It is found where code has just put it, and a hit outlives what it hit.
    door.setRotation(Quat::euler({0, 90, 0}));
    // Turned by 90 degrees, the door is 0.1 wide instead of 1, so x 0.3 is now beside it. No frame
    // runs between the turn and the query.
    EXPECT_FALSE(castRay({{0.3f, 1, 0}}, anyDistance, 1 << 7));
    // The door's near edge is at x 0.05, z 4.5, which is 0.25 beside the sphere's path. Contact
    // comes 0.43 before the edge, since 0.5² - 0.25² = 0.43², so at about 4.07.
    EXPECT_NEAR(castSphere({{0.3f, 1, 0}}, 0.5f, 20, 1 << 7).distance, 4.04f, 0.1f);
    // The door's top is at 2 and the sphere's middle 1.2 above it: a radius of 1.25 reaches it,
    // 1.15 does not.
    EXPECT_TRUE(touchesSphere({0, 3.2f, 5}, 1.25f, 1 << 7));
    EXPECT_FALSE(touchesSphere({0, 3.2f, 5}, 1.15f, 1 << 7));
    door.destroyNow();
    // The hit was copied long before, but it turns false once its collider is gone, so it can be
    // kept and tested later.
    EXPECT_FALSE(far);
}

TEST_F(PhysicsTest, NothingIsMirrored)
{
    // A pyramid whose top leans to the right and forward, and one solid side.
    Object& rock = Object::create("rock");
    rock.add<MeshCollider>().setTriangles({{0, 0, 0}, {1, 0, 0}, {0, 0, 2}, {1, 1, 2}}, {0, 1, 3, 1, 2, 3, 2, 0, 3});
    rock.setRotation(Quat::euler({0, 90, 0}));
    // The quarter turn takes (x, y, z) to (z, y, -x), so the top at (1, 1, 2) comes to (2, 1, -1).
    // This ray goes down next to it. With a mirrored axis the other ray, at positive z, would hit
    // instead.
    EXPECT_TRUE(castRay({{1.9f, 5, -0.95f}, {0, -1, 0}}));
    EXPECT_FALSE(castRay({{1.9f, 5, 0.95f}, {0, -1, 0}}));
    const Bounds bounds = rock.find<MeshCollider>()->bounds();
    EXPECT_NEAR(distance(bounds.min, {0, 0, -1}), 0, 0.03f);
    EXPECT_NEAR(distance(bounds.max, {2, 1, 0}), 0, 0.03f);
}

TEST_F(PhysicsTest, ACharacterSlidesAlongWallsAndClimbsSteps)
{
    ground();
    box("wall", {0, 1, 3}, {20, 2, 0.2f});
    box("step", {4, 0.1f, 0}, {2, 0.2f, 4});
    box("high step", {-4, 0.3f, 0}, {2, 0.6f, 4});
    Object& walker = Object::create("walker");
    walker.setPosition({0, 0.03f, 0});
    auto& character = walker.add<CharacterController>();
    character.setRadius(0.3f);
    character.setHeight(1.8f);
    character.setCenter({0, 0.9f, 0});
    std::vector<std::string> hits;
    character.hit.connect(character, [&](Collider& other, Vec3 direction) {
        // Leaves out the ground, which is met on the way down, and notes a thing once while it is
        // touched repeatedly.
        if (direction.y == 0 && (hits.empty() || hits.back() != other.object().name))
            hits.push_back(other.object().name);
    });
    const auto walk = [&](Vec3 velocity, float seconds) {
        for (float time = 0; time < seconds; time += 0.02f) {
            the<Frame>().advance(0.02f);
            // Takes a speed in metres per second and has to be called once per frame, after the
            // frame has advanced.
            character.simpleMove(velocity);
        }
    };

    walk({2, 0, 2}, 2);
    // The wall's face is at 2.9 and the radius is 0.3, so the middle stops at 2.6. Sideways the
    // walker may still cover up to 2 * 2 = 4 m.
    EXPECT_NEAR(walker.position().z, 2.6f, 0.05f);
    EXPECT_GT(walker.position().x, 3.5f) << "it slides on to the right";
    EXPECT_NEAR(character.velocity().x, 2, 0.1f);
    EXPECT_NEAR(character.velocity().z, 0, 0.1f);
    EXPECT_THAT(hits, testing::Contains("wall"));

    walker.setPosition({2, 0.03f, 0});
    walk({2, 0, 0}, 1);
    // The step's top is at 0.2. The expected heights leave 0.02 between the character and what it
    // stands on, here and on the ground.
    EXPECT_NEAR(walker.position().y, 0.22f, 0.03f) << "it stands on the step";
    EXPECT_NEAR(walker.position().x, 4, 0.1f);
    EXPECT_TRUE(character.isGrounded());

    walker.setPosition({-2, 0.03f, 0});
    walk({-2, 0, 0}, 1);
    // The higher step begins at x -3 and is 0.6 high, so the walker stays one radius before it.
    EXPECT_NEAR(walker.position().x, -2.7f, 0.05f) << "too high";
    EXPECT_NEAR(walker.position().y, 0.02f, 0.03f);

    walker.setPosition({0, 3, 0});
    EXPECT_EQ(walker.position().y, 3);
    the<Frame>().advance(0.02f);
    // A frame alone does not pull a character down. It falls only while simpleMove is called, even
    // with no speed given, as the next walk shows.
    EXPECT_EQ(walker.position().y, 3);
    walk({}, 2);
    EXPECT_NEAR(walker.position().y, 0.02f, 0.03f);
    character.setEnabled(false);
    walk({1, 0, 0}, 0.2f);
    EXPECT_NEAR(walker.position().x, 0, 0.01f);
}

TEST_F(PhysicsTest, ACharacterWalksUpSlopesThatAreNotTooSteep)
{
    ground();
    Object& walker = Object::create("walker");
    auto& character = walker.add<CharacterController>();
    character.setRadius(0.3f);
    character.setHeight(1.8f);
    character.setCenter({0, 0.9f, 0});
    for (const float angle : {30.f, 60.f}) {
        // The ramp turns around its middle, so its near half lies under the ground and its surface
        // comes up shortly before z 5. In 150 frames of 0.02 s at 2 m/s the walker can get 6 m
        // far, enough to be on it.
        Object& ramp = box("ramp", {0, 0, 5}, {4, 0.2f, 8});
        ramp.setRotation(Quat::euler({-angle, 0, 0}));
        walker.setPosition({0, 0.03f, 0});
        for (int i = 0; i < 150; ++i) {
            the<Frame>().advance(0.02f);
            character.simpleMove({0, 0, 2});
        }
        if (angle < 45)
            EXPECT_GT(walker.position().y, 0.5f);
        else
            EXPECT_LT(walker.position().y, 0.35f);
        // Makes room for the next, steeper ramp in the same place.
        ramp.destroyNow();
    }
}

TEST_F(PhysicsTest, ACharacterWalksUpAndDownStairs)
{
    ground();
    for (int i = 1; i <= 12; ++i)
        box("step", {0, 0.09f * float(i), 1 + 0.28f * float(i)}, {2, 0.18f * float(i), 0.28f});
    box("landing", {0, 1.08f, 6.5f}, {2, 2.16f, 4});
    Object& walker = Object::create("walker");
    auto& character = walker.add<CharacterController>();
    character.setRadius(0.3f);
    character.setHeight(1.8f);
    character.setCenter({0, 0.9f, 0});
    for (const float direction : {1.f, -1.f}) {
        float highestStep = 0;
        for (int i = 0; i < 70; ++i) {
            the<Frame>().advance(0.033f);
            const float before = walker.position().y;
            // Unlike simpleMove this takes a distance, hence the factor of the frame's length, and
            // the downward part has to be given too. 60 frames at 4 m/s cover 7.9 m; the last ten
            // let it settle.
            character.move(Vec3{0, -2, i < 60 ? 4 * direction : 0} * 0.033f);
            highestStep = std::max(highestStep, walker.position().y - before);
        }
        EXPECT_NEAR(walker.position().z, direction > 0 ? 7.9f : 0, 0.3f) << "it never gets stuck";
        EXPECT_NEAR(walker.position().y, direction > 0 ? 2.18f : 0.02f, 0.05f);
        // No frame may lift the walker by more than one step of 0.18, so the view does not jump on
        // the stairs.
        EXPECT_LT(highestStep, 0.19f);
    }
}

TEST_F(PhysicsTest, ACharacterGoesThroughALowDoorButClimbsNoChair)
{
    ground();
    // Its lower side is at 2.0, which leaves a walker of 1.8 less than 0.2 to spare.
    box("frame", {0, 2.1f, 1}, {2, 0.2f, 0.2f});
    box("seat", {0, 0.45f, 3}, {2, 0.1f, 0.5f}); // the round end of the capsule could rest on its edge
    Object& walker = Object::create("walker");
    auto& character = walker.add<CharacterController>();
    character.setRadius(0.3f);
    character.setHeight(1.8f);
    character.setCenter({0, 0.9f, 0});
    for (int i = 0; i < 100; ++i) {
        the<Frame>().advance(0.02f);
        character.simpleMove({0, 0, 2});
    }
    // The seat begins at z 2.75 and the radius is 0.3. Unhindered, the walker would have come to z
    // 4.
    EXPECT_NEAR(walker.position().z, 2.45f, 0.05f);
    EXPECT_LT(walker.position().y, 0.05f);
}

TEST_F(PhysicsTest, ACarDrivesACircleToTheRightAndStops)
{
    ground();
    Object& car = createFrom(parseJson(R"({
        "name": "car", "position": [0, 1, 0],
        "components": {
            "BoxCollider": { "size": [1.6, 0.6, 3.6] },
            "RigidBody": { "mass": 1000, "centerShift": [0, -0.1, 0] }
        },
        "children": [
            { "name": "front left", "position": [-0.7, -0.2, 1.2], "components": { "WheelCollider": { "model": "rim" } } },
            { "name": "front right", "position": [0.7, -0.2, 1.2], "components": { "WheelCollider": {} } },
            { "name": "back left", "position": [-0.7, -0.2, -1.2], "components": { "WheelCollider": {} } },
            { "name": "back right", "position": [0.7, -0.2, -1.2], "components": { "WheelCollider": {} } },
            { "name": "rim" }
        ] })"),
                             "car", nullptr);
    RigidBody& body = *car.find<RigidBody>();
    // The tests rely on the order of the children: 0 and 1 are the front wheels, and the last
    // child is the rim that the front left wheel moves as its model.
    const std::vector<WheelCollider*> wheels = car.allBelow<WheelCollider>();
    const Object& rim = *car.children().back();
    body.setKinematic(true);
    run(0.1f);
    EXPECT_EQ(rim.localPosition(), Vec3()) << "nothing moves the wheels of a parked car";
    body.setKinematic(false);
    run(2);
    EXPECT_TRUE(wheels[0]->isGrounded());
    EXPECT_NEAR(distance(car.position(), {0, car.position().y, 0}), 0, 0.05f);
    const float height = car.position().y;
    EXPECT_GT(height, 0.5f);

    for (WheelCollider* wheel : wheels)
        wheel->motorTorque = 250;
    run(2);
    EXPECT_GT(car.position().z, 3) << "forward";
    EXPECT_NEAR(car.position().x, 0, 0.1f);

    const float yaw = eulerOf(car.rotation()).y;
    wheels[0]->steerAngle = wheels[1]->steerAngle = 20;
    for (WheelCollider* wheel : wheels)
        wheel->motorTorque = 20;
    // The rim's axle in the car's own space. The wheel rolls around this axis, so rolling does not
    // change it and only steering does. The angle is already set, but no frame has passed it on.
    const Vec3 axle = inverse(car.rotation()) * (rim.rotation() * Vec3::right);
    EXPECT_NEAR(distance(axle, Vec3::right), 0, 1e-2f);
    run(0.6f);
    // 20 degrees to the right turn the axle to about (0.94, 0, -0.34).
    EXPECT_LT((inverse(car.rotation()) * (rim.rotation() * Vec3::right)).z, -0.3f) << "the visible wheel steers";
    // Brings the difference into -180 to 180, so that going from 350 to 5 counts as 15 and not as
    // -345.
    const float turned = std::remainder(eulerOf(car.rotation()).y - yaw, 360.f);
    EXPECT_GT(turned, 5) << "positive steering turns right";
    // A whole circle leads back.
    const Vec3 start = car.position();
    float farthest = 0, nearest = 100;
    // Each call advances exactly one frame, 20 s in all.
    for (int i = 0; i < 1000; ++i) {
        run(0.02f);
        farthest = std::max(farthest, distance(start, car.position()));
        // Closeness counts only after the car has been more than 5 m away; otherwise the start
        // itself would pass for a return.
        if (farthest > 5)
            nearest = std::min(nearest, distance(start, car.position()));
    }
    EXPECT_GT(farthest, 5);
    EXPECT_LT(farthest, 40);
    EXPECT_LT(nearest, 3);

    for (WheelCollider* wheel : wheels) {
        wheel->motorTorque = 0;
        wheel->brakeTorque = 300;
    }
    run(5);
    EXPECT_LT(length(body.velocity()), 0.05f);
    EXPECT_NEAR(car.position().y, height, 0.1f);
}

TEST_F(PhysicsTest, BatchedRaysEqualSingleOnes)
{
    // A fixed seed gives the same scene on each run.
    std::mt19937 random(5);
    std::uniform_real_distribution<float> place(-20, 20), size(0.2f, 4);
    // The braces matter: they fix the order in which the three numbers are drawn.
    const auto anywhere = [&] { return Vec3{place(random), place(random), place(random)}; };
    for (int i = 0; i < 500; ++i) {
        Object& object = box("thing", anywhere(), {size(random), size(random), size(random)}, i % 5);
        object.setRotation(Quat::euler(anywhere() * 9));
        // Every third thing becomes a sphere, and every other sphere a trigger, so that the rays
        // meet both kinds of both.
        if (i % 3 == 0) {
            object.remove(*object.find<BoxCollider>());
            object.add<SphereCollider>();
            object.find<SphereCollider>()->setTrigger(i % 2);
        }
    }
    the<Frame>().advance(0.02f);

    std::vector<RayBatch> batches(100); // enough for five threads
    std::vector<std::vector<RayBatch::Query>> queries(100);
    for (std::size_t i = 0; i < batches.size(); ++i) {
        // The first four values of k already cover each pairing of the two masks with the two
        // trigger modes.
        for (int k = 0; k < 48; ++k)
            queries[i].push_back({anywhere(), anywhere(), k % 2 ? rayLayers : 1 << 3, Triggers(k % 3 == 0)});
        batches[i].cast(queries[i]);
        EXPECT_TRUE(batches[i].hits().empty());
    }
    // Results arrive with the frames: none right after the cast, and all 48 of each batch after
    // two frames.
    the<Frame>().advance(0.02f);
    the<Frame>().advance(0.02f);
    int hits = 0;
    for (std::size_t i = 0; i < batches.size(); ++i) {
        ASSERT_EQ(batches[i].hits().size(), 48u);
        for (std::size_t k = 0; k < 48; ++k) {
            const auto& [from, to, mask, triggers] = queries[i][k];
            const Hit& hit = batches[i].hits()[k];
            // A batched query names two points; a single ray needs a direction of length one and a
            // reach.
            const Hit single = castRay({from, normalized(to - from)}, distance(from, to), mask, triggers);
            hits += bool(hit);
            ASSERT_EQ(hit.collider.get(), single.collider.get());
            ASSERT_NEAR(hit.distance, single.distance, 1e-3f);
        }
    }
    // Guards against a scene in which both ways agree merely because nearly all of the 4800 rays
    // miss.
    EXPECT_GT(hits, 800);
}

TEST_F(PhysicsTest, SurfacesPointOutwards)
{
    Object& thing = Object::create("thing");
    thing.setRotation(Quat::euler({20, 130, 40}));
    thing.setPosition({3, -2, 5});
    thing.add<BoxCollider>();
    thing.add<CapsuleCollider>();
    std::vector<Collider::Surface> surfaces;
    for (const Collider* collider : thing.allBelow<Collider>())
        collider->appendSurfaces(surfaces);
    ASSERT_EQ(surfaces.size(), 2u);
    for (const Collider::Surface& surface : surfaces)
        for (std::size_t i = 0; i < surface.triangles.size(); i += 3) {
            const auto corner = [&](std::size_t k) { return surface.vertices[std::size_t(surface.triangles[i + k])]; };
            // Both solids are convex and centred on the object. With the right order of corners
            // the normal points away from that middle, also after the object has been turned and
            // moved.
            const Vec3 normal = cross(corner(1) - corner(0), corner(2) - corner(0));
            EXPECT_GT(dot(normal, corner(0) - thing.position()), 0);
        }
}
