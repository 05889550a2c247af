#pragma once

#include "Architecture/States/ArchitectureBehaviour.h"

#include <vector>

namespace nightlatch {

class ShopItemView;
class ShopItemViewPool;

/// The site "Honest Tools". Each kind of goods begins a row of its own.
class Tools4RoviksView final : public ArchitectureBehaviour
{
public:
    void Refresh();
    std::vector<Ref<ShopItemView>> shopItems() const;
    void describe(Description& d);

protected:
    void OnEnableStarted() override { Refresh(); }

private:
    void FillRow(int used);

    Ref<ShopItemViewPool> viewPool;
    Ref<Object> container, itemsGrid; // for graphs, which show the player around
    int rowSize = 1;
};

} // namespace nightlatch
