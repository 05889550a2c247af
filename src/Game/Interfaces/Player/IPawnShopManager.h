#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"
#include "engine/core/property.h"

namespace nightlatch {

class Item;

/// The pawn shop has only so much cash for the player in 24 hours.
class IPawnShopManager
{
public:
    virtual ~IPawnShopManager() = default;

    virtual const ReadOnlyProperty<int>& CashLeft() const = 0;
    virtual const ReadOnlyProperty<TimeSpan>& TimeToRefresh() const = 0;
    virtual void TakeCashFromBucket(int amount) = 0; // not below 0
    /// Loot is, unless a mission wants it, or its place still belongs to one.
    virtual bool IsForSale(const Item& item) const = 0;
    virtual bool HasItemsForSell() const = 0;
};

} // namespace nightlatch
