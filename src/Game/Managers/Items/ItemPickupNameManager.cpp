/*
 * Shows a short text where the player has just taken something. A pickup signal is turned into one
 * line of text, and a floating text prefab is then spawned at the point that the player's
 * interactor reports. Both are worked out before the spawn is asked for, so the spawn callback
 * only has to place the object and hand over the text.
 */
#include "Game/Managers/Items/ItemPickupNameManager.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/IPrefabSpawner.h"
#include "Configurations/WorldConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Signals/ItemSignals.h"
#include "Game/Interfaces/Player/IPlayerInteractorController.h"
#include "Game/UI/HUD/FloatingText.h"
#include "engine/core/formats.h"
#include "engine/scene/object.h"

namespace nightlatch {

void ItemPickupNameManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.on<&ItemPickupNameManager::OnInteractionSignal>();
}

void ItemPickupNameManager::OnInteractionSignal(const ItemPickupSignal& signal)
{
    // The interactor is injected as optional: without one there is no place for the text, and the
    // pickup passes silently.
    if (!signal.itemModel || !_playerInteractor)
        return;
    const Item& item = *signal.itemModel;
    const std::string text = item.type.get() == ItemType::Money ? "$" + numberText(item.price.get())
                                                                : LocalizedThing("Item.picked_up")
                                                                      .SetParam("name", item.displayName)
                                                                      .SetParam("weight", item.weight.get())
                                                                      .GetLocalizedString();
    const Vec3 place = _playerInteractor->RefreshLatestHit();
    // The text and the place are captured by value, so the callback doesn't depend on this call's
    // locals.
    _prefabSpawner->Spawn(*this, _worldConfiguration->itemPickupTextPrefab.guid, [=](Object& object) {
        object.setPosition(place);
        if (auto* const label = object.find<FloatingText>())
            label->Show(text);
    });
}

} // namespace nightlatch
