/*
 * Edits lists of item references in place, by index.
 */
#include "Game/Managers/Items/OwnedItems.h"

#include "Data/Items/Item.h"

namespace nightlatch {

void DropLostReferences(const PropertyList<ModelReference<Item>>& list)
{
    // Goes backwards because removing an entry shifts only those after it: with three entries,
    // taking out 1 leaves 0 still to check.
    for (std::size_t i = list.size(); i-- > 0;)
        if (list[i].isNone() || !list[i])
            list.removeAt(i);
}

bool RemoveReference(const PropertyList<ModelReference<Item>>& list, const Item& item)
{
    for (std::size_t i = 0; i < list.size(); ++i)
        if (list[i].Model() == &item) {
            list.removeAt(i);
            return true;
        }
    return false;
}

} // namespace nightlatch
