/*
 * Remembers which spawnpoints have had their item taken. An item interaction that takes something
 * puts the item's source hash in a set, which CanProcessSpawnPoint reads, and then tells the
 * signal bus.
 */
#include "Game/Managers/Items/ItemSpawnpointManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Data/Items/Item.h"
#include "Data/Signals/InteractionSignal.h"
#include "Data/Signals/ItemSignals.h"

namespace nightlatch {

void ItemSpawnpointManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.on<&ItemSpawnpointManager::OnInteractionSignal>();
}

void ItemSpawnpointManager::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const context = signal.Context.as<ItemInteractionContext>();
    const ModelPtr<Item> item = signal.Data.as<Item>();
    // An item with a default hash has no spawnpoint to remember, so it must not enter the set.
    if (signal.Type != InteractionType::Item || !context || !item || item->SpawnpointSourceHash == Vec3i())
        return;
    switch (context->Type) {
    case ItemInteractionType::PickUp:
    case ItemInteractionType::PickUpToInventory:
    case ItemInteractionType::Replace:
        // Inserting a known hash changes nothing, but the signal below is fired all the same.
        _pickedSpawnPoints.insert(item->SpawnpointSourceHash);
        _signalBus->Fire(ItemFromSpawnpointTouchedSignal(item));
        break;
    default:
        break;
    }
}

} // namespace nightlatch
