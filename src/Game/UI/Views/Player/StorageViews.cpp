/*
 * Fills a pool of cards with what lies in a car's trunk or the player's locker, then adds empty
 * cards for the free places. Both views draw through ShowPlaces: the trunk when it is enabled or a
 * car is bound, the locker when it is enabled. The locker binds the player itself, while the trunk
 * waits for a car from outside.
 */
#include "Game/UI/Views/Player/StorageViews.h"

#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/InteractionSignal.h"
#include "Game/UI/Views/Player/BackpackItemView.h"
#include "XGUI/Windows/XFrameContainer.h"

namespace nightlatch {

namespace {

void ShowPlaces(const Owner& owner, BackpackItemViewNewPool& pool, const PropertyList<ModelReference<Item>>& items,
                int capacity)
{
    pool.Hide();
    for (const ModelReference<Item>& stored : items)
        if (const ModelPtr<Item> item = stored.Model())
            pool.Rent(owner, item, [item](BackpackItemViewNew& card) { card.Bind(item); });
    // Begins where the items end: 4 items and a capacity of 6 add two empty cards, while a full
    // store adds none.
    for (int place = int(items.size()); place < capacity; ++place)
        pool.Rent(owner, nullptr, [](BackpackItemViewNew& card) { card.SetEmpty(); });
}

} // namespace

void TrunkView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(viewPool));
    d.on<&TrunkView::OnInteraction>();
}

void TrunkView::OnInteraction(const InteractionSignal& signal) const
{
    // A context of another kind, or none at all, casts to null and is passed over.
    const auto* const context = dynamic_cast<const CarTrunkInteractionContext*>(signal.Context.get());
    if (context && context->Type == CarTrunkInteractionType::ItemTake && XFrameContainer::Default())
        XFrameContainer::Default()->HideFrame();
}

void TrunkView::Refresh()
{
    if (const ModelPtr<Car> car = Model())
        ShowPlaces(*this, *viewPool, car->trunkItems, car->capacity.get());
}

void PlayerStorageLockerView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(viewPool));
}

void PlayerStorageLockerView::onStarted()
{
    // Bound ahead of the base start, since OnEnableStarted draws nothing without a player.
    Bind(_savegameManager->Player());
    View::onStarted();
}

void PlayerStorageLockerView::OnEnableStarted()
{
    if (const ModelPtr<Player> player = Model())
        ShowPlaces(*this, *viewPool, player->safeItems, player->safeCapacity.get());
}

} // namespace nightlatch
