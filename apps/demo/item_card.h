#pragma once

#include "Binder/View.h"
#include "Data/Items/Item.h"

namespace nightlatch {

/// Shows an item by the binders below it alone.
class ItemCard final : public View<Item>
{
protected:
    void ModelBound(const ModelPtr<Item>&) override {}
};

} // namespace nightlatch
