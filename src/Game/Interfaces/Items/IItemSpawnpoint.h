#pragma once

#include "Data/Utility/StringName.h"
#include "Database/ModelPtr.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class IItemController;
class ItemSpawnInfo;

/// A place in the scene where an item may stand.
class IItemSpawnpoint
{
public:
    virtual ~IItemSpawnpoint() = default;

    virtual Object& object() const = 0;
    virtual const StringName& Id() const = 0; // may be empty
    /// Where it stood when the scene began, in centimetres. Saves and items know it by that; (0, 0, 0) is none.
    virtual Vec3i GetHash() const = 0;
    virtual ModelPtr<ItemSpawnInfo> GetSpawnInfo() const = 0; // or none

    /// The item's object has been made. One from before is destroyed.
    virtual void BindController(IItemController* controller) = 0;
    /// Other things stand here from now on. Those from before come back in this visit as they were left.
    virtual void Rebind(ItemSpawnInfo& spawnInfo) = 0;

    // What the active mission wants done with the item: set in PreProcessObjectiveSpawnpoint().
    bool forceDestroy = false, forcePickUp = false, setMissing = false, needReplace = false;
};

} // namespace nightlatch
