/*
 * Plays a security camera trap with two overlapping places of view and counts the police calls and
 * noises it fires. The fixture builds the trap from a template, spawns an object with one
 * controller and two detectors, then binds the trap to it. The tests raise enter and exit events
 * by hand and let simulated time pass between them.
 */
#include "tests/src/Game/Managers/World/TownTest.h"

#include "Configurations/NoiseConfiguration.h"
#include "Configurations/TrapsConfiguration.h"
#include "Data/Factories/NoiseFactory.h"
#include "Data/Factories/TrapFactory.h"
#include "Data/Signals/NPCSignals.h"
#include "Data/World/Noise.h"
#include "Game/Controllers/Traps/RegisterTypes.h"
#include "Game/Controllers/Traps/TrapController.h"
#include "Game/Controllers/Traps/TrapPlayerDetector.h"
#include "Game/Managers/World/NoiseManager.h"
#include "Game/Managers/World/TrapManager.h"
#include "engine/stage/stage.h"

using namespace nightlatch;

namespace {

/// A camera that looks at two places, which overlap.
struct Camera : Town
{
    Camera()
    {
        registerEngineTypes(types);
        RegisterTrapControllers(types);
        offer<TrapFactory>();
        offer<TrapsConfiguration>();
        start<TrapManager>();
        offer<NoiseFactory>();
        offer<NoiseConfiguration>();
        start<NoiseManager>();
        const auto kind = make<Trap>("Camera");
        kind->type.set(TrapType::SecurityCamera);
        kind->minimapOnTrap.set(true);
        const auto from = make<TrapTemplate>("Camera");
        from->baseModel.SetModel(kind);
        from->timeout.set(3);
        const auto alarm = make<NoiseTemplate>("Alarm");
        alarm->baseModel.SetModel(make<Noise>());
        from->noise.SetModel(alarm);
        trap = factory.Temporal(*from);

        spawner.templates["camera"] = [](Object& object) {
            object.add<TrapController>();
            object.add<TrapPlayerDetector>();
            object.add<TrapPlayerDetector>();
        };
        Object& object = spawner.SpawnInstant("camera", nullptr);
        wait(0.1f);
        object.find<TrapController>()->Bind(*trap);
        places = object.allBelow<TrapPlayerDetector>();
    }

    TrapFactory factory;
    ModelPtr<Trap> trap;
    std::vector<TrapPlayerDetector*> places;
    // Member initialisers run before the constructor body, so both recorders listen before the
    // trap exists.
    std::shared_ptr<std::vector<CallPoliceSignal>> calls = hear<CallPoliceSignal>();
    std::shared_ptr<std::vector<NoiseOneShotSignal>> alarms = hear<NoiseOneShotSignal>();
};

TEST_F(Camera, CallsThePoliceWhenTheBurglarStaysInView)
{
    places[0]->onEnter.invoke();
    EXPECT_TRUE(trap->IsDiscoveredMinimap.get());
    wait(5);
    // The second place is entered before the first is left, so the burglar stays in view
    // throughout. No call has come after 5 seconds, one has after 6.2.
    places[1]->onEnter.invoke();
    places[0]->onExit.invoke();
    EXPECT_EQ(calls->size(), 0u);
    wait(1.2f);
    EXPECT_EQ(calls->size(), 1u);
    EXPECT_EQ(alarms->size(), 1u);
}

TEST_F(Camera, ForgetsWhoLeavesInTimeAndSeesNothingOnceSwitchedOff)
{
    places[0]->onEnter.invoke();
    wait(5);
    places[0]->onExit.invoke();
    wait(5);
    EXPECT_EQ(calls->size(), 0u);

    // The first 5 seconds in view must not count here.
    places[0]->onEnter.invoke();
    wait(5);
    // Unlocking the disarm openable switches the camera off. Without it, 10 seconds in view would
    // bring a call.
    trap->DisarmOpenable.Model()->isLocked.set(false);
    wait(5);
    EXPECT_EQ(calls->size(), 0u);
}

} // namespace
