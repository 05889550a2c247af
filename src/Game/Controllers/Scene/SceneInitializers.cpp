/*
 * Spawns the player's car when a map or the hideout is set up, and changes the spawner's share of
 * frame time for two game states. Both car initializers go through SpawnCar, which binds the car's
 * data and leaves its body kinematic. The map then detaches the car, may seat the player and hands
 * the body to physics, while the hideout leaves it frozen.
 */
#include "Game/Controllers/Scene/SceneInitializers.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/EnginePrefabSpawner.h"
#include "Data/Player/Car.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Game/Interfaces/Interactions/IInteractable.h"
#include "Game/Interfaces/World/ICarController.h"
#include "engine/core/frame.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/object.h"

#include <stdexcept>

namespace nightlatch {

namespace {

/// It stands still until somebody lets it go.
Task<Ref<ICarController>> SpawnCar(const Owner&, IPrefabSpawner& spawner, ModelPtr<Car> car, Ref<Object> place)
{
    // The model and the place are taken by value, so the coroutine holds its own copies while it
    // waits here.
    const Ref<ICarController> controller = co_await spawner.Spawn<ICarController>(car->prefab.guid, place.get());
    // Callers use the result without a test, because an empty one ends here in an exception.
    if (!controller)
        throw std::runtime_error(car->prefab.guid + " is no car");
    controller->Bind(*car);
    if (auto* const body = controller->object().find<RigidBody>())
        body->setKinematic(true);
    co_return controller;
}

} // namespace

void MapSceneInitializer::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(carSpawnpoint, startInCar));
}

Task<> MapSceneInitializer::Initialize()
{
    const Ref<ICarController> car =
        co_await SpawnCar(*this, *prefabSpawner, savegameManager->Player()->Car(), carSpawnpoint);
    car->object().setParent(nullptr); // it will drive away
    co_await frames(3);               // for the ground to be there
    // The player gets in while the body is still kinematic, so the car can't fall or roll before
    // he is seated.
    if (startInCar)
        for (IInteractable* const part : car->object().allBelow<IInteractable>())
            if (part->GetInteractionType() == InteractionType::Vehicle)
                part->OnInteract();
    if (auto* const body = car->object().find<RigidBody>())
        body->setKinematic(false);
    co_await nextFrame();
}

void HideoutSceneInitializer::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(carSpawnpoint));
}

Task<> HideoutSceneInitializer::Initialize()
{
    co_await SpawnCar(*this, *prefabSpawner, savegameManager->Player()->Car(), carSpawnpoint);
}

void HideoutOptimizationFlags::describe(Description& d)
{
    for (const GameState state : {GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.mark(Order{-1});
}

Task<> HideoutOptimizationFlags::Initialize()
{
    float& share = EnginePrefabSpawner::Instance()->FrameTimePercentageForSpawn;
    // The old value is kept for Dispose, which writes back whatever is stored here and so relies
    // on Initialize having run.
    _defaultValue = std::exchange(share, 2.f);
    return doneTask();
}

void HideoutOptimizationFlags::Dispose()
{
    EnginePrefabSpawner::Instance()->FrameTimePercentageForSpawn = _defaultValue;
}

} // namespace nightlatch
