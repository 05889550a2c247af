/*
 * Fills plain lists of shop goods and of Generic models through view pools. RuzuvOda remembers
 * what was sold to it and fills its list again after each such sale, while Tools4Roviks does so on
 * changes of the money. GenericsListView is itself bound to one Generic, the first at the start
 * and later the one whose row was pressed, and takes its progress text from it.
 */
#include "Game/UI/Views/Computer/EarlierSites.h"

#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/ItemSignals.h"
#include "Game/UI/Utility/HighlightButton.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "XGUI/XButton.h"
#include "engine/ui/text.h"

namespace nightlatch {

void RuzuvOda::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(container, playerCash));
    d.operation<&RuzuvOda::OnEnterShop>();
    d.on<&RuzuvOda::OnSold>();
}

void RuzuvOda::onStarted()
{
    _savegameManager->Player()->money.observe(*this,
                                              [this](int money) { playerCash->text = std::to_string(money) + '$'; });
}

void RuzuvOda::FillItems()
{
    auto goods = Shop::ItemsOf("RuzuvOda", "The earlier market has no goods.");
    // The comparison is by base model, so one sold item takes out each good of its kind. What is
    // in _sold stays there as long as this component lives.
    std::erase_if(goods, [this](const ModelPtr<ShopItemTemplate>& good) {
        return std::ranges::any_of(_sold, [&](const auto& item) { return item->IsSameBaseModel(*good->Item()); });
    });
    container->Show(*this, goods, [](ShopItemView& row) { row.Bind(row.Model(), ShopItemSource::RuzuvOda); });
}

void RuzuvOda::OnSold(const SoldItemSignal& signal)
{
    // Sales to other shops come in by the same signal and must not thin out this list.
    if (signal.shopType != ShopType::RuzuvOda)
        return;
    _sold.push_back(signal.item);
    FillItems();
}

void Tools4Roviks::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(container, playerCash));
}

void Tools4Roviks::onStarted()
{
    // The new amount is ignored, because FillItems reads the money itself and writes list and cash
    // in one pass.
    _savegameManager->Player()->money.observe(*this, [this](int) { FillItems(); });
}

void Tools4Roviks::FillItems()
{
    container->Show(*this, Shop::ItemsOf("Tools4Roviks", "The earlier tool shop has no goods."),
                    [](ShopItemView& row) { row.Bind(row.Model(), ShopItemSource::Tools4Roviks); });
    playerCash->text = std::to_string(_savegameManager->Player()->money.get()) + '$';
}

void EarlierSiteRow::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(button));
    d.operation<&EarlierSiteRow::Highlight>();
}

void EarlierSiteRow::Highlight(bool isOn)
{
    button->Highlight(isOn);
}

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
    // With no Generic at all nothing is bound here, and ProgressText stays empty.
    if (const auto all = DB::Dynamic().GetModels<Generic>(); !all.empty())
        Bind(all.front());
    View::onStarted();
}

void GenericsListView::Refresh()
{
    genericViewPool->Show(*this, DB::Dynamic().GetModels<Generic>(), [this](GenericView& row) {
        // Bind is that of the list view, not of the row. The mission is captured by value, so a
        // press chooses the one the row showed when it was filled.
        row.OnButtonPressed = [this, mission = row.Model()] { Bind(mission); };
    });
}

void GenericsListView::ClaimRewards()
{
    claimRewardsButton->setInteractable(false);
}

std::string GenericsListView::ProgressText() const
{
    // A count of 3 with a requirement of 5 gives "3/5".
    return Model() ? std::to_string(Model()->Count.get()) + "/" + std::to_string(Model()->CountRequirement.get()) : "";
}

} // namespace nightlatch
