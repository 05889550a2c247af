#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"

/// What the player takes and smashes during one visit to a city. It counts once he is home: applied, it brings
/// experience and money and stands in the summary; caught, he loses it. These services exist only in the city.
namespace nightlatch {

class Item;

class IStolenItemsManager
{
public:
    virtual ~IStolenItemsManager() = default;

    virtual const PropertyList<ModelPtr<Item>>& Items() const = 0;
    virtual void Add(Item& item) = 0;
    virtual void Remove(Item& item) = 0;
    virtual void Clear() = 0;
    virtual void ApplyStolen() = 0;
};

class IStolenMoneyManager
{
public:
    virtual ~IStolenMoneyManager() = default;

    virtual const ReadOnlyProperty<int>& Amount() const = 0;
    virtual void Add(Item& item) = 0; // its price
    virtual void Clear() = 0;
    virtual void ApplyStolen() = 0;
};

class IDestroyedItemsManager
{
public:
    virtual ~IDestroyedItemsManager() = default;

    virtual const PropertyList<ModelPtr<Item>>& Items() const = 0;
    virtual void Add(Item& item) = 0;
    virtual void Remove(Item& item) = 0;
    virtual void Clear() = 0;
    virtual void ApplyDestroyed() = 0;
};

} // namespace nightlatch
