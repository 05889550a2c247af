#pragma once

#include "Data/Items/Item.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

/// Makes the single item out of its kind: what it is worth is drawn anew for each.
class ItemFactory final : public TemplateModelFactory<ItemTemplate, Item>
{
protected:
    void Initialize(ItemTemplate& sourceTemplate, Item& item) override;
};

} // namespace nightlatch
