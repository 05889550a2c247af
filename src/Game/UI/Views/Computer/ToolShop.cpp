#include "Game/UI/Views/Computer/ToolShop.h"

#include "Data/Shops/Shop.h"
#include "Data/Variables/Saved.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "XGUI/XButton.h"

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
    std::ranges::stable_sort(goods, {}, [isInTutorial](const auto& good) {
        return good->IsIAP() && !isInTutorial ? -1 : good->orderInShop.get();
    });

    viewPool->Hide();
    int used = 0;
    std::string kind;
    for (const ModelPtr<ShopItemTemplate>& good : goods) {
        const std::string own = good->baseModel.Id();
        if (used > 0 && own != kind) {
            FillRow(used);
            used = 0;
        }
        viewPool->Rent(*this, good, [good](ShopItemView& cell) {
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

// ---------------------------------------------------------------------------------------- the earlier list of missions

void GenericView::describe(Description& d)
{
    View::describe(d);
    d.computed<&GenericView::CurrentState>();
    d.operation<&GenericView::Select>();
}

void GenericView::Select()
{
    if (OnButtonPressed)
        OnButtonPressed();
}

void GenericsListView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(genericViewPool, claimRewardsButton));
    d.computed<&GenericsListView::ProgressText>();
    d.operation<&GenericsListView::ClaimRewards>();
}

void GenericsListView::onStarted()
{
    if (const auto all = DB::Dynamic().GetModels<Generic>(); !all.empty())
        Bind(all.front());
    View::onStarted();
}

void GenericsListView::Refresh()
{
    genericViewPool->Show(*this, DB::Dynamic().GetModels<Generic>(), [this](GenericView& row) {
        row.OnButtonPressed = [this, mission = row.Model()] { Bind(mission); };
    });
}

void GenericsListView::ClaimRewards()
{
    claimRewardsButton->setInteractable(false);
}

std::string GenericsListView::ProgressText() const
{
    return Model() ? std::to_string(Model()->Count.get()) + "/" + std::to_string(Model()->CountRequirement.get()) : "";
}

} // namespace nightlatch
