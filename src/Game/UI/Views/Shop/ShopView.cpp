/*
 * Fills a sideways shelf with the offers on sale and keeps its tabs in step with it. A refresh
 * filters each category's offers, hides and orders the sections, then counts the gifts for the
 * tabs; tab and section belong together when they hold the same category. Scrolling chooses a tab
 * and choosing a tab scrolls the shelf, so a flag and a remembered position keep the two from
 * answering each other. Opening stores the place first, because the filter reads it.
 */
#include "Game/UI/Views/Shop/ShopView.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/ShopSignals.h"
#include "Data/Variables/Saved.h"
#include "Database/ITimeProvider.h"
#include "Game/UI/Utility/ScrollRectEnsureVisible.h"
#include "Game/UI/Views/Shop/OfferViews.h"
#include "XGUI/Names/XFrameNames.h"
#include "XGUI/Signals/UISignals.h"
#include "XGUI/Windows/XFrameContainer.h"
#include "XGUI/XToggle.h"
#include "XGUI/XToggleGroup.h"
#include "engine/core/frame.h"
#include "engine/ui/scroll_view.h"

namespace nightlatch {

namespace {

/// Free, and not taken yet.
bool IsGift(const ModelPtr<ShopOfferTemplate>& offer)
{
    // An offer without a purchase record counts as not taken, since none_of then finds no match.
    // With maxBuyCount 2, a record with BoughtCount 1 still leaves a gift, one with 2 does not.
    return offer->isFree && std::ranges::none_of(DB::Dynamic().GetModels<ShopOffer>(), [&](const auto& record) {
               return record->Template() == offer && record->BoughtCount.get() >= offer->maxBuyCount;
           });
}

} // namespace

// ---------------------------------------------------------------------------------------------------------- a category

void ShopOfferCategoryView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(viewPool, viewPools));
    d.runtime(NAMED(HasOffers, Notification, NotificationText));
}

void ShopOfferCategoryView::Fill(const std::vector<ModelPtr<ShopOfferTemplate>>& offers)
{
    HasOffers.set(!offers.empty());
    if (viewPool)
        return viewPool->Show(*this, offers);
    for (const Ref<FilteredShopOfferViewPool>& kind : viewPools)
        if (kind)
            kind->Fill(offers);
}

// With several pools only the last is waited for, the one that Fill reaches last. If there is
// none, the callback is dropped without a call.
void ShopOfferCategoryView::WaitForInitialization(const Owner& owner, std::function<void()> callback)
{
    if (viewPool)
        viewPool->WaitForInitialization(owner, std::move(callback));
    else if (!viewPools.empty() && viewPools.back())
        viewPools.back()->WaitForInitialization(owner, std::move(callback));
}

void ShopCategoryZoomHelper::describe(Description& d)
{
    Component::describe(d);
    d.authored(NAMED(resourceType));
}

// ------------------------------------------------------------------------------------------------------ shelf and tabs

void ShopOfferCategoryViewPool::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(toggleGroup, scrollRect, onHeight, offHeight));
}

std::vector<ShopOfferCategoryView*> ShopOfferCategoryViewPool::Sections() const
{
    return object().allBelow<ShopOfferCategoryView>();
}

std::vector<ShopOfferCategoryView*> ShopOfferCategoryViewPool::Tabs() const
{
    return toggleGroup->object().allBelow<ShopOfferCategoryView>();
}

void ShopOfferCategoryViewPool::onStarted()
{
    scrollRect->find<ScrollView>()->changed.connect(*this, [this](Vec2 position) { OnScroll(position.x); });
    toggleGroup->onSelectionChanged.SetAction(*this, [this] { OnTabSelected(); });
    UpdateStyle();
}

void ShopOfferCategoryViewPool::UpdateStyle()
{
    for (const ShopOfferCategoryView* const tab : Tabs()) {
        auto& place = *tab->find<RectTransform>();
        place.setSizeDelta({place.sizeDelta().x, float(tab->find<XToggle>()->isOn() ? onHeight : offHeight)});
    }
}

