/*
 * An inventory whose list and weight a test can read and set directly; adding ignores the
 * capacity, while dropping and choosing tools are refused.
 */
#pragma once

#include "Data/Items/Item.h"
#include "Game/Interfaces/Items/IInventoryManager.h"
#include "engine/core/describe.h"

namespace nightlatch {

/// A backpack without hands: it takes whatever it is given.
struct TestInventory final : engine::Owner, IInventoryManager
{
    PropertyList<ModelPtr<Item>> items;
    // Add and Remove don't change it; a test that needs a weight sets it.
    Property<int> weight;

    const PropertyList<ModelPtr<Item>>& Items() const override { return items; }
    const ReadOnlyProperty<int>& ItemsWeight() const override { return weight; }
    int GetBackpackCapacity() const override { return 10; }
    bool CanPickUp(const Item&) const override { return true; }
    bool Add(Item& item) override { return items.add(&item), true; }
    bool Remove(Item& item, int count) override
    {
        // Of 3 items less 2, one stays in the list; at exactly 0 the item leaves it. The count
        // must not be more than there is.
        item.count.set(item.count.get() - count);
        if (item.count.get() == 0)
            items.remove(&item);
        return true;
    }
    bool DropFromInventory(Item&, Vec3, Quat, bool) override { return false; }
    bool SelectTool(ToolType) override { return false; }
    bool SelectTool(Item&) override { return false; }
    bool HideTool() override { return false; }
    void describe(engine::Description&) {}
};

} // namespace nightlatch
