#pragma once

#include "Database/LocalizedThing.h"
#include "Database/Model.h"

namespace nightlatch {

class Item;

/// Kinds of items that count as one, for daily missions: "electronics".
class ItemGroup : public Model
{
public:
    LocalizedThing DisplayName;
    ListModelReference<Item> Items;

    void describe(Description& d);

    /// Whether the item was made from a kind of the group.
    bool Contains(const Item& item) const;
};

struct ItemExtensions
{
    /// All groups that the item is in.
    static std::vector<ModelPtr<ItemGroup>> GetGroups(const Item& item);
};

} // namespace nightlatch
