#pragma once

#include "Architecture/Signal/ISignal.h"
#include "Data/LiveOps/LiveOpsEnums.h"
#include "Data/Shops/ShopEnums.h"
#include "Data/Signals/ContextPtr.h"
#include "Database/ModelPtr.h"
#include "engine/core/owner.h"

namespace nightlatch {

class AbstractCounter;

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

/// Where an item was sold.
class SellingItemContext : public ICounterContext
{
public:
    explicit SellingItemContext(nightlatch::ShopType shopType = {}) : ShopType(shopType) {}
    void describe(Description& d);

    nightlatch::ShopType ShopType;
};

} // namespace nightlatch
