#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"

namespace nightlatch {

class IInventoryManager;
class IItemManager;
class IPrefabSpawner;

/// Stands for something that can be seen in an open trunk. A tap takes it into the hands.
class TrunkItemInteractableController final : public InteractableController
{
public:
    void SetModel(const ModelPtr<Item>& item) { model = item; }

    InteractionType GetInteractionType() const override { return InteractionType::Item; }
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;
    void describe(Description& d);

private:
    void Take(Object& object, const ModelPtr<Item>& item);

    Inject<IPrefabSpawner> _prefabSpawner;
    Inject<IItemManager> _itemManager;
    Inject<IInventoryManager> _inventoryManager;
    ModelPtr<Item> model;
};

} // namespace nightlatch