// Chooses the last tab, in tab order, whose section starts at or before the position: with starts
// 0, 0.4 and 0.8, position 0.5 gives the second.
void ShopOfferCategoryViewPool::OnScroll(float position)
{
    // Movement that MoveTo began must not choose tabs on its way. After it has come to rest at
    // 0.6, a position of 0.603 still counts as that rest, while 0.61 is taken as the player's own
    // scrolling.
    if (scrollRect->IsMoving() || position <= 0 || std::abs(position - _restsAt) < 0.005f)
        return;
    _restsAt = -1;
    XToggle* chosen = nullptr;
    float start = 0;
    for (const ShopOfferCategoryView* const tab : Tabs())
        for (const ShopOfferCategoryView* const section : Sections()) {
            if (!tab->object().isActive() || !section->object().isActive() || section->Model() != tab->Model())
                continue;
            // If the second and third section both start at 1 and the second tab is on, position 1
            // skips the third and the second stays chosen.
            const float here = scrollRect->PositionOf(*section->find<RectTransform>());
            // The last ones share the end of the shelf: then the tab that was tapped stays.
            if (here > position || (chosen && chosen->isOn() && here == start))
                continue;
            chosen = tab->find<XToggle>();
            start = here;
        }
    if (!chosen || chosen->isOn())
        return;
    // Turning the tab on brings OnTabSelected, which without the flag would pull the shelf to the
    // section's start while the player is still scrolling.
    _internalToggle = true;
    chosen->ToggleOn(true);
    _internalToggle = false;
}

void ShopOfferCategoryViewPool::OnTabSelected()
{
    UpdateStyle();
    const XToggle* const chosen = toggleGroup->selectedToggle();
    const auto* const tab = chosen ? chosen->find<ShopOfferCategoryView>() : nullptr;
    if (!_internalToggle && tab && tab->Model())
        MoveTo(*tab->Model(), false);
}

// The tab is turned on first, under the flag, so that OnTabSelected does not call back here. When
// no active section has the category, the tab changes but the shelf stays.
void ShopOfferCategoryViewPool::MoveTo(const ShopOfferCategory& category, bool center)
{
    for (const ShopOfferCategoryView* const tab : Tabs())
        if (tab->Model() && *tab->Model() == category) {
            _internalToggle = true;
            tab->find<XToggle>()->ToggleOn(true);
            _internalToggle = false;
        }
    for (const ShopOfferCategoryView* const section : Sections())
        if (section->object().isActive() && section->Model() && *section->Model() == category) {
            // The position is read once the movement is over, because the shelf may stop short of
            // the section's start and OnScroll compares with where it really rests.
            scrollRect->MoveTo(*section->find<RectTransform>(), center,
                               [this](RectTransform&) { _restsAt = scrollRect->find<ScrollView>()->position().x; });
            return;
        }
}

void ShopOfferCategoryViewPool::FinishZoomInstant()
{
    scrollRect->FinishZoomInstant();
}

// ------------------------------------------------------------------------------------------------------------ the shop

void ShopView::describe(Description& d)
{
    XFrameBehaviour::describe(d);
    d.authored(NAMED(categoryViewPool, source));
    d.operation<&ShopView::Open, method<void(ShopOfferSource, ResourceType)>(&ShopView::OpenAndZoom),
                method<void(ShopOfferSource, const ModelPtr<ShopOfferCategory>&)>(&ShopView::OpenAndZoom),
                &ShopView::RefreshShop, &ShopView::FinishZoomInstant>();
    d.on<RefreshShopOfferSignal, &ShopView::ShowGifts>();
}

// Place and type come from the base offer, dates and name from the offer itself. The start moment
// is still too early, the end moment still in time. Opening with All does not widen the choice: an
// offer bound to one place shows only when source is that very place.
bool ShopView::IsOnSale(const ShopOfferTemplate& offer, DateTime now) const
{
    const ModelPtr<ShopOffer> base = offer.BaseOffer();
    const ShopOfferSource place = base->Source.get();
    return (!offer.IsTimedOffer() || (now > offer.startDate && now <= offer.endDate)) &&
           (place == ShopOfferSource::All || place == source) &&
           (base->Type.get() != ShopOfferType::SkillTokens || !_savegameManager->Player()->HasLearnedAll()) &&
           (offer.name.get().find("Tutorial_") == std::string::npos || !Saved().HasFinishedTutorial3Part.get());
}

