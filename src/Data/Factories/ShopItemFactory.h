/*
 * Sets how many pieces a bought item stands for.
 */
#pragma once

#include "Data/Items/Item.h"
#include "Data/Shops/Shop.h"
#include "Database/TemplateModelFactory.h"

namespace nightlatch {

/// Makes what the player has bought.
class ShopItemFactory final : public TemplateModelFactory<ShopItemTemplate, Item>
{
protected:
    void Initialize(ShopItemTemplate& sourceTemplate, Item& item) override
    {
        // At least one: a template count of 0 gives 1, and 5 stays 5.
        item.count.set(std::max(1, sourceTemplate.itemCount.get()));
    }
};

} // namespace nightlatch
