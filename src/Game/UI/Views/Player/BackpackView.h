#pragma once

#include "Binder/View.h"
#include "Data/Player/Player.h"
#include "engine/core/inject.h"

namespace nightlatch {

class BackpackItemViewNewPool;
class BackpackItemViewPool;
class IInventoryManager;
class ISavegameManager;
class IStolenMoneyManager;
class ItemsConfiguration;

/// What the player carries, and how much more he can. Its lists are made anew with each change of the weight.
class BackpackViewBase : public View<Player>
{
public:
    virtual void Refresh() = 0;
    int BackpackCapacity() const;
    float BackpackCapacityTaken() const; // from 0 to 1
    int ItemsWeight() const;
    void describe(Description& d);

    Property<std::string> BackpackSpaceTaken; // "38 / 50"

protected:
    void onStarted() override;
    void onEnabled() override;
    void ModelBound(const ModelPtr<Player>& player) override;

    Inject<IInventoryManager> _inventoryManager;

private:
    Inject<ISavegameManager> _savegameManager;
};

/// The window "Backpack": the night's cash, the tools, and the loot, which can be put down.
class BackpackViewNew final : public BackpackViewBase
{
public:
    void Refresh() override;
    void describe(Description& d);

private:
    Inject<ItemsConfiguration> _itemsConfiguration;
    InjectOptional<IStolenMoneyManager> _stolenMoneyManager;
    Ref<BackpackItemViewNewPool> viewPool;
};

/// The earlier backpack: only the loot.
class BackpackView final : public BackpackViewBase
{
public:
    void Refresh() override;
    float BackpackCapacityLeft() const { return BackpackCapacityTaken(); } // as it was called then
    void describe(Description& d);

private:
    Ref<BackpackItemViewPool> viewPool;
};

} // namespace nightlatch
