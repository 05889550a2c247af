#pragma once

#include "Game/Interfaces/Items/IItemPickupNameManager.h"
#include "Utils/Engine.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IPlayerInteractorController;
class IPrefabSpawner;
class WorldConfiguration;
struct ItemPickupSignal;

/// Tells the player what he has just taken, over the place where it was.
class ItemPickupNameManager final : public Owner, public IItemPickupNameManager
{
public:
    void OnInteractionSignal(const ItemPickupSignal& signal);
    void describe(Description& d);

private:
    InjectOptional<IPlayerInteractorController> _playerInteractor;
    Inject<IPrefabSpawner> _prefabSpawner;
    Inject<WorldConfiguration> _worldConfiguration;
};

} // namespace nightlatch
