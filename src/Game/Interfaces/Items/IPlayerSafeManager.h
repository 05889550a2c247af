#pragma once

#include "Database/ModelReference.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

namespace nightlatch {

class Item;

/// The locker at the hideout, for large loot and for what would be lost otherwise.
class IPlayerSafeManager
{
public:
    virtual ~IPlayerSafeManager() = default;

    /// To read and observe; it changes by the operations below.
    virtual const PropertyList<ModelReference<Item>>& Items() const = 0;
    virtual bool Add(Item& item) = 0; // large loot only
    /// Whatever he owns and cannot carry.
    virtual bool Keep(Item& item) = 0;
    virtual bool Remove(Item& item) = 0; // false when it is not there
    /// Takes it out and puts it into the world.
    virtual bool GetFromSafe(Item& item, Vec3 position, Quat rotation) = 0;
};

} // namespace nightlatch
