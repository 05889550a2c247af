/*
 * Drives a real police car controller along a small road graph, against fakes for the police, the
 * cars, the houses and the player. The fixture creates the town inactive, hands the controller its
 * services and only then wakes it. The tests move the player, obstacles or another car about, let
 * simulated time pass, and read the outcome from the counters of the fake police, the global
 * police state, the position of the car or the signals heard.
 */
#include "tests/src/Game/Managers/World/FakeRules.h"
#include "tests/src/Game/TestCar.h"

#include "Configurations/PoliceConfiguration.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/Variables/Global.h"
#include "Game/Controllers/Vehicles/PoliceCarController.h"
#include "Game/Controllers/Vehicles/RegisterTypes.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/Map/PolicePatrolArea.h"
#include "Game/Map/RegisterTypes.h"
#include "engine/navigation/types.h"
#include "engine/scene/scenes.h"

using namespace nightlatch;

namespace {

// Stands in for the police manager: it keeps what the car reports and decides nothing. The tests
// fill the list of policemen themselves, since letting people out here creates none.
struct FakePolice final : Owner, IPoliceManager
{
    PropertyList<ModelPtr<NPC>> policemans;
    Property<Ref<IPoliceCarController>> car;
    Property<ModelPtr<House>> house;
    Property<Vec3> seenAt;
    Property<float> seenWhen;
    // One property answers both whether the player is constantly seen and whether he is caught; no
    // test sets it.
    Property<bool> no;
    PolicePatrolArea* area = nullptr;
    int letOut = 0, retreats = 0, reports = 0;

    const PropertyList<ModelPtr<NPC>>& ActivePolicemans() const override { return policemans; }
    const ReadOnlyProperty<Ref<IPoliceCarController>>& ActiveCar() const override { return car; }
    const ReadOnlyProperty<ModelPtr<House>>& TargetHouse() const override { return house; }
    const ReadOnlyProperty<Vec3>& LastSeenPlayerPosition() const override { return seenAt; }
    const ReadOnlyProperty<float>& LastSeenPlayerTime() const override { return seenWhen; }
    void UpdateLastSeenPlayerPosition() override { ++reports; }
    const ReadOnlyProperty<bool>& ConstantSeeingPlayer() const override { return no; }
    void TriggerConstantSeeingPlayer() override {}
    void ClearConstantSeeingPlayer() override {}
    const ReadOnlyProperty<bool>& IsPlayerCaught() const override { return no; }
    void PlayerUsedOutOfJailCard() override {}
    void PlayerPaidBail() override {}
    void PlayerGoToJail() override {}
    // Holds the number of places passed in the last call, not a sum, while retreats and reports
    // add up over the whole test.
    void PoliceDrivenIn(const std::vector<Vec3>& positions) override { letOut = int(positions.size()); }
    void RetreatPoliceCar() override { ++retreats; }
    void PoliceDrivenOut() override {}
    // The position is ignored: wherever the car asks from, it gets the one area of the test town.
    PolicePatrolArea* GetPatrolArea(Vec3) const override { return area; }
    void describe(Description&) {}
};

// Registering a car does nothing here, so a test has to set the occupied car by hand.
struct FakeCars final : Owner, ICarManager
{
    Property<Ref<ICarController>> occupied;
    PropertyList<Ref<ICarController>> controllers;
    const ReadOnlyProperty<Ref<ICarController>>& OccupiedCar() const override { return occupied; }
    const PropertyList<Ref<ICarController>>& Controllers() const override { return controllers; }
    void RegisterController(ICarController&) override {}
    void UnregisterController(ICarController&) override {}
    ICarController* GetController(const Car&) const override { return nullptr; }
    void describe(Description&) {}
};

/// A straight road to the north, 200 m long, and a police car at its beginning.
struct PoliceCar : TownWithPeople
{
    FakeHouses* houses = &offer<FakeHouses>();
    FakePolice* police = &offer<FakePolice>();
    FakeCars* cars = &offer<FakeCars>();
    FakePlayer* player = &Object::create("Player").add<FakePlayer>();
    PoliceCarController* car = nullptr;

