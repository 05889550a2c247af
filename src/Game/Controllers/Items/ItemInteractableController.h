#pragma once

#include "Game/Controllers/Interactions/InteractableController.h"
#include "Game/Interfaces/Items/IItemController.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

class IFirstPersonHandsController;
class IInput;
class IInventoryManager;
class IItemManager;
class IToastsManager;

/// What the player can do with an item. He takes it, and whatever is too large for the backpack goes into his hands,
/// until he drops it. With the crowbar he smashes it. Missions ask him to bring something, to swap something for a
/// copy, or that it is either taken or smashed.
class ItemInteractableController final : public InteractableController, public IItemInteractableController
{
public:
    bool ForceBreak() const override { return overrideForceBreak; }
    void SetForceBreak(bool force) override { overrideForceBreak = force; }
    bool ForcePickUp() const override { return overrideForcePick; }
    void SetForcePickUp(bool force) override { overrideForcePick = force; }

    InteractionType GetInteractionType() const override { return InteractionType::Item; }
    ModelPtr<Model> GetDataModel() const override;
    InteractionInfo GetInteractionInfo() override;
    void OnInteract() override;

    void describe(Description& d);

protected:
    void onCreated() override;
    void onEnabled() override;
    void onDisabled() override { _dropButton.clear(); }

private:
    ModelPtr<nightlatch::Item> Item() const;
    bool IsTaken() const; // he holds it, or it flies into the backpack
    bool CanTake(const nightlatch::Item& item) const;
    void DescribeTaking(const nightlatch::Item& item, InteractionInfo& info) const;
    void DescribeSmashing(const nightlatch::Item& item, InteractionInfo& info) const;

    void PutBack(nightlatch::Item& item);
    void ReplaceWithFake(nightlatch::Item& item);
    void Take(nightlatch::Item& item);
    void Break(nightlatch::Item& item);
    void Drop();

    void Send(ItemInteractionType type, const ModelPtr<nightlatch::Item>& related = {});
    void Refuse(const char* text);
    void RefuseForFullBackpack();

    Inject<IInput> _input;
    Inject<IInventoryManager> _inventoryManager;
    Inject<IItemManager> _itemManager;
    InjectOptional<IFirstPersonHandsController> _firstPersonHandsController;
    Inject<IToastsManager> _toastsManager;

    AuthoredEvent onBreak;
    bool overrideForceBreak = false, overrideForcePick = false;
    Ref<IItemController> _itemController;
    Subscriptions _dropButton{*this};
};

} // namespace nightlatch
