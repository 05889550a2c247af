/*
 * Shows shop offers as entries of a list, as one large popup and as a popup with several of them.
 * No purchase is made here: a click fires BuyShopOffer on the signal bus, or first opens the large
 * popup, whose own click fires it. ShopOfferBought comes back the same way, upon which the large
 * popup invokes OnBought if the offer is its own and the popup of several closes. The pools and
 * the handler sort offers into groups before they are shown.
 */
#include "Game/UI/Views/Shop/OfferViews.h"

#include "Architecture/Signal/SignalBus.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Signals/ShopSignals.h"
#include "Game/UI/Utility/ScrollRectEnsureVisible.h"
#include "Game/UI/Views/Cards/ItemDisplayView.h"
#include "Game/UI/Views/Cards/ResourceView.h"
#include "Game/UI/Views/Cards/RewardView.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/frame.h"
#include "engine/core/random.h"
#include "engine/ui/layout.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/taps.h"

#include <algorithm>
#include <limits>

namespace nightlatch {

// ----------------------------------------------------------------------------------------------------------- in a list

void ShopOfferView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(displayView, rewardsPool, animatedRect));
    d.runtime(NAMED(IsBadgeEnabled, BadgeText, StickerText));
    d.operation<&ShopOfferView::OnClick>();
    d.on<&ShopOfferView::OnShopRefreshSignal>();
}

void ShopOfferView::ModelBound(const ModelPtr<ShopOfferTemplate>& offer)
{
    if (!displayView)
        return;
    displayView->Bind(offer);
    if (!offer)
        return;
    if (rewardsPool)
        rewardsPool->Show(*this, offer->Rewards());
    IsBadgeEnabled.set(offer->isFree || offer->discount > 0);
    // A discount of 30 reads "-30%". A discount of 0 would read "-0%", but then IsBadgeEnabled is
    // false.
    BadgeText.set(offer->isFree ? std::string(LocalizedThing("UI.item_free"))
                                : "-" + std::to_string(offer->discount) + "%");
    if (offer->badge == OfferBadge::BestValue)
        StickerText.set(LocalizedThing("UI.badge_best_value"));
    else if (offer->badge == OfferBadge::BestDeal)
        StickerText.set(LocalizedThing("UI.badge_best_deal"));
    object().name = offer->name.get();
    // The random wait keeps the strips of several offers from swinging in step.
    AnimateScrollAfter(the<Random>().between(1.f, 2.5f));
}

void ShopOfferView::AnimateScrollAfter(float seconds)
{
    // Without both parts no timer is set, so AnimateScroll, which runs from this timer, can use
    // them unchecked.
    if (rewardsPool && animatedRect)
        the<engine::Frame>().after(
            seconds, Disposables, [this] { AnimateScroll(); }, Pace::Real);
}

void ShopOfferView::AnimateScroll()
{
    const auto cards = rewardsPool->List();
    // The next swing is set before the tests below, so the strip goes on later if the offer is
    // hidden or has no cards right now. The direction turns after a real move, not after a skipped
    // one.
    AnimateScrollAfter(the<Random>().between(1.4f, 2.4f));
    if (cards.empty() || !object().isActiveInHierarchy())
        return;
    const RewardView& target = *(_toLast ? cards.back() : cards.front());
    animatedRect->MoveTo(*target.find<RectTransform>(), false);
    _toLast = !_toLast;
}

void ShopOfferView::OnShopRefreshSignal(const RefreshShopOfferSignal& signal)
{
    // Without the test for null, a view with no model would match a signal with no offer.
    if (signal.Offer && signal.Offer == Model() && signal.NewOffer && displayView)
        displayView->Bind(signal.NewOffer);
}

void FilteredShopOfferViewPool::describe(Description& d)
{
    ViewPool::describe(d);
    d.authored(NAMED(baseOfferFilter, gridLayout));
}

// Takes the list by value, so leaving out other kinds and sorting does not touch the caller's. Its
// entries must not be null, as each is dereferenced by the filter.
void FilteredShopOfferViewPool::Fill(std::vector<ModelPtr<ShopOfferTemplate>> offers)
{
    std::erase_if(offers, [kind = baseOfferFilter.Model()](const auto& offer) { return offer->BaseOffer() != kind; });
    // The sort is stable: offers with the same orderInCategory keep the order they came in.
    std::ranges::stable_sort(offers, {}, [](const auto& offer) { return offer->orderInCategory; });
    object().setActive(!offers.empty());
    // Six offers give 3 columns. Fewer than three leave the columns alone, as halving 1 would give
    // 0.
    if (gridLayout && offers.size() >= 3)
        gridLayout->columns = int(offers.size() / 2);
    Show(*this, offers);
}

void ShopOfferView::OnClick()
{
    const ModelPtr<ShopOfferTemplate> offer = Model();
    if (!offer)
        return;
    if (!offer->displayInBigPopup)
        return _signalBus->Fire(BuyShopOffer(offer));
    // The offer is captured by value, so the popup shows what was tapped even if this view is
    // bound to something else before the callback runs.
    XPopup::Create(*this, XPopupNames::BigOfferPopup)
        .OnCreated<PopupOfferView>([offer](PopupOfferView& view) {
            view.SetSource(OpenSource::Shop);
            if (auto* const onPurpose = view.find<TapOnPurpose>())
                onPurpose->comesUnasked = false; // he has asked for it
            view.ShowOffer(offer);
        })
        .AddToSeparateQueue();
}

