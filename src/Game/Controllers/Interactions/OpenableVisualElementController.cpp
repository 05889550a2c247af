/*
 * Spawns and clears a door's extra prefabs as its Openable changes state. Binding a model clears
 * what is there, then observes the flags that the authored switches ask for; after that the model
 * drives it. The spawners act as one group, never singly.
 */
#include "Game/Controllers/Interactions/OpenableVisualElementController.h"

#include "Game/Controllers/Scene/SimplePrefabSpawner.h"

namespace nightlatch {

void OpenableVisualElementController::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(Spawners, spawnAlways, spawnOnBroken, spawnOnDisabled, spawnOnLocked, clearOnBreak, clearOnOpened,
                     clearOnUnlocked));
}

void OpenableVisualElementController::ModelBound(const ModelPtr<Openable>& openable)
{
    ClearAll();
    if (!openable)
        return;
    if (spawnAlways)
        SpawnAll();
    // Adds an observer just for a switch that is on; the action runs just when the state takes the
    // given value. With spawnOnLocked and clearOnUnlocked both set, isLocked turning true spawns
    // and turning false clears.
    const auto when = [this](bool isWanted, const Property<bool>& state, bool value, auto act) {
        if (isWanted)
            state.observe(Disposables, [=, this](bool now) {
                if (now == value)
                    (this->*act)();
            });
    };
    using Self = OpenableVisualElementController;
    when(spawnOnBroken, openable->isBroken, true, &Self::SpawnAll);
    when(spawnOnDisabled, openable->isDisabled, true, &Self::SpawnAll);
    when(spawnOnLocked, openable->isLocked, true, &Self::SpawnAll);
    when(clearOnBreak, openable->isBroken, true, &Self::ClearAll);
    when(clearOnOpened, openable->isOpened, true, &Self::ClearAll);
    when(clearOnUnlocked, openable->isLocked, false, &Self::ClearAll);
}

void OpenableVisualElementController::SpawnAll()
{
    for (const Ref<SimplePrefabSpawner>& spawner : Spawners)
        if (spawner)
            spawner->ScheduleSpawn();
}

void OpenableVisualElementController::ClearAll()
{
    for (const Ref<SimplePrefabSpawner>& spawner : Spawners)
        if (spawner)
            spawner->Clear();
}

} // namespace nightlatch
