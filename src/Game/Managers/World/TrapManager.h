#pragma once

#include "Architecture/States/ILifetime.h"
#include "Game/Interfaces/World/ITrapController.h"
#include "Game/Interfaces/World/ITrapManager.h"
#include "Game/Managers/World/ByPlace.h"
#include "Game/Managers/World/ControllerList.h"
#include "engine/core/inject.h"
#include "engine/core/values.h"

namespace nightlatch {

class IPrefabSpawner;
class TrapFactory;

/// Knows the trap of each spawn point for the whole visit, so that it stays as the player left it while its house is
/// not loaded.
class TrapManager final : public Owner, public ControllerList<ITrapManager, ITrapController>, public ILifetime
{
public:
    Task<> Initialize() override { return doneTask(); }
    void Dispose() override {}

    const PropertyList<Ref<ITrapController>>& Controllers() const override { return _controllers; }
    ITrapController* GetController(const Trap& trap) const override;

    ModelPtr<Trap> ProcessTrapSpawn(ITrapSpawnpoint& spawnpoint, bool respawnCached) override;
    void ClearSpawnPoint(ITrapSpawnpoint& spawnpoint) override;

    void describe(Description& d);

private:
    void SpawnObject(const ModelPtr<Trap>& trap, ITrapSpawnpoint& spawnpoint);

    Inject<TrapFactory> _trapFactory;
    Inject<IPrefabSpawner> _prefabSpawner;

    SeenAtPlaces<Trap> _cachedSpawns;
};

} // namespace nightlatch
