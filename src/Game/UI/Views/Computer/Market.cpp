/*
 * Shows what the player can sell in two lists: standing goods, and offers that run out, sorted
 * into a section for each type. Both lists hear of every sale by signal, but only the first
 * refills itself for it; the second brings the knowledge about the offers up to date and lets its
 * rows follow their status. Ticks of the time provider keep the time left current and tell the
 * second list when the set of offers has changed.
 */
#include "Game/UI/Views/Computer/Market.h"

#include "Configurations/ItemsConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Shops/Resource.h"
#include "Data/Shops/Shop.h"
#include "Data/Signals/ItemSignals.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Monetisation/IRuzuvOdaOffersManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "Game/UI/Views/Shop/ShopItemView.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

namespace {

constexpr float RefreshPeriod = 40, SoldFor = 1; // seconds
constexpr int UrgentHours = 12;

} // namespace

// ------------------------------------------------------------------------------------------------- what it always buys

void RuzuvOdaView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(viewPool));
    d.computed<&RuzuvOdaView::shopItems>();
    d.on<&RuzuvOdaView::OnSold>();
}

std::vector<Ref<ShopItemView>> RuzuvOdaView::shopItems() const
{
    return viewPool->List();
}

void RuzuvOdaView::OnSold(const SoldItemSignal&)
{
    // The refill waits one second of real time, so the row just sold stays in view until then. A
    // list that is not active schedules nothing.
    if (isActiveAndEnabled())
        the<engine::Frame>().after(
            SoldFor, *this, [this] { Refresh(); }, Pace::Real);
}

void RuzuvOdaView::Refresh()
{
    viewPool->Show(*this, ruzuvOdaOffersManager->Goods(),
                   [](ShopItemView& row) { row.Bind(row.Model(), ShopItemSource::RuzuvOda); });
}

// ------------------------------------------------------------------------------------------------------------ requests

void RuzuvOdaItemView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(ParsedTimeString, IsRedTimer));
    d.computed<&RuzuvOdaItemView::ItemModelName>();
    d.computed<&RuzuvOdaItemView::ItemName>();
    d.computed<&RuzuvOdaItemView::ParsedItemName>();
    d.computed<&RuzuvOdaItemView::ItemIcon>();
    d.computed<&RuzuvOdaItemView::IsOnPlayer>();
    d.computed<&RuzuvOdaItemView::ParsedItemPrice>();
    d.operation<&RuzuvOdaItemView::OnSell>();
}

ModelPtr<Item> RuzuvOdaItemView::Wanted() const
{
    // Null if any link is missing: offer, template or item. The getters below test only this, and
    // may then use Model() and its template without asking again.
    return Model() && Model()->Template() ? Model()->Template()->TargetItem() : nullptr;
}

std::string RuzuvOdaItemView::ItemModelName() const
{
    return Wanted() ? Wanted()->name.get() : "";
}

std::string RuzuvOdaItemView::ItemName() const
{
    return Wanted() ? std::string(Wanted()->displayName) : "";
}

std::string RuzuvOdaItemView::ParsedItemName() const
{
    if (!Wanted())
        return "";
    // Any status other than Unknown gets the success mark.
    return (Model()->status.get() == OfferStatus::Unknown ? "<sprite name=empty> " : "<sprite name=success> ") +
           ItemName();
}

SpriteRef RuzuvOdaItemView::ItemIcon() const
{
    return Wanted() ? Wanted()->icon : SpriteRef();
}

std::string RuzuvOdaItemView::ParsedItemPrice() const
{
    const ModelPtr<Resource> price = Wanted() ? Model()->Template()->SellPrice() : nullptr;
    return price ? _itemsConfiguration->ResourceText(*price) : "";
}

