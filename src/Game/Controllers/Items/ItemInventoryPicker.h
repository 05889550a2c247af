#pragma once

#include "Architecture/States/ILifetime.h"
#include "engine/core/inject.h"
#include "engine/core/owner.h"

namespace engine {
class Description;
}

namespace nightlatch {

class IInput;
class IInventoryManager;
class IPickupController;
struct WindowItemSelectedSignal;

/// What the player does with his backpack while he walks: he puts the tool away, or takes out what he has chosen in a
/// window.
class ItemInventoryPicker final : public Owner, public ILifetime
{
public:
    Task<> Initialize() override;
    void Dispose() override { _subscriptions.clear(); }

    /// The next item that is chosen is taken out: a tool into the hands, loot onto the floor.
    bool isSelectingItem = false;

    void OnSignal(const WindowItemSelectedSignal& signal);
    void describe(Description& d);

private:
    Inject<IInput> _input;
    Inject<IInventoryManager> _inventoryManager;
    InjectOptional<IPickupController> _pickupController; // where the player walks
    Subscriptions _subscriptions{*this};
};

} // namespace nightlatch
