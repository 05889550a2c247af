/*
 * Shows the backpack's contents as cards and its weight against the capacity. The start binds the
 * saved player, and binding subscribes to the inventory's weight. Each change of it rewrites the
 * text, calls the Refresh of the derived view and updates the binders. The base does the sums,
 * while the two derived views choose which items they list and the pool that shows them.
 */
#include "Game/UI/Views/Player/BackpackView.h"

#include "Configurations/ItemsConfiguration.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "Game/UI/Views/Player/BackpackItemView.h"

namespace nightlatch {

void BackpackViewBase::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(BackpackSpaceTaken));
    d.computed<&BackpackViewBase::BackpackCapacity>();
    d.computed<&BackpackViewBase::BackpackCapacityTaken>();
    d.computed<&BackpackViewBase::ItemsWeight>();
}

void BackpackViewBase::onStarted()
{
    View::onStarted();
    Bind(_savegameManager->Player());
}

void BackpackViewBase::onEnabled()
{
    if (Model()) // else the start fills it
        Refresh();
}

void BackpackViewBase::ModelBound(const ModelPtr<Player>& player)
{
    if (player)
        _inventoryManager->ItemsWeight().observe(Disposables, [this](int weight) {
            BackpackSpaceTaken.set(std::to_string(weight) + " / " + std::to_string(BackpackCapacity()));
            Refresh();
            RefreshBinders(*this);
        });
}

int BackpackViewBase::BackpackCapacity() const
{
    return Model() ? Model()->BackpackCapacity() : 0;
}

float BackpackViewBase::BackpackCapacityTaken() const
{
    // The cast comes before the division, as whole numbers would give 0 until the backpack is
    // full: 38 of 50 is 0.76. A capacity of 0, as without a model, gives 0.
    return BackpackCapacity() > 0 ? float(ItemsWeight()) / float(BackpackCapacity()) : 0;
}

int BackpackViewBase::ItemsWeight() const
{
    return _inventoryManager->ItemsWeight().get();
}

void BackpackViewNew::describe(Description& d)
{
    BackpackViewBase::describe(d);
    d.authored(NAMED(viewPool));
}

void BackpackViewNew::Refresh()
{
    std::vector<ModelPtr<Item>> fixed, loot, forMissions;
    // The cash comes as an amount, so a Money item is made for it at each refresh. Without a
    // manager, or with nothing stolen, there is no such card.
    if (const int stolen = _stolenMoneyManager ? _stolenMoneyManager->Amount().get() : 0; stolen > 0) {
        fixed.push_back(nightlatch::Model::Create<Item>());
        fixed.back()->count.set(stolen);
        fixed.back()->type.set(ItemType::Money);
    }
    const auto& items = _inventoryManager->Items();
    // The configuration sets both which tools show and their order. Of several items with the same
    // tool only the first is taken.
    for (const ToolType tool : _itemsConfiguration->BackpackVisibleTools) {
        const auto found =
            std::ranges::find_if(items, [tool](const auto& item) { return item->toolType.get() == tool; });
        if (found != items.end())
            fixed.push_back(*found);
    }
    for (const ModelPtr<Item>& item : items) {
        if (item->type.get() != ItemType::PickableTiny)
            continue;
        // Loot for missions gets its own list so that it comes last. An item without spawn point
        // information counts as plain loot.
        const ModelPtr<ItemSpawnInfo> origin = item->SpawnpointInfo.Model();
        (origin && origin->missionActivable ? forMissions : loot).push_back(item);
    }
    viewPool->Hide();
    const auto show = [this](const std::vector<ModelPtr<Item>>& list, bool canDrop) {
        for (const ModelPtr<Item>& item : list)
            viewPool->Rent(*this, item, [item, canDrop](BackpackItemViewNew& card) {
                card.Bind(item);
                // This has to follow Bind, which switches the button on.
                if (!canDrop)
                    card.HideButton();
            });
    };
    show(fixed, false);
    show(loot, true);
    show(forMissions, true);
}

void BackpackView::describe(Description& d)
{
    BackpackViewBase::describe(d);
    d.authored(NAMED(viewPool));
    d.computed<&BackpackView::BackpackCapacityLeft>();
}

void BackpackView::Refresh()
{
    std::vector<ModelPtr<Item>> loot;
    for (const ModelPtr<Item>& item : _inventoryManager->Items())
        if (item->type.get() == ItemType::PickableTiny)
            loot.push_back(item);
    viewPool->Show(*this, loot);
}

} // namespace nightlatch
