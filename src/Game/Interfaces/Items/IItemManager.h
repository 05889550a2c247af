#pragma once

#include "Data/Items/ItemEnums.h"
#include "Data/Utility/StringName.h"
#include "Database/ModelPtr.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"
#include "engine/core/values.h"

#include <functional>
#include <vector>

namespace nightlatch {

class IItemController;
class IItemSpawnpoint;
class Item;
class ItemSpawnInfo;

/// The items that stand in the scene, each with its controller, and the one in the player's hands.
class IItemManager
{
public:
    virtual ~IItemManager() = default;

    // ------------------------------------------------------------------------------------------ in the hands
    /// A tool or something large; none when the hands are empty. It follows the interaction signals.
    virtual const ReadOnlyProperty<Ref<IItemController>>& CurrentlyInUse() const = 0;
    virtual ReadOnlyProperty<ToolType> CurrentlyInUseTool() const = 0;

    // ------------------------------------------------------------------------------------------ in the scene
    virtual const PropertyList<Ref<IItemController>>& Controllers() const = 0;
    virtual void RegisterController(IItemController& controller) = 0;
    virtual void UnregisterController(IItemController& controller) = 0;

    /// None when the item is not in the scene.
    virtual IItemController* GetController(const Item& model) const = 0;
    virtual std::vector<IItemController*> GetControllersBySpawnpointId(const StringName& id) const = 0;
    virtual std::vector<IItemController*> GetControllersBySpawnInfo(const ItemSpawnInfo& info) const = 0;
    /// Calls back at once, or when the item's object has been made.
    virtual void GetOrCreateController(const Owner& owner, Item& model,
                                       std::function<void(IItemController&)> onGet) = 0;

    /// What is left of a smashed item, in its place.
    virtual void MakeTrash(Item& item) = 0;

    // -------------------------------------------------------------------------------------- for spawn points
    /// Which item stands there in this visit, if any: drawn at the first call. Its object comes later, by
    /// BindController(); `respawnCached` makes it again for an item that was drawn before.
    virtual ModelPtr<Item> ProcessItemSpawn(IItemSpawnpoint& spawnpoint, bool respawnCached) = 0;
    /// The next call draws anew.
    virtual void ClearSpawnPoint(IItemSpawnpoint& spawnpoint) = 0;
};

/// Remembers from where the player has taken something, so that nothing appears there again during the visit.
class IItemSpawnpointManager
{
public:
    virtual ~IItemSpawnpointManager() = default;
    virtual bool CanProcessSpawnPoint(Vec3i hash) const = 0;
};

} // namespace nightlatch
