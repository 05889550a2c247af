#pragma once

#include "Data/Items/ItemEnums.h"
#include "Database/ModelPtr.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

namespace nightlatch {

class Item;

/// The backpack: tools, which weigh nothing there, and small loot up to its capacity. Each operation answers whether it
/// was done.
class IInventoryManager
{
public:
    virtual ~IInventoryManager() = default;

    /// To read and observe; it changes by the operations below.
    virtual const PropertyList<ModelPtr<Item>>& Items() const = 0;
    virtual const ReadOnlyProperty<int>& ItemsWeight() const = 0;
    virtual int GetBackpackCapacity() const = 0;

    /// Whether one more such thing fits, whatever it is.
    virtual bool CanPickUp(const Item& item) const = 0;
    /// Small loot must fit. Tools join the stack of their kind. Money goes to the loot of the heist, or else to the
    /// player.
    virtual bool Add(Item& item) = 0;
    /// False when that very item, not only one like it, is not there.
    virtual bool Remove(Item& item, int count = 1) = 0;
    /// Puts one of them into the world.
    virtual bool DropFromInventory(Item& item, Vec3 position, Quat rotation, bool sendSignal = true) = 0;

    // The tool in the hands. Its kind is at IItemManager::CurrentlyInUseTool().
    virtual bool SelectTool(ToolType toolType) = 0; // None puts it away
    virtual bool SelectTool(Item& item) = 0;
    virtual bool HideTool() = 0;
};

} // namespace nightlatch
