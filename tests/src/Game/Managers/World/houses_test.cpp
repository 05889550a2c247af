/*
 * Tests how residents appear, leave, return and vanish, and where the police park. The fixture
 * builds one house from JSON with a door and two outer waypoints, binds it to a villa with a
 * single resident and starts the real HouseManager. Tests then invoke the interior loader's events
 * as if the player walked in or out, or turn the clock and let frames pass. Bodies come from the
 * NPCManager of the base fixture, so its list of controllers shows who is present.
 */
#include "FakeRules.h"

#include "Data/Signals/HouseSignals.h"
#include "Data/World/House.h"
#include "Game/Controllers/Scene/InteriorAsyncLoader.h"
#include "Game/Managers/World/HouseController.h"
#include "Game/Managers/World/HouseManager.h"
#include "Game/Map/ParkingSpot.h"
#include "Game/Map/RegisterTypes.h"
#include "engine/render/camera.h"

using namespace nightlatch;

namespace {

struct Houses : TownWithPeople
{
    FakePlayer* player = &Object::create("Player").add<FakePlayer>();
    HouseManager* houses;
    ModelPtr<House> villa = make<House>("Villa");
    ModelPtr<NPC> resident = make<NPC>("Resident");
    HouseController* house;
    InteriorAsyncLoader* interior;

    Houses()
    {
        RegisterMapTypes(types);
        // The JSON below names its components as strings, so their types must be known before it
        // is read.
        types.add<HouseManager, HouseController, InteriorAsyncLoader>();
        scope.add(player);
        // Added to the scope before HouseManager starts, so that it can be given all three.
        for (const float x : {40.f, 6.f, -6.f}) {
            auto& spot = Object::create("Parking").add<ParkingSpot>();
            spot.object().setPosition({x, 0, 0});
            scope.add(&spot);
        }
        houses = &start<HouseManager>();

        villa->tenants = ListModelReference<NPC>(makeList<ModelReference<NPC>>({ModelReference<NPC>(resident)}));
        resident->walkSpeed.set(1);
        // The door has no position of its own and stands at the origin, with the two ways in 10
        // and 6 units in front of it. The house stays inactive until its model is set and both
        // components are injected.
        Object& object = createFrom(parseJson(R"({ "name": "House", "active": false,
            "components": { "InteriorAsyncLoader": {}, "HouseController": {},
                            "NPCPathGroup": { "exitWaypoint": "Door", "outWaypoints": ["Corner", "Gate"] } },
            "children": [{ "name": "Door", "components": { "NPCWaypoint": {} } },
                         { "name": "Corner", "position": [0, 0, 10], "components": { "NPCWaypoint": {} } },
                         { "name": "Gate", "position": [0, 0, 6], "components": { "NPCWaypoint": {} } }] })"),
                                    "house", nullptr);
        interior = object.find<InteriorAsyncLoader>();
        house = object.find<HouseController>();
        house->house.SetModel(villa);
        scope.inject(interior);
        scope.inject(house);
        object.setActive(true);
        wait(0.1f);
    }
    /// Of the only resident.
    FakeNPC& body() const { return dynamic_cast<FakeNPC&>(*people->GetController(*houses->GetNPCs(*villa).at(0))); }
    void setClock(int hour, int minute)
    {
        const DateTime wanted = DateTime::of(2022, 9, 23, hour, minute);
        // Game time runs faster than real time by SecondsScaler, so the difference is divided by
        // it to get a real offset. From 19:30 to 19:45 is 900 game seconds, which at 60 to one
        // makes 15 real ones. An earlier hour gives a negative difference and turns the clock back
        // on the same day.
        the<Clock>().offset +=
            TimeSpan::seconds((wanted - clock->ScaledNow()).totalSeconds() / RealTimeProvider::SecondsScaler);
    }
};

TEST_F(Houses, ResidentsStayTheSameUntilTheVisitEnds)
{
    readShort(resident->availabilityHours, "00:00-24:00");
    interior->onEnter.invoke();
    EXPECT_EQ(houses->EnteredHouse().get(), villa);
    const ModelPtr<NPC> tenant = houses->GetNPCs(*villa).at(0);
    EXPECT_EQ(tenant->house.Model(), villa);
    EXPECT_EQ(body().behaviour, NPCBehaviour::Tenant);

    interior->onExit.invoke();
    EXPECT_FALSE(houses->EnteredHouse().get());
    interior->onEnter.invoke();
    // Coming back before the cleanup brings no second body.
    EXPECT_EQ(people->Controllers().size(), 1u);

    tenant->alertnessLevel.set(NPCAlertnessLevel::High);
    interior->onCleanup.invoke();
    EXPECT_EQ(people->Controllers().size(), 1u); // an alarmed one stays
    tenant->alertnessLevel.set(NPCAlertnessLevel::None);
    auto& eyes = Object::create("Eyes").add<VirtualCamera>();
    // Five units behind the resident, a little above him and looking his way; the half turn
    // further down puts him out of sight.
    eyes.object().setPosition(body().object().position() + Vec3{0, 1, -5});
    wait(0.1f);
    interior->onCleanup.invoke();
    EXPECT_EQ(people->Controllers().size(), 1u); // and nobody vanishes before the player's eyes
    eyes.object().setRotation(Quat::euler({0, 180, 0}));
    wait(0.1f);
    interior->onCleanup.invoke();
    EXPECT_TRUE(people->Controllers().isEmpty());
    interior->onEnter.invoke();
    // The body is a new one, but it is bound to the same person as before.
    EXPECT_EQ(body().model, tenant);
}