// --------------------------------------------------------------------------------------------------------------- large

void DescriptionTextItem::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.runtime(NAMED(Text));
}

void PopupOfferView::describe(Description& d)
{
    View::describe(d);
    d.authored(NAMED(rewardsView, descriptionTextPool, priceView, separators, OnBought));
    d.runtime(NAMED(HasDescription, Source));
    d.operation<&PopupOfferView::OnClick>();
    d.on<&PopupOfferView::OnShopOfferBought>();
}

void PopupOfferView::ModelBound(const ModelPtr<ShopOfferTemplate>& offer)
{
    // All parts are hidden before the test for null, so binding nothing also clears away what the
    // last offer left.
    if (descriptionTextPool)
        descriptionTextPool->Hide();
    if (rewardsView)
        rewardsView->Hide();
    for (const Ref<Object>& separator : separators)
        if (separator)
            separator->setActive(false);
    if (!offer)
        return;

    const std::string text = offer->description.IsEmpty() ? "" : offer->description.GetLocalizedString();
    HasDescription.set(!text.empty());
    // Two characters, a backslash and an n, and not a line feed.
    const std::string lineBreak = "\\n"; // as texts are authored
    // Cuts the text into rows and skips empty ones. For A\nB, four characters long, the break is
    // found at 1: row "A", then begin is 3. Nothing more is found, so end becomes the size, 4: row
    // "B", and begin 6 ends the loop.
    for (std::size_t begin = 0; descriptionTextPool && begin < text.size();) {
        const std::size_t end = std::min(text.find(lineBreak, begin), text.size());
        if (end > begin)
            descriptionTextPool->Rent(*this, [line = text.substr(begin, end - begin)](auto& row) { row.Bind(line); });
        begin = end + lineBreak.size();
    }

    constexpr auto last = std::numeric_limits<std::size_t>::max();
    std::size_t number = 0;
    // Each card takes its position with it. The first has no separator; card n moves separator n -
    // 1 to the end and then itself behind it, so three rewards come out as card, separator, card,
    // separator, card. The separator has to move first, or it would stand behind its card. Cards
    // beyond the last separator stay where the pool put them.
    for (const ModelPtr<RewardTemplate>& reward : offer->Rewards())
        if (rewardsView)
            rewardsView->Rent(*this, reward, [this, number = number++](RewardView& card) {
                if (number == 0 || number > separators.size() || !separators[number - 1])
                    return;
                separators[number - 1]->setActive(true);
                separators[number - 1]->setSiblingIndex(last);
                card.object().setSiblingIndex(last);
            });
    if (priceView)
        priceView->BindPrice(*offer);
}

void PopupOfferView::OnClick()
{
    if (Model())
        _signalBus->Fire(BuyShopOffer(Model()));
}

void PopupOfferView::OnShopOfferBought(const ShopOfferBought& signal)
{
    // The signal reaches this popup for other offers too, so it is compared with the one shown
    // here.
    if (signal.Offer && signal.Offer == Model())
        OnBought.Invoke();
}

// ------------------------------------------------------------------------------------------------------------- several

void MultipleOfferHandler::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(titledViewPool, offerViewPool));
}

void MultipleOfferHandler::Fill(const std::vector<ModelPtr<ShopOfferTemplate>>& offers)
{
    titledViewPool->Hide();
    offerViewPool->Hide();
    for (const ModelPtr<ShopOfferTemplate>& offer : offers) {
        // An offer without a base offer gets the enum's zero value instead of a null dereference.
        const OfferCategory kind = offer->BaseOffer() ? offer->BaseOffer()->CategoryType.get() : OfferCategory();
        const bool isSpecial = kind == OfferCategory::SpecialForYou || kind == OfferCategory::SpecialOffer;
        (isSpecial ? titledViewPool : offerViewPool)->Rent(*this, offer);
    }
}

void MultipleOfferPopupView::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(offerHandler, blurBridge));
    d.on<ShopOfferBought, &MultipleOfferPopupView::OnShopOfferBought>();
}

/// What it says is no longer true.
void MultipleOfferPopupView::OnShopOfferBought()
{
    // Closes on the purchase of any offer, also one not shown here, since the handler does not
    // take the signal.
    Popup()->Hide();
}

void MultipleOfferPopupView::RefreshBackground()
{
    if (blurBridge)
        blurBridge->setActive(true);
}

void MultipleOfferPopupView::onEnabled()
{
    XPopupBehaviour::onEnabled();
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Disabled));
}

void MultipleOfferPopupView::onDisabled()
{
    signalBus->Fire(PlayerInteractorStateChange(PlayerInteractorState::Enabled));
    // Listeners are told once and then dropped. Without the clear, those of an earlier showing
    // would be called again at the next close, so whoever shows the popup has to subscribe each
    // time.
    _onClose.raise();
    _onClose.clear();
}

} // namespace nightlatch
