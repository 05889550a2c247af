/*
 * Gives each spawn point a trap and remembers it by the hash of the place and the id of the spawn
 * info, so that asking again yields the same model. ProcessTrapSpawn returns the model itself,
 * while the object is set up in a callback handed to the prefab spawner. ClearSpawnPoint makes the
 * place forget.
 */
#include "Game/Managers/World/TrapManager.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Data/Factories/TrapFactory.h"
#include "Data/World/Trap.h"
#include "engine/core/log.h"
#include "engine/scene/object.h"

namespace nightlatch {

void TrapManager::describe(Description& d)
{
    for (const GameState state : {GameState::City, GameState::Hideout, GameState::PawnShop})
        d.mark(RegisterInState(this, state));
    d.computed<&TrapManager::Controllers>();
    d.operation<&TrapManager::GetController, &TrapManager::ProcessTrapSpawn, &TrapManager::ClearSpawnPoint>();
}

ITrapController* TrapManager::GetController(const Trap& trap) const
{
    // Compares addresses, so a copy of the trap with equal values does not match.
    return Find([&](const ITrapController& each) { return each.ModelProperty().get() == &trap; });
}

ModelPtr<Trap> TrapManager::ProcessTrapSpawn(ITrapSpawnpoint& spawnpoint, bool respawnCached)
{
    const ModelPtr<TrapSpawnInfo> spawnInfo = spawnpoint.GetSpawnInfo();
    if (!spawnInfo)
        return nullptr;
    // A reference into the cache, so the assignment below is what stores a new trap. If a place
    // changes from info A to B and back to A, the first trap of A is found again.
    ModelPtr<Trap>& cached = _cachedSpawns[spawnpoint.GetHash()][spawnInfo->Id()];
    if (cached) {
        if (respawnCached)
            SpawnObject(cached, spawnpoint);
        return cached;
    }
    const ModelPtr<Trap> trap = _trapFactory->Detached(*spawnInfo->trapTemplate);
    // Needed before the spawn: the callback compares this info with the one the place has by then.
    trap->SpawnpointInfo.SetModel(spawnInfo);
    trap->SpawnpointSourceHash = spawnpoint.GetHash();
    // Stored before spawning, so that a request made meanwhile finds this trap instead of making a
    // second.
    cached = trap;
    SpawnObject(trap, spawnpoint);
    return trap;
}

void TrapManager::ClearSpawnPoint(ITrapSpawnpoint& spawnpoint)
{
    // Forgets the traps of every spawn info at this place, not just the present one; an object
    // already standing is not touched here.
    _cachedSpawns.erase(spawnpoint.GetHash());
}

void TrapManager::SpawnObject(const ModelPtr<Trap>& trap, ITrapSpawnpoint& spawnpoint)
{
    const auto bind = [this, trap, place = Ref(&spawnpoint)](Object& object) {
        auto* const controller = object.find<ITrapController>();
        if (!controller)
            logError("Unable to spawn prefab for model: " + trap->name.get());
        // Meanwhile the place may have become that of another trap.
        if (!controller || !place || place->GetSpawnInfo() != trap->SpawnpointInfo.Model())
            return object.destroy();
        object.setPosition(place->object().position());
        object.setRotation(place->object().rotation());
        // The trap is bound first, so that the spawn point receives a controller that already has
        // its model.
        controller->Bind(*trap);
        place->BindController(controller);
    };
    _prefabSpawner->Spawn(*this, trap->prefab.guid, bind, &spawnpoint.object());
}

} // namespace nightlatch
