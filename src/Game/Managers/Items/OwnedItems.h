#pragma once

#include "Database/ModelReference.h"
#include "engine/core/property_list.h"

namespace nightlatch {

class Item;

/// Takes out references to items that are no longer in the save.
void DropLostReferences(const PropertyList<ModelReference<Item>>& list);

/// Takes out the first reference to the item, if there is one.
bool RemoveReference(const PropertyList<ModelReference<Item>>& list, const Item& item);

} // namespace nightlatch
