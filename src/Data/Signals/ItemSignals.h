#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Data/Shops/ShopEnums.h"
#include "Database/ModelPtr.h"
#include "engine/core/owner.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

/// What becomes of items and the money for them.
namespace nightlatch {

class Item;
class ItemSpawnInfo;

/// An item has been put at its place in a house.
struct ItemSpawnedSignal : ISignal
{
    explicit ItemSpawnedSignal(ModelPtr<Item> item = {}, ModelPtr<ItemSpawnInfo> spawnInfo = {},
                               Ref<Object> spawnpoint = {}, Vec3i spawnpointsHash = {})
        : item(std::move(item)), spawnInfo(std::move(spawnInfo)), spawnpoint(std::move(spawnpoint)),
          spawnpointsHash(spawnpointsHash)
    {
    }
    void describe(Description& d);

    ModelPtr<Item> item;
    ModelPtr<ItemSpawnInfo> spawnInfo;
    Ref<Object> spawnpoint;
    Vec3i spawnpointsHash;
};

/// The player has taken or replaced an item that stood at its place in a house.
struct ItemFromSpawnpointTouchedSignal : ISignal
{
    explicit ItemFromSpawnpointTouchedSignal(ModelPtr<Item> item = {}) : item(std::move(item)) {}
    void describe(Description& d);

    ModelPtr<Item> item;
};

struct ItemPickupSignal : ISignal
{
    explicit ItemPickupSignal(ModelPtr<Item> itemModel = {}) : itemModel(std::move(itemModel)) {}
    void describe(Description& d);

    ModelPtr<Item> itemModel;
};

struct StolenMoneySignal : ISignal
{
    explicit StolenMoneySignal(std::int64_t amount = 0) : Amount(amount) {}
    void describe(Description& d);

    std::int64_t Amount;
};

struct SoldItemSignal : ISignal
{
    explicit SoldItemSignal(ModelPtr<Item> item = {}, ShopType shopType = {}, std::int64_t price = 0)
        : item(std::move(item)), shopType(shopType), Price(price)
    {
    }
    void describe(Description& d);

    ModelPtr<Item> item;
    ShopType shopType;
    std::int64_t Price;
};

/// The pawn shop has no more cash.
struct PawnShopEmptySignal : ISignal
{
    void describe(Description&) {}
};

/// An item was selected in a window such as the trunk, or none is any more.
struct WindowItemSelectedSignal : ISignal
{
    explicit WindowItemSelectedSignal(ModelPtr<Item> item = {}) : item(std::move(item)) {}
    bool IsSelected() const { return item != nullptr; }
    void describe(Description& d);

    ModelPtr<Item> item;
};

} // namespace nightlatch
