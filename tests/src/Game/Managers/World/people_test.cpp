/*
 * Checks how the managers of people, cars and traps keep a model and its controller together while
 * things are spawned, left, removed or brought back. People and cars are driven through their
 * managers and the signal bus. Traps use a fake controller and a fake spawnpoint, which only store
 * what the manager hands them, so that the test can look at it afterwards.
 */
#include "TownTest.h"
#include "tests/src/Game/TestCar.h"

#include "Data/Factories/TrapFactory.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/World/NPC.h"
#include "Data/World/Trap.h"
#include "Game/Interfaces/World/ITrapController.h"
#include "Game/Managers/World/CarManager.h"
#include "Game/Managers/World/NPCManager.h"
#include "Game/Managers/World/TrapManager.h"
#include "TownPeople.h"

using namespace nightlatch;

namespace {

struct People : TownWithPeople
{
};

TEST_F(People, AreAwayOutsideTheirHoursAndGoneWhenCleaned)
{
    const auto resident = make<NPC>();
    readShort(resident->availabilityHours, "08:00-20:00"); // the world begins at six
    INPCController& away = people->Spawn(*resident, {1, 0, 2});
    // Six is before 08:00, so his object is made but switched off. He can still be found by his
    // model, which the next check shows.
    EXPECT_FALSE(away.object().isActive());
    EXPECT_EQ(people->GetController(*resident), &away);

    const auto stroller = make<NPC>();
    stroller->type.set(NPCType::Pedestrian);
    EXPECT_TRUE(people->Spawn(*stroller, {}).object().isActive());
    people->Clean(*resident);
    EXPECT_FALSE(people->GetController(*resident));
    // Only the stroller is left: cleaning one person doesn't touch the others.
    EXPECT_EQ(people->Controllers().size(), 1u);
}

// --------------------------------------------------------------------------------------------------------- cars

TEST_F(People, ACarIsOccupiedUntilItIsLeftOrGone)
{
    auto& cars = start<CarManager>();
    const auto model = make<Car>();
    auto& car = Object::create("Car").add<TestCar>();
    car.Bind(*model);
    cars.RegisterController(car);
    // The signal names the car by its model, not by its controller, so the manager has to find the
    // controller that was bound and registered above.
    const auto use = [&](CarInteractionType type) {
        bus.Fire(InteractionSignal({}, InteractionType::Vehicle, model, CarInteractionContext(type)));
    };
    use(CarInteractionType::Enter);
    EXPECT_EQ(cars.OccupiedCar().get(), &car);
    use(CarInteractionType::Exit);
    EXPECT_FALSE(cars.OccupiedCar().get());
    use(CarInteractionType::Enter);
    // The car goes while it is still occupied, with no Exit before it. The manager must not go on
    // naming a controller that has left.
    cars.UnregisterController(car);
    EXPECT_FALSE(cars.OccupiedCar().get());
}

// -------------------------------------------------------------------------------------------------------- traps

struct FakeTrap : Component, ITrapController
{
    // Both bases have an object(), so the interface's one is passed on to the component's.
    Object& object() const override { return Component::object(); }
    const ReadOnlyProperty<ModelPtr<Trap>>& ModelProperty() const override { return model; }
    void Bind(Trap& trap) override { model.set(&trap); }
    void describe(Description& d) { Component::describe(d); }
    Property<ModelPtr<Trap>> model;
};

// A place for a trap whose spawn info the test can swap at will. The controller is kept as a Ref,
// to see whether the manager binds another one.
struct FakeTrapSpawnpoint : Component, ITrapSpawnpoint
{
    Object& object() const override { return Component::object(); }
    // A fixed value: through the whole test this is one and the same spot, whatever info it holds.
    Vec3i GetHash() const override { return {100, 200, 300}; }
    ModelPtr<TrapSpawnInfo> GetSpawnInfo() const override { return info; }
    void BindController(ITrapController* trap) override { controller = trap; }
    void Rebind(TrapSpawnInfo& spawnInfo) override { info = &spawnInfo; }
    void describe(Description& d) { Component::describe(d); }
    ModelPtr<TrapSpawnInfo> info;
    Ref<ITrapController> controller;
};

TEST_F(People, ATrapStaysWhatItWasWhenItsHouseComesBack)
{
    offer<TrapFactory>();
    auto& traps = start<TrapManager>();
    // Stands in for the prefab: whatever is spawned as "trap" gets a FakeTrap. The name has to
    // match the prefab reference set below.
    spawner.templates["trap"] = [](Object& object) { object.add<FakeTrap>(); };
    const auto kind = make<TrapTemplate>();
    kind->baseModel.SetModel(make<Trap>());
    kind->baseModel->prefab = AssetReference("trap");
    auto& place = Object::create("Place").add<FakeTrapSpawnpoint>();

    // A place without spawn info gives no trap, and that is no error.
    EXPECT_FALSE(traps.ProcessTrapSpawn(place, false));
    place.info = make<TrapSpawnInfo>();
    place.info->trapTemplate.SetModel(kind);
    const ModelPtr<Trap> trap = traps.ProcessTrapSpawn(place, false);
    ASSERT_TRUE(trap);
    // The model is returned at once, but the controller is only looked for after a short wait.
    wait(0.1f);
    ASSERT_TRUE(place.controller);
    EXPECT_EQ(place.controller->ModelProperty().get(), trap);

    EXPECT_EQ(traps.ProcessTrapSpawn(place, true), trap);
    const ModelPtr<TrapSpawnInfo> info = place.info;
    place.info = make<TrapSpawnInfo>(); // a mission wants something else there
    const Ref<ITrapController> before = place.controller;
    wait(0.2f);
    EXPECT_EQ(place.controller, before);
    // Swapping the info alone changes nothing: the old controller stays bound and no second trap
    // is spawned beside it.
    EXPECT_EQ(the<Scenes>().all<FakeTrap>().size(), 1u);
    place.info->trapTemplate.SetModel(kind);
    // The template is the same as before but the info is new, so the trap belongs to the info and
    // not to the template or the place. With the old info back, the old trap is found again.
    EXPECT_NE(traps.ProcessTrapSpawn(place, false), trap);
    place.info = info;
    EXPECT_EQ(traps.ProcessTrapSpawn(place, false), trap);
}

} // namespace
