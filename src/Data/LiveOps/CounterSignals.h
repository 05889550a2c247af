#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Data/LiveOps/LiveOpsEnums.h"
#include "Data/Shops/ShopEnums.h"
#include "Data/Signals/ContextPtr.h"
#include "Database/ModelPtr.h"
#include "engine/core/owner.h"

namespace nightlatch {

class AbstractCounter;
class Item;

/// More about what is counted, for counters that ask for something special.
class ICounterContext : public Owner
{
};

/// Something happened that counters may count. Whoever fires it does not know them: see AbstractCounterManager.
struct CounterSignal : ISignal
{
    CounterSignal() = default;
    explicit CounterSignal(int type, std::int64_t count = 1, ContextPtr<ICounterContext> context = {})
        : IntType(type), Count(count), Context(std::move(context))
    {
    }
    explicit CounterSignal(CounterType type, std::int64_t count = 1, ContextPtr<ICounterContext> context = {})
        : CounterSignal(int(type), count, std::move(context))
    {
    }
    void describe(Description& d);

    int IntType = -1; // mostly a CounterType; no counter counts -1
    std::int64_t Count = 1;
    ContextPtr<ICounterContext> Context;
};

/// Fired while the signal that completed the counter is still being delivered.
struct CounterCompleteSignal : ISignal
{
    explicit CounterCompleteSignal(ModelPtr<nightlatch::Model> model = {}) : Model(std::move(model)) {}
    void describe(Description& d);

    ModelPtr<nightlatch::Model> Model;
};

/// For daily missions and events:
///
///     Fire(CounterSignal(CounterType::UsableUse, 1, GenericContext(int(ToolType::Lockpick))));
class GenericContext : public ICounterContext
{
public:
    explicit GenericContext(int param = -1, int param2 = -1, ModelPtr<nightlatch::Item> item = {})
        : Item(std::move(item)), Param(param), Param2(param2)
    {
    }
    void describe(Description& d);

    ModelPtr<nightlatch::Item> Item; // that it was done with
    int Param, Param2;               // which level, category, tool or mark; -1 for none
};

/// Where an item was sold.
class SellingItemContext : public ICounterContext
{
public:
    explicit SellingItemContext(nightlatch::ShopType shopType = {}) : ShopType(shopType) {}
    void describe(Description& d);

    nightlatch::ShopType ShopType;
};

} // namespace nightlatch