void RuzuvOdaItemView::ModelBound(const ModelPtr<RuzuvOdaOffer>& offer)
{
    if (!offer)
        return;
    // The time of the last update lives in the lambda, hence mutable. With ticks 10, 30 and 45
    // seconds after binding, only the third reaches the period of 40; the next update is then due
    // at 85.
    _timeProvider->onTick().connect(Disposables, [this, last = _timeProvider->Now()](DateTime now) mutable {
        if ((now - last).totalSeconds() < RefreshPeriod)
            return;
        last = now;
        UpdateLeftTime(now);
    });
    // The first update by tick is a whole period away, so the text is set at once.
    UpdateLeftTime(_timeProvider->Now());
    // The computed name reads the status without watching it, so the binders are told to read
    // again.
    offer->status.onChange(Disposables, [this](OfferStatus) { RefreshBinders(*this); });
}

void RuzuvOdaItemView::UpdateLeftTime(DateTime now)
{
    const TimeSpan left = Model()->expireTime.get() - now;
    ParsedTimeString.set(TimeLeftText(left, "timer", ZeroHours::LeftOut));
    // Exactly 12 hours left is not yet red, 11 hours and 59 minutes is. Time already run out is
    // negative and so red too.
    IsRedTimer.set(left < TimeSpan::hours(UrgentHours));
}

void RuzuvOdaItemView::OnSell()
{
    _trade->Sell(*Model());
}

void RuzuvOdaNewView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(viewPools, offerTypeTitles));
    d.computed<&RuzuvOdaNewView::shopItems>();
    d.on<&RuzuvOdaNewView::OnSold>();
}

std::vector<Ref<RuzuvOdaItemView>> RuzuvOdaNewView::shopItems() const
{
    std::vector<Ref<RuzuvOdaItemView>> rows;
    for (const auto& section : viewPools)
        std::ranges::copy(section.second->List(), std::back_inserter(rows));
    return rows;
}

void RuzuvOdaNewView::onStarted()
{
    ArchitectureBehaviour::onStarted();
    // Some run out and others come while he looks.
    _timeProvider->onTick().connect(*this, [this](DateTime) {
        // Compared with the whole list as it was at the last Refresh, not with the filtered rows.
        // Otherwise an expired offer still in the database would cause a refill at every tick.
        if (isActiveAndEnabled() && DB::Dynamic().GetModels<RuzuvOdaOffer>() != _listed)
            Refresh();
    });
}

void RuzuvOdaNewView::Refresh()
{
    // Comes before the rows are filled, so they are bound to offers whose status is up to date.
    ruzuvOdaOffersManager->UpdateKnowledge();
    _listed = DB::Dynamic().GetModels<RuzuvOdaOffer>();
    for (const auto& section : viewPools)
        Refresh(section.first);
}

void RuzuvOdaNewView::OnSold(const SoldItemSignal&)
{
    // No refill here: each row watches the status of its offer, and the tick notices a changed
    // list.
    ruzuvOdaOffersManager->UpdateKnowledge();
}

/// Those of the tutorial come first.
void RuzuvOdaNewView::Refresh(RuzuvOdaOfferType type)
{
    auto offers = DB::Dynamic().GetModels<RuzuvOdaOffer>();
    std::erase_if(offers, [type, now = _timeProvider->Now()](const auto& offer) {
        // An offer is out from the very moment it expires, as now equal to expireTime already
        // counts.
        return offer->Type != type || !offer->Template() || now >= offer->expireTime.get();
    });
    // Stable, so both groups keep their order: a, T1, b, T2 with T for tutorial becomes T1, T2, a,
    // b.
    std::stable_partition(offers.begin(), offers.end(), [](const auto& offer) { return offer->IsTutorialOffer; });
    // The type must have a pool, since at() throws otherwise; Refresh() takes its types from the
    // keys of viewPools.
    viewPools.at(type)->Show(*this, offers);
    // A title is optional for a type, and one without rows beneath it is hidden.
    if (const auto title = offerTypeTitles.find(type); title != offerTypeTitles.end() && title->second)
        title->second->setActive(!offers.empty());
}

} // namespace nightlatch
