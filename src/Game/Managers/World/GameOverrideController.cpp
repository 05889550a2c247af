/*
 * Applies a template to the openable, item spawn point or trap spawn of a scene object.
 * WholeUpdate finds the parts when the object is created, enabling adds the controller to the
 * shared list, and Rebind hands the template's models to the parts. GameOverrideManager listens to
 * that list, so enabling is what brings a new controller its template.
 */
#include "Game/Managers/World/GameOverrideController.h"

#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/GameOverride.h"
#include "Data/World/Openable.h"
#include "Data/World/Trap.h"
#include "Game/Interfaces/Interactions/IOpenableController.h"
#include "Game/Interfaces/Items/IItemSpawnpoint.h"
#include "Game/Interfaces/World/ITrapController.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

struct ActiveOverrides
{
    PropertyList<Ref<GameOverrideController>> list;
};

} // namespace

const PropertyList<Ref<GameOverrideController>>& GameOverrideController::Instances()
{
    return the<ActiveOverrides>().list;
}

void GameOverrideController::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(BaseOverrideModel, openableController, spawnPoint, trapSpawn, onOverride));
    d.computed<&GameOverrideController::Base, &GameOverrideController::Current,
               &GameOverrideController::IsSpawnPointOverride, &GameOverrideController::IsOpenableOverride>();
    d.operation<&GameOverrideController::WholeUpdate>();
}

void GameOverrideController::WholeUpdate()
{
    const ModelPtr<GameOverride> slot = Base();
    if (!slot)
        return;
    // Only parts that the slot overrides are looked for, and one that is already set stays.
    if (slot->OverrideOpenable && !openableController)
        openableController = object().findBelow<IOpenableController>();
    if (slot->OverrideSpawnPoint && !spawnPoint)
        spawnPoint = object().findBelow<IItemSpawnpoint>();
    if (slot->OverrideTrapSpawn && !trapSpawn)
        trapSpawn = object().findBelow<ITrapSpawnpoint>();
}

void GameOverrideController::onEnabled()
{
    Instances().add(this);
}

void GameOverrideController::onDisabled()
{
    // Disabled controllers get no more refreshes from the manager, which walks this list.
    Instances().remove(this);
}

void GameOverrideController::Rebind(GameOverrideTemplate& model)
{
    // The same template again does nothing, so onOverride isn't invoked anew by repeated
    // refreshes.
    if (OverrideModel == &model)
        return;
    // A template fits only if its base is this controller's slot. A mismatch returns before
    // OverrideModel changes, so Current() keeps its value.
    const ModelPtr<GameOverride> slot = Base();
    if (!slot || !(model.BaseOverride() == slot))
        return logError("Target template: " + model.name.get() + " is not compatible " + (slot ? slot->name.get() : ""),
                        object().name);
    OverrideModel = &model;

    // The parts go in a fixed order: openable, spawn point, trap. A missing part or model ends the
    // method there: earlier parts stay rebound, later ones aren't tried and onOverride isn't
    // invoked.
    if (slot->OverrideOpenable) {
        const ModelPtr<Openable> openable = model.OverrideOpenable.Model();
        if (!openableController)
            return logError("Unable to apply OpenableOverride -> openableController is null", object().name);
        if (!openable)
            return logError("Unable to apply OpenableOverride -> template has null OverrideOpenable model.",
                            object().name);
        openableController->Rebind(*openable, true);
    }
    if (slot->OverrideSpawnPoint) {
        const ModelPtr<ItemSpawnInfo> info = model.OverrideSpawnInfo.Model();
        if (!spawnPoint)
            return logError("Unable to apply OverrideSpawnPoint -> spawnPoint is null", object().name);
        if (!info)
            return logError("Unable to apply OverrideSpawnPoint -> template has null spawnInfo", object().name);
        spawnPoint->Rebind(*info);
    }
    if (slot->OverrideTrapSpawn) {
        const ModelPtr<TrapSpawnInfo> info = model.OverrideTrapSpawn.Model();
        if (!trapSpawn)
            return logError("Unable to apply OverrideTrapSpawn -> trapSpawn is null", object().name);
        if (!info)
            return logError("Unable to apply OverrideTrapSpawn -> template has null trapSpawn", object().name);
        trapSpawn->Rebind(*info);
    }
    onOverride.invoke();
}

} // namespace nightlatch
