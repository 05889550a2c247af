#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "Game/Interfaces/World/ICarController.h"

namespace nightlatch {

class IInput;
class IInventoryManager;
class IItemManager;

/// Lets the player get into the car, and out of it with a control of its own.
class CarInteractableController final : public InteractableController, public ICarInteractableController
{
public:
    InteractionType GetInteractionType() const override { return InteractionType::Vehicle; }
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void OnExitInput() override;
    void describe(Description& d);

protected:
    void onCreated() override;
    void onStarted() override;

private:
    std::string CarName() const;

    Inject<IInput> _input;
    Inject<IItemManager> _itemManager;
    Inject<IInventoryManager> _inventoryManager;
    Ref<ICarController> _carController; // the one above it
};

} // namespace nightlatch
