/*
 * Fills the tool shop's grid: picks the tutorial or the regular shop, sorts its goods and rents a
 * cell for each, with invisible cells as padding where the kind changes.
 */
#include "Game/UI/Views/Computer/ToolShop.h"

#include "Data/Shops/Shop.h"
#include "Data/Variables/Saved.h"
#include "Game/UI/Views/Shop/ShopItemView.h"

namespace nightlatch {

void Tools4RoviksView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(viewPool, container, itemsGrid, rowSize));
    d.computed<&Tools4RoviksView::shopItems>();
}

std::vector<Ref<ShopItemView>> Tools4RoviksView::shopItems() const
{
    return viewPool->List();
}

void Tools4RoviksView::Refresh()
{
    const bool isInTutorial = !Saved().HasFinishedTutorial3Part.get();
    auto goods =
        isInTutorial
            ? Shop::ItemsOf("Tools4RoviksTutorial", "Unable to find tutorial Tools4Roviks Shop Model when "
                                                    "opening Tools4Roviks during tutorial.")
            : Shop::ItemsOf("Tools4Roviks", "Unable to find Tools4Roviks Shop Model when opening Tools4Roviks.");
    // Outside the tutorial, IAP goods get the key -1 and so come before all whose orderInShop is 0
    // or more.
    std::ranges::stable_sort(goods, {}, [isInTutorial](const auto& good) {
        return good->IsIAP() && !isInTutorial ? -1 : good->orderInShop.get();
    });

    viewPool->Hide();
    int used = 0;
    std::string kind;
    for (const ModelPtr<ShopItemTemplate>& good : goods) {
        const std::string own = good->baseModel.Id();
        // With a rowSize of 4 and two goods of one kind, FillRow(2) adds two hidden cells before
        // the next kind.
        if (used > 0 && own != kind) {
            FillRow(used);
            used = 0;
        }
        viewPool->Rent(*this, good, [good](ShopItemView& cell) {
            // Cells are reused, and this one may have been hidden as padding before.
            cell.SetVisible(true);
            cell.Bind(good, ShopItemSource::Tools4Roviks);
        });
        kind = own;
        ++used;
    }
}

void Tools4RoviksView::FillRow(int used)
{
    for (; used < rowSize; ++used)
        viewPool->Rent(*this, nullptr, [](ShopItemView& cell) { cell.SetVisible(false); });
}

} // namespace nightlatch
