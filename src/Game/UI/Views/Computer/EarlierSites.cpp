#include "Game/UI/Views/Computer/EarlierSites.h"

#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/ItemSignals.h"
#include "Game/UI/Utility/HighlightButton.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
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
    std::erase_if(goods, [this](const ModelPtr<ShopItemTemplate>& good) {
        return std::ranges::any_of(_sold, [&](const auto& item) { return item->IsSameBaseModel(*good->Item()); });
    });
    container->Show(*this, goods, [](ShopItemView& row) { row.Bind(row.Model(), ShopItemSource::RuzuvOda); });
}

void RuzuvOda::OnSold(const SoldItemSignal& signal)
{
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

} // namespace nightlatch
