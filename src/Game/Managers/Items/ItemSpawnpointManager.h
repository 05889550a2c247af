/*
 * Declares the record of used spawnpoints: interaction signals fill it, and a query by hash reads
 * it.
 */
#pragma once

#include "Game/Interfaces/Items/IItemManager.h"
#include "Game/Managers/World/ByPlace.h"
#include "engine/core/inject.h"

#include <set>

namespace engine {
class Description;
}

namespace nightlatch {

class SignalBus;
struct InteractionSignal;

class ItemSpawnpointManager final : public Owner, public IItemSpawnpointManager
{
public:
    // True until an item with this hash has been taken.
    bool CanProcessSpawnPoint(Vec3i hash) const override { return !_pickedSpawnPoints.contains(hash); }
    void OnInteractionSignal(const InteractionSignal& signal);
    void describe(Description& d);

private:
    // Only grows, for as long as the manager lives.
    std::set<Vec3i, ByPlace> _pickedSpawnPoints;
    Inject<SignalBus> _signalBus;
};

} // namespace nightlatch