    PoliceCar()
    {
        // The types must be known before the JSON below is read, because it names its components
        // by type.
        registerNavigationTypes(types);
        RegisterMapTypes(types);
        RegisterVehicleControllers(types);
        offer<PoliceConfiguration>();
        startAudio();
        scope.addAs<IPlayerController>(*player);
        player->WarpTo({50, 0, 0});
        // The town starts inactive so that its components don't begin before the area is set and
        // the controller has its services. Positions in the graph run along z, from 0 to 200, and
        // the patrol path goes between z = 0 and z = 100.
        Object& town = createFrom(parseJson(R"({ "name": "Town", "active": false, "children": [
            { "name": "Police Carp Graph", "components": { "RoadGraph": {
                "nodes": [[0, 0, 0], [0, 0, 50], [0, 0, 100], [0, 0, 200]], "edges": [[0, 1], [1, 2], [2, 3]] } } },
            { "name": "Area", "components": { "PolicePatrolArea": { "path": "Area" }, "NPCPath": { "waypoints": ["Area/A", "Area/B"] } },
              "children": [
                { "name": "A", "components": { "NPCWaypoint": {} } },
                { "name": "B", "position": [0, 0, 100], "components": { "NPCWaypoint": {} } }] },
            { "name": "Police car", "components": {
                "RoadDriver": { "graph": "Police Carp Graph", "maxSpeed": 11, "acceleration": 3, "arrivalDistance": 2.5 },
                "CarNavigation": {}, "PoliceCarController": { "policemanSpawnpoints": ["Left", "Right"] } },
              "children": [{ "name": "Left" }, { "name": "Right" }] }] })"),
                                  "town", nullptr);
        car = town.findBelow<PoliceCarController>();
        police->area = town.findBelow<PolicePatrolArea>();
        // Injection has to come before the town is activated, which lets the controller run.
        scope.inject(car);
        town.setActive(true);
        wait(0.1f);
    }
};

TEST_F(PoliceCar, DrivesThereWaitsForAllAndForgetsWhoIsGone)
{
    // The barrier stands at z = 80, short of the goal at z = 100. Even with full acceleration of 3
    // up to a speed of 11, the car needs about 3.7 seconds for the first 20 m and 5.4 for the next
    // 60, so after 11 seconds it has had time to get there and is being held up.
    Object& barrier = Object::create("Barrier");
    barrier.setPosition({0, 1, 80});
    barrier.add<BoxCollider>();
    car->DriveTo(Vec3{0, 0, 100});
    wait(11);
    EXPECT_EQ(police->letOut, 0); // it waits for a while
    EXPECT_LT(car->object().position().z, 78);
    wait(5);
    // Two get out, one for each spawnpoint, although the way to the goal is still blocked.
    EXPECT_EQ(police->letOut, 2);

    // Adds a policeman to the active list and returns that same entry, so the car and the test
    // speak of the same model.
    const auto join = [this] {
        police->policemans.add(make<NPC>());
        return police->policemans[police->policemans.size() - 1];
    };
    const ModelPtr<NPC> first = join(), second = join();
    EXPECT_EQ(car->GetPolicemanAnchor(*first).name, "Left");
    // One of two is ready, so the car has to wait for the second.
    car->MarkReadyToLeave(*first, true);
    EXPECT_EQ(police->retreats, 0);
    police->policemans.clear(); // another call, and others get out

    const ModelPtr<NPC> third = join(), fourth = join();
    // The left place is free again, so places given to people who are gone are not kept.
    EXPECT_EQ(car->GetPolicemanAnchor(*third).name, "Left");
    car->MarkReadyToLeave(*third, true);
    // Had the readiness of the first policeman been kept, two would now be ready for a crew of two
    // and the car would leave too early.
    EXPECT_EQ(police->retreats, 0);
    EXPECT_EQ(car->GetPolicemanAnchor(*fourth).name, "Right");
    car->MarkReadyToLeave(*fourth, true);
    EXPECT_EQ(police->retreats, 1);
}

