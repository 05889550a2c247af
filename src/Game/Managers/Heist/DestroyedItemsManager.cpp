/*
 * Collects items from Destroy signals and turns them into experience when ApplyDestroyed is
 * called. The flag wasInteractedWith, which StolenItemsManager uses too, keeps an item from being
 * counted twice, or as both stolen and destroyed.
 */
#include "Game/Managers/Heist/DestroyedItemsManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Data/Items/Item.h"
#include "Data/Signals/InteractionSignal.h"
#include "Game/Interfaces/Heist/ISummaryManager.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"

namespace nightlatch {

void DestroyedItemsManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::City));
    d.on<&DestroyedItemsManager::OnInteractionSignal>();
    d.computed<&DestroyedItemsManager::Items>();
    d.operation<&DestroyedItemsManager::Add, &DestroyedItemsManager::Remove, &DestroyedItemsManager::Clear,
                &DestroyedItemsManager::ApplyDestroyed>();
}

void DestroyedItemsManager::OnInteractionSignal(const InteractionSignal& signal)
{
    const auto* const context = signal.Context.as<ItemInteractionContext>();
    const ModelPtr<Item> item = signal.Data.as<Item>();
    if (signal.Type == InteractionType::Item && context && context->Type == ItemInteractionType::Destroy && item)
        Add(*item);
}

void DestroyedItemsManager::Add(Item& item)
{
    if (item.wasInteractedWith.get())
        return;
    item.wasInteractedWith.set(true);
    _items.add(&item);
}

void DestroyedItemsManager::Remove(Item& item)
{
    // The flag stays true, unlike in StolenItemsManager::Remove, so a later Add passes the item
    // over.
    _items.remove(&item);
}

void DestroyedItemsManager::ApplyDestroyed()
{
    int experience = 0;
    for (const ModelPtr<Item>& item : _items)
        experience += item->experience.get();
    // Items worth 5 and 10 give one call with 15; an empty list still makes the call, with 0.
    _playerResourcesManager->AddPlayerExperience(experience, AnalyticsEnums::ResourceOriginDefault, "DestroyedItems");
    // Fill is handed this manager, so the list must still be full here.
    _summaryManager->Fill(*this);
    _items.clear();
}

} // namespace nightlatch