TEST_F(Houses, TheNextGardenMayBeginBeforeThisOneEnds)
{
    const auto neighbour = make<House>();
    bus.Fire(HouseAreaEnterSignal(villa));
    bus.Fire(HouseAreaEnterSignal(neighbour));
    // Leaving the villa must not clear the neighbour's house, which has been entered in the
    // meantime.
    bus.Fire(HouseAreaLeaveSignal(villa));
    EXPECT_EQ(houses->EnteredHouse().get(), neighbour);
}

TEST_F(Houses, ResidentsLeaveAndComeBackInTime)
{
    readShort(resident->availabilityHours, "08:00-20:00");
    setClock(19, 30); // 30 seconds before he has to be out
    interior->onEnter.invoke();
    const NPC& tenant = *body().model;
    body().object().setPosition({0, 0, 18}); // 19 seconds to the door
    wait(15.1f);
    // The clock stands while frames pass: 30 seconds remain and he needs 19, so he stays. At 19:45
    // just 15 remain and he has to go.
    EXPECT_FALSE(tenant.shouldLeaveHouse.get());
    setClock(19, 45);
    wait(15);
    EXPECT_TRUE(tenant.shouldLeaveHouse.get());

    // Plays the part of his having gone out, so that the return can be tested.
    body().object().setActive(false);
    setClock(7, 30);
    wait(15);
    EXPECT_FALSE(body().object().isActive()); // it takes him 11 seconds
    // Five seconds are left until 08:00, less than the 11 he needs, so he is due now; what keeps
    // him away is that both ways in are taken.
    setClock(7, 55);
    const auto waiting = make<NPC>(), passerby = make<NPC>();
    waiting->type.set(NPCType::Pedestrian);
    passerby->type.set(NPCType::Pedestrian);
    people->Spawn(*waiting, {0.2f, 0, 10}); // nobody comes where somebody stands
    people->Spawn(*passerby, {0.2f, 0, 6});
    wait(15);
    EXPECT_FALSE(body().object().isActive());
    // Frees the nearer waypoint, at 6 units, while the one at 10 stays occupied.
    people->Clean(*passerby);
    wait(15);
    EXPECT_TRUE(body().object().isActive());
    EXPECT_EQ(body().object().position(), (Vec3{0, 0, 6})) << "from the side where there is room";
    EXPECT_TRUE(tenant.isHouseTransitioning.get());
    EXPECT_FALSE(tenant.shouldLeaveHouse.get());
}

TEST_F(Houses, ResidentsStayAtHomeOverMidnight)
{
    // The two ranges meet at midnight and must count as one stay. At 23:59 the later one has a
    // single real second left, which taken alone would send him out.
    readShort(resident->availabilityHours, "00:00-06:00, 22:00-24:00");
    setClock(23, 59);
    interior->onEnter.invoke();
    wait(15.1f);
    EXPECT_FALSE(body().model->shouldLeaveHouse.get());
}

TEST_F(Houses, ThePoliceParkWhereThereIsRoom)
{
    // From x = 1 the spots are 39, 5 and 7 units away, so the one at 6 wins.
    EXPECT_EQ(houses->GetClosestParkingSpot({1, 0, 0})->object().position(), (Vec3{6, 0, 0}));
    // Without any arrival positions the answer is null.
    EXPECT_FALSE(house->PoliceArrivalPosition());
    for (ParkingSpot* const spot : the<Scenes>().all<ParkingSpot>())
        house->policeArrivalPositions.push_back(spot);
    // Spots are addressed by index, so the test doesn't depend on the order in which the scenes
    // list them. With the first one taken, the second is chosen.
    house->policeArrivalPositions[0]->IsAvailable = false;
    EXPECT_EQ(house->PoliceArrivalPosition(), &house->policeArrivalPositions[1]->object());
}

} // namespace
