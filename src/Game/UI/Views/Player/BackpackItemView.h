#pragma once

#include "Binder/ViewPool.h"
#include "Data/Items/Item.h"
#include "engine/core/inject.h"

namespace nightlatch {

class IFirstPersonHandsController;
class IInventoryManager;
class IItemController;
class IItemManager;
class IMissionNewManager;
class IPickupController;
class ISavegameManager;
class IToastsManager;
class ITrade;
class ItemDisplayView;
class SignalBus;
class XButton;

/// Something that the player owns, with a button: from the backpack it is put down before him, from trunk or locker it
/// goes into his hands.
class OwnedItemView : public View<Item>
{
public:
    void OnDrop();
    void OnTake();
    void describe(Description& d);

private:
    bool IsForMission() const; // then it stays where it is
    void TakeIntoBackpack(Item& item);
    void Take(IItemController& controller);

    Inject<ISavegameManager> _savegameManager;
    Inject<IInventoryManager> _inventoryManager;
    Inject<IItemManager> _itemManager;
    Inject<SignalBus> _signalBus;
    Inject<IToastsManager> _toastsManager;
    Inject<ITrade> _trade;
    InjectOptional<IMissionNewManager> _missionManager;
    InjectOptional<IPickupController> _pickupController;
    InjectOptional<IFirstPersonHandsController> _firstPersonHandsController;
};

/// Its card in the windows. It may be an empty place too.
class BackpackItemViewNew final : public OwnedItemView
{
public:
    void Bind(const ModelPtr<Item>& item);
    void SetEmpty();
    void HideButton();
    Property<int> ItemWeight() const { return Model() ? Model()->weight : Property<int>(0); }
    void describe(Description& d);

    Property<bool> IsEmpty, ShouldShowCount, ShouldShowWeight;

private:
    Ref<ItemDisplayView> itemDisplayView;
    Ref<XButton> button;
};

class BackpackItemViewNewPool final : public ViewPool<BackpackItemViewNew, Item>
{
};

/// The earlier card: a picture and a name. Its Binders show the icon.
class BackpackItemView final : public OwnedItemView
{
public:
    std::string ItemName() const;
    Property<int> ItemCount() const { return Model() ? Model()->count : Property<int>(0); }
    void describe(Description& d);
};

class BackpackItemViewPool final : public ViewPool<BackpackItemView, Item>
{
};

} // namespace nightlatch
