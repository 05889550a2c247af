#pragma once

#include "Data/Utility/StringName.h"
#include "Database/ModelPtr.h"

namespace engine {
class Object;
}

namespace nightlatch {

class Item;
class ItemSpawnInfo;

/// An item that stands in the scene or is in the player's hands.
class IItemController
{
public:
    virtual ~IItemController() = default;

    virtual Object& object() const = 0;
    virtual ModelPtr<Item> Model() const = 0;
    virtual ModelPtr<ItemSpawnInfo> SpawnInfo() const = 0; // none for what came from nowhere
    virtual StringName SpawnpointId() const = 0;
    virtual StringName InteractableId() const = 0; // the Name of its InteractionSignals
    virtual void Bind(Item& model, const ModelPtr<ItemSpawnInfo>& spawnInfo = {}) = 0;

    // Large things, in the hands. False when they are full, or the thing is not in them.
    virtual bool PickUp() = 0;
    virtual bool Drop() = 0;

    // Small things, into the backpack and out of it: how it looks. What is in there is up to IInventoryManager.
    virtual bool CanPickupTiny() const = 0; // false while it is flying
    virtual void PickUpTiny() = 0;          // destroys the object in the end
    virtual void AnimateDrop() = 0;         // to where it is now

    /// Takes its marker off the minimap.
    virtual void DestroyBlip() = 0;
};

/// What a mission allows to do with an item. It is an IInteractable too.
class IItemInteractableController
{
public:
    virtual ~IItemInteractableController() = default;

    virtual bool ForceBreak() const = 0; // not to be taken
    virtual void SetForceBreak(bool force) = 0;
    virtual bool ForcePickUp() const = 0; // not to be smashed
    virtual void SetForcePickUp(bool force) = 0;
};

} // namespace nightlatch
