#pragma once

#include "Game/Interfaces/Items/IItemManager.h"
#include "engine/core/inject.h"

#include <set>
#include <tuple>

namespace engine {
class Description;
}

namespace nightlatch {

class SignalBus;
struct InteractionSignal;

/// For what is known by the GetHash() of a spawn point.
struct ByPlace
{
    bool operator()(Vec3i a, Vec3i b) const { return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z); }
};

class ItemSpawnpointManager final : public Owner, public IItemSpawnpointManager
{
public:
    bool CanProcessSpawnPoint(Vec3i hash) const override { return !_pickedSpawnPoints.contains(hash); }
    void OnInteractionSignal(const InteractionSignal& signal);
    void describe(Description& d);

private:
    std::set<Vec3i, ByPlace> _pickedSpawnPoints;
    Inject<SignalBus> _signalBus;
};

} // namespace nightlatch