TEST_F(PoliceCar, OnPatrolStopsForWhomItSeesInBadTimes)
{
    Global().PoliceState.set(PoliceState::Patrol);
    // On easy the patrol passes a player who stands 6 m beside the road; the same place on medium
    // makes it stop, let two out and report him once.
    Global().AIDifficulty.set(AIDifficulty::Easy);
    car->StartPatrol();
    player->WarpTo({6, 0, 50});
    wait(20);
    EXPECT_EQ(police->letOut, 0);
    EXPECT_EQ(Global().PoliceState.get(), PoliceState::Patrol);
    Global().AIDifficulty.set(AIDifficulty::Medium);
    wait(20);
    EXPECT_EQ(police->letOut, 2);
    EXPECT_EQ(police->reports, 1);
    EXPECT_EQ(Global().PoliceState.get(), PoliceState::Driving);
    EXPECT_LT(length(car->object().position() - player->object().position()), 15);

    // He has shown a card: they pass him again and again.
    Global().PoliceState.set(PoliceState::Patrol);
    car->StartPatrol();
    // Looking away comes after the patrol has started, because a new patrol that follows another
    // call ends it, as the last lines of this test show.
    car->LookAway();
    // Near, far and near again: going out of sight and coming back must not make the car notice
    // him anew.
    for (const float far : {3.f, 30.f, 3.f}) {
        player->WarpTo(car->object().position() + Vec3{far, 0, 0});
        wait(0.5f);
        EXPECT_EQ(Global().PoliceState.get(), PoliceState::Patrol);
    }
    car->DriveTo(car->object().position()); // another call, and they find nobody
    // The player still stands where the loop left him, 3 m from the car, and this time he is
    // noticed.
    car->StartPatrol();
    wait(0.5f);
    EXPECT_EQ(Global().PoliceState.get(), PoliceState::Driving);
}

TEST_F(PoliceCar, OnPatrolTurnsRoundWhereThereIsLittleRoom)
{
    // With centres at 3.7 and a thickness of 0.4, the inner faces lie at x = -3.5 and 3.5. That
    // leaves a lane 7 m wide along the whole road.
    for (const float side : {-3.7f, 3.7f}) {
        Object& hedge = Object::create("Hedge");
        hedge.setPosition({side, 1, 100});
        hedge.add<BoxCollider>().setSize({0.4f, 2, 200});
    }
    car->object().setPosition({0, 0, 80});
    Global().PoliceState.set(PoliceState::Patrol);
    car->StartPatrol();
    wait(20);
    // The car began at z = 80, so a value below 60 means that it has turned and come back at least
    // 20 m.
    EXPECT_LT(car->object().position().z, 60);
}

TEST_F(PoliceCar, OnPatrolTurnsRoundBesideParkedCars)
{
    // Both boxes stand on the positive side of x. The first covers x from 1.08 to 2.82 and z from
    // 77.16 to 81.44, the second x from 0.58 to 2.32 and z from 81.96 to 86.24, so the second
    // reaches further into the road.
    for (const Vec3 place : {Vec3{1.95f, 0.8f, 79.3f}, Vec3{1.45f, 0.8f, 84.1f}}) {
        Object& parked = Object::create("Car");
        parked.setPosition(place);
        parked.add<BoxCollider>().setSize({1.74f, 1, 4.28f});
    }
    // From z = 75 the centre of the car is only 2.16 m short of the first parked box.
    car->object().setPosition({0, 0, 75});
    Global().PoliceState.set(PoliceState::Patrol);
    car->StartPatrol();
    wait(24);
    EXPECT_LT(car->object().position().z, 60);
}

TEST_F(PoliceCar, CatchesOnceEachTimeItComesNear)
{
    const auto caught = hear<CaughtByPoliceSignal>();
    auto& other = Object::create("Car").add<TestCar>();
    // Puts the other car at an offset from the police car, lets a moment pass and returns all
    // catches so far, not just new ones.
    const auto at = [&](Vec3 place) {
        other.object().setPosition(car->object().position() + place);
        wait(0.1f);
        return caught->size();
    };
    // The catch is measured to the car the player sits in, so it must be the occupied one.
    cars->occupied.set(&other);
    EXPECT_EQ(at({0, 0, 1.9f}), 0u); // nobody looks for him
    Global().PoliceState.set(PoliceState::Driving);
    // Being near before the search began did not use up the catch.
    EXPECT_EQ(at({1.9f, 0, 0}), 1u);
    EXPECT_EQ(at({0, 0, 1}), 1u);
    // The limit lies between 1.9 and 2.1 m. Staying inside it adds nothing; going out to 2.1 adds
    // nothing either, but lets the next approach count.
    EXPECT_EQ(at({0, 0, 2.1f}), 1u);
    EXPECT_EQ(at({0, 0, -1.9f}), 2u);
}

} // namespace