void ShopView::RefreshShop()
{
    auto sections = categoryViewPool->Sections();
    // Sorting reads OrderInShop through the model, so sections without one must go first.
    std::erase_if(sections, [](const auto* section) { return !section->Model(); });
    std::ranges::stable_sort(sections, {}, [](const auto* section) { return section->Model()->OrderInShop; });
    const DateTime now = _timeProvider->Now();
    std::size_t place = 0;
    for (ShopOfferCategoryView* const section : sections) {
        auto offers = section->Model()->Offers();
        std::erase_if(offers, [&](const ModelPtr<ShopOfferTemplate>& offer) { return !IsOnSale(*offer, now); });
        section->object().setActive(!offers.empty());
        // Only filled sections take a number: with orders 10, 20 and 30 and the middle one empty,
        // the others get 0 and 1.
        if (!offers.empty())
            section->object().setSiblingIndex(place++);
        section->Fill(offers);
        for (ShopOfferCategoryView* const tab : categoryViewPool->Tabs())
            if (tab->Model() == section->Model())
                tab->object().setActive(!offers.empty());
    }
    ShowGifts();
}

void ShopView::ShowGifts()
{
    const DateTime now = _timeProvider->Now();
    const auto isGift = [&](const ModelPtr<ShopOfferTemplate>& offer) {
        return IsGift(offer) && IsOnSale(*offer, now);
    };
    for (ShopOfferCategoryView* const tab : categoryViewPool->Tabs()) {
        // Counted from the category itself, not from what the shelf last showed; a tab without a
        // category gets 0.
        const auto gifts = tab->Model() ? std::ranges::count_if(tab->Model()->Offers(), isGift) : 0;
        tab->NotificationText.set(std::to_string(gifts));
        tab->Notification.set(gifts > 1    ? ShopCategoryNotification::AvailableOffersCount
                              : gifts == 1 ? ShopCategoryNotification::Gift
                                           : ShopCategoryNotification::None);
    }
}

void ShopView::Open(ShopOfferSource openedFrom)
{
    source = openedFrom;
    _isShopOpened = true;
    RefreshShop();
}

// The first section whose helper names the resource wins, hidden or not. Without a match the
// category stays empty and the shop opens without moving.
void ShopView::OpenAndZoom(ShopOfferSource openedFrom, ResourceType lacking)
{
    ModelPtr<ShopOfferCategory> category;
    for (const ShopOfferCategoryView* const section : categoryViewPool->Sections())
        if (const auto* const helper = section->find<ShopCategoryZoomHelper>();
            !category && helper && helper->resourceType == lacking)
            category = section->Model();
    OpenAndZoom(openedFrom, category);
}

// A shop that is already open keeps its source and its offers; openedFrom counts only when it was
// not open yet.
void ShopView::OpenAndZoom(ShopOfferSource openedFrom, const ModelPtr<ShopOfferCategory>& category)
{
    if (!_isShopOpened)
        Open(openedFrom);
    for (ShopOfferCategoryView* const section : categoryViewPool->Sections())
        if (category && section->Model() == category && section->object().isActive())
            section->WaitForInitialization(*this, [this, category] {
                the<engine::Frame>().after(
                    0.05f, *this, [this, category] { categoryViewPool->MoveTo(*category, true); },
                    Pace::Real); // then the shelf has its length
            });
}

void ShopContextOpener::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(offerSource, isResourceContext, resourceType, category));
    d.operation<&ShopContextOpener::OnClick>();
}

Task<> ShopContextOpener::Open()
{
    // The button may vanish while the frame is being shown, and the lines after the wait read its
    // members, hence the check of self.
    const Ref<ShopContextOpener> self = this;
    const Ref<ShopView> shop = co_await XFrameContainer::Default()->ShowFrame<ShopView>(XFrameNames::ShopNew);
    if (!shop || !self)
        co_return;
    if (isResourceContext)
        shop->OpenAndZoom(offerSource, resourceType);
    else if (category.Model())
        shop->OpenAndZoom(offerSource, category.Model());
    else
        shop->Open(offerSource);
    _signalBus->Fire(FrameShowSignal(XFrameNames::ShopNew));
}

} // namespace nightlatch
