/*
 * Declares the keeper of the smashed items: signals or direct calls fill its list, and it is
 * emptied by being either applied or cleared.
 */
#pragma once

#include "Game/Interfaces/Heist/HeistLoot.h"
#include "engine/core/inject.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IPlayerResourcesManager;
class ISummaryManager;
struct InteractionSignal;

/// What the player has smashed during this visit. It teaches him something too.
class DestroyedItemsManager final : public Owner, public IDestroyedItemsManager
{
public:
    const PropertyList<ModelPtr<Item>>& Items() const override { return _items; }
    void Add(Item& item) override;
    void Remove(Item& item) override;
    // Forgets the items without giving experience. They keep wasInteractedWith, so Add does not
    // take them again.
    void Clear() override { _items.clear(); }
    void ApplyDestroyed() override;

    void OnInteractionSignal(const InteractionSignal& signal);
    void describe(Description& d);

private:
    PropertyList<ModelPtr<Item>> _items;
    Inject<IPlayerResourcesManager> _playerResourcesManager;
    Inject<ISummaryManager> _summaryManager;
};

} // namespace nightlatch
