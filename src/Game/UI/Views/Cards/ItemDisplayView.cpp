/*
 * Turns an item, a reward or a shop offer into the values that a card shows. Binding goes through
 * Take, which ends the subscriptions of what was shown before. An offer with purchases is bound in
 * two layers: its template fills the general values, then RefreshOffer lays state, advertisements
 * and timers over them, and does so again whenever something it depends on changes. For offers,
 * subscriptions must follow Take, and prices must follow the category.
 */
#include "Game/UI/Views/Cards/ItemDisplayView.h"

#include "Architecture/Signal/SignalBus.h"
#include "Backend/Ads/IAdsService.h"
#include "Binder/Binder.h"
#include "Binder/BinderChecks.h"
#include "Configurations/ItemsConfiguration.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Reward.h"
#include "Data/Shops/ShopOffer.h"
#include "Data/Signals/PlayerSignals.h"
#include "Data/Skills/Skill.h"
#include "Database/DB.h"
#include "Database/ITimeProvider.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "Game/UI/Views/Cards/ResourceView.h"
#include "XGUI/Names/XTooltipNames.h"
#include "XGUI/Tooltips/XTooltipable.h"
#include "engine/core/formats.h"
#include "engine/scene/object.h"

namespace nightlatch {

namespace {

ShopOfferType CategoryOf(ResourceType resource)
{
    switch (resource) {
    case ResourceType::SoftCurrency:
        return ShopOfferType::Cash;
    case ResourceType::HardCurrency:
        return ShopOfferType::Diamonds;
    case ResourceType::Experience:
        return ShopOfferType::XP;
    case ResourceType::SkillTokens:
        return ShopOfferType::SkillTokens;
    case ResourceType::OutOfJailCards:
        return ShopOfferType::Premium;
    default:
        return ShopOfferType::Loot;
    }
}

bool Contains(const std::vector<ToolType>& tools, ToolType tool)
{
    return std::ranges::find(tools, tool) != tools.end();
}

std::string TextOf(const LocalizedThing& text)
{
    // Keeps a missing description empty, on which HasDescription relies.
    return text.IsEmpty() ? "" : text.GetLocalizedString();
}

} // namespace

void ItemDisplayView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.mark(ShowsAnyModel());
    d.authored(NAMED(_resourceView, tooltip));
    d.runtime(NAMED(displayName, description, HasDescription, category, offer, icon, image, count, badge, discount,
                    oldPrice));
    d.runtime(NAMED(offerState, requirementMet, requirementText, requirementTextBtn, IsFree, IsAdOffer));
    d.runtime(NAMED(IsTimerActivated, ResetTimerActive, timer));
}

void ItemDisplayView::onCreated()
{
    BinderSourceContainer::Of(object());
    // No Bind has to set HasDescription; it follows the description.
    description.observe(*this, [this](const std::string& text) { HasDescription.set(!text.empty()); });
    // The labels are read when the tooltip opens, so this one connection serves whatever the card
    // shows by then.
    if (tooltip)
        tooltip->SetTooltip(XTooltipNames::GenericTooltip).OnShow(*this, [this](XTooltip& shown) {
            shown.SetLabelsTexts({displayName.get(), description.get()});
        });
}

void ItemDisplayView::Take(const ModelPtr<Model>& model)
{
    // Otherwise the former offer's subscriptions would go on writing its values into this card.
    _disposables.clear();
    _model = model;
    RefreshBinders(*this); // those that read the model
}

// --------------------------------------------------------------------------------------------------- items and rewards

void ItemDisplayView::Bind(const ModelPtr<ItemTemplate>& item)
{
    Bind(item ? item->baseModel.Model() : nullptr);
}

void ItemDisplayView::Bind(const ModelPtr<Item>& item)
{
    // A count of zero is shown as one.
    ShowItem(*item, std::max(1, item->count.get()));
    Take(item);
}

void ItemDisplayView::ShowItem(const Item& item, int amount)
{
    const ToolType tool = item.toolType.get();
    const bool isPremium = item.type.get() == ItemType::PremiumEstatePass ||
                           (item.type.get() == ItemType::Tool && Contains(itemsConfiguration->PremiumTools, tool));
    offer.set(isPremium ? OfferCategory::Premium : OfferCategory::Standard);
    description.set(TextOf(item.localizedDescription));
    count.set(amount);
    displayName.set(LocalizedThing(item.displayName).SetParam("count", amount));
    icon.set(item.icon);
    switch (item.type.get()) {
    case ItemType::Tool:
        category.set(Contains(itemsConfiguration->UsableTools, tool) ? ShopOfferType::Usables : ShopOfferType::Tools);
        break;
    // Money replaces the name and icon set above: the amount itself becomes the name.
    case ItemType::Money:
        category.set(ShopOfferType::Cash);
        displayName.set(numberText(amount));
        icon.set(itemsConfiguration->ResourceIcons[ResourceType::SoftCurrency]);
        break;
    case ItemType::PremiumEstatePass:
        category.set(ShopOfferType::Usables);
        break;
    case ItemType::PickableTiny:
    case ItemType::PickableLarge:
        category.set(ShopOfferType::Loot);
        break;
    }
}

void ItemDisplayView::Bind(const ModelPtr<RewardTemplate>& reward)
{
    const ModelPtr<Reward> kind = reward->Reward();
    const int amount = reward->amount.get();
    // A reward without a kind is treated as a resource, like one of any kind but Item.
    if (kind && kind->Type.get() == RewardType::Item) {
        if (const ModelPtr<ItemTemplate> item = reward->item.Model())
            ShowItem(*item->baseModel, amount);
    } else {
        const ResourceType resource = reward->resource.get();
        description.set(TextOf(reward->localizedDescription));
        category.set(CategoryOf(resource));
        offer.set(resource == ResourceType::OutOfJailCards ? OfferCategory::Premium : OfferCategory::Standard);
        displayName.set(reward->Name().SetParam("count", amount));
        icon.set(itemsConfiguration->ResourceIcons[resource]);
    }
    count.set(amount);
    // Comes after the values are set, so that the Binders it refreshes find the new ones.
    Take(reward);
}

// -------------------------------------------------------------------------------------------------------------- offers

void ItemDisplayView::Bind(const ModelPtr<ShopOfferTemplate>& newOffer, bool force)
{
    // An existing purchase of this template takes over. Its Bind calls back with force set;
    // without that the two would call each other endlessly.
    if (newOffer && !force && newOffer->ShouldCheckDynamic())
        for (const ModelPtr<ShopOffer>& bought : DB::Dynamic().GetModels<ShopOffer>())
            if (bought->Template() == newOffer)
                return Bind(bought);

    // Here Take goes first, since it would clear the subscriptions added below. With no offer it
    // still lets go of the old one before the card is hidden.
    Take(newOffer);
    object().setActive(newOffer != nullptr);
    if (!newOffer)
        return;
    const ModelPtr<ShopOffer> base = newOffer->BaseOffer();
    count.set(1);
    displayName.set(newOffer->title);
    description.set(TextOf(newOffer->description));
    image.set(newOffer->image);
    category.set(base->Type.get());
    offer.set(base->CategoryType.get());
    badge.set(newOffer->badge);
    discount.set(newOffer->discount);
    oldPrice.set(newOffer->oldPrice);
    // Reset before the requirements are checked, because RefreshRequirements only sets Locked or
    // takes it back.
    offerState.set(ShopOfferState::None);
    IsFree.set(newOffer->isFree);
    IsAdOffer.set(false);
    ResetTimerActive.set(false);

    // newOffer is a reference, but the lambda captures a copy of the pointer, so later calls do
    // not depend on the caller's variable.
    const auto refresh = [this, newOffer] { RefreshRequirements(*newOffer); };
    refresh();
    // A new item or skill can meet a requirement while the card is open.
    if (_savegameManager)
        _savegameManager->Player()->inventoryItems.onAdd(_disposables, [refresh](auto&&...) { refresh(); });
    if (_signalBus)
        _signalBus->Subscribe<LearnedSkillSignal>(_disposables, [refresh](const auto&) { refresh(); });

    // Reads the category set above to choose the title bar.
    ShowPrice(*newOffer);
    // Without a clock, now equals the end, so the timer is inactive and its text empty.
    const DateTime now = _timeProvider ? _timeProvider->Now() : newOffer->endDate;
    IsTimerActivated.set(newOffer->endDate > now);
    RefreshTimer(newOffer->endDate, now);
}

/// Shows what is missing, or else what was needed.
void ItemDisplayView::RefreshRequirements(const ShopOfferTemplate& shown)
{
    const ModelPtr<Player> player = _savegameManager ? _savegameManager->Player() : nullptr;
    bool isAllMet = true;
    // A requirement that is met never covers one that is missing. With the item missing and the
    // skill known, the item's text stays. With both missing or both met, the skill is told, as it
    // is asked last.
    const auto need = [&](bool isMet, const std::string& what, const char* onButton) {
        if (isMet && !isAllMet)
            return;
        isAllMet = isMet;
        requirementText.set(what);
        requirementTextBtn.set("<sprite name=lock> " + LocalizedThing(onButton).GetLocalizedString());
    };
    // Without a player, the requirements count as met.
    if (const ModelPtr<Item> item = shown.RequiredItem())
        need(!player || player->HasItem(*item), "<sprite name=lock> " + item->displayName.GetLocalizedString(),
             "UI.shop_tool_required");
    if (const ModelPtr<SkillTemplate> skill = shown.RequiredSkill())
        need(!player || player->HasSkill(*skill), "<sprite name=skill> " + skill->SkillName(),
             "UI.shop_skill_required");
    requirementMet.set(isAllMet);
    // Once all is met only Locked is undone; a state such as Bought stays.
    if (!isAllMet)
        offerState.set(ShopOfferState::Locked);
    else if (offerState.get() == ShopOfferState::Locked)
        offerState.set(ShopOfferState::None);
}

void ItemDisplayView::ShowPrice(const ShopOfferTemplate& shown)
{
    for (const Ref<ResourceView>& price : _resourceView) {
        if (!price)
            continue;
        // Other categories leave the title bar as it is.
        switch (category.get()) {
        case ShopOfferType::Cash:
            price->SetTitleBarType(ResourceType::SoftCurrency);
            break;
        case ShopOfferType::Diamonds:
            price->SetTitleBarType(ResourceType::HardCurrency);
            break;
        case ShopOfferType::SkillTokens:
            price->SetTitleBarType(ResourceType::SkillTokens);
            break;
        default:
            break;
        }
        price->BindPrice(shown);
    }
}

void ItemDisplayView::Bind(const ModelPtr<ShopOffer>& bought)
{
    // Must come first, as its Take clears the subscriptions that the lines below add.
    Bind(bought->Template(), true);
    const auto refresh = [this, offer = Ref<ShopOffer>(bought.get())] { // its own subscribers must not keep it
        if (offer)
            RefreshOffer(*offer);
    };
    // Runs before the subscriptions exist, so a State set in this first pass does not start it
    // again.
    refresh();
    // RefreshRequirements changes this value, so a new item or skill reaches RefreshOffer by this
    // way.
    requirementMet.onAnyChange(_disposables, refresh);
    bought->State.onAnyChange(_disposables, refresh);
    bought->BoughtCount.onAnyChange(_disposables, refresh);
    bought->AdWatchedCount.onAnyChange(_disposables, refresh);
    if (_adsService)
        _adsService->IsRewardedAdAvailable().onAnyChange(_disposables, refresh);
    // Ticks keep the countdown current and carry the card past the moment of the reset.
    if (_timeProvider && bought->nextResetTime > _timeProvider->Now())
        _timeProvider->onTick().connect(_disposables, [refresh](DateTime) { refresh(); });
}

void ItemDisplayView::RefreshOffer(ShopOffer& bought)
{
    const ModelPtr<ShopOfferTemplate> shown = bought.Template();
    const DateTime now = _timeProvider ? _timeProvider->Now() : bought.nextResetTime;
    // The counts, state and reset time are read after this call, so a change it makes shows at
    // once.
    bought.Reopen(now);
    // With dynamic checking, maxBuyCount 1 and adCount 2, one purchase sells the offer out, but
    // this method marks it Bought only when two advertisements have been watched too.
    const bool isSoldOut = shown->ShouldCheckDynamic() && bought.BoughtCount.get() >= shown->maxBuyCount;
    const bool hasAds = bought.AdWatchedCount.get() < shown->adCount;
    if (isSoldOut && !hasAds)
        bought.State.set(ShopOfferState::Bought);

    const bool isBought = bought.State.get() == ShopOfferState::Bought;
    // A missing requirement outranks every other state. A Bought offer that has advertisements in
    // its plan shows None instead of Bought.
    if (!requirementMet.get())
        offerState.set(ShopOfferState::Locked);
    else
        offerState.set(isBought && shown->adCount > 0 ? ShopOfferState::None : bought.State.get());
    IsFree.set(shown->isFree && !isSoldOut);
    // Advertisements come in only when the purchases are used up. Without an ads service one is
    // taken to be available.
    IsAdOffer.set(isSoldOut && hasAds && (!_adsService || _adsService->IsRewardedAdAvailable().get()));

    const bool waits = bought.nextResetTime > now;
    // A reset still ahead is counted down in preference to the end of the offer.
    const DateTime end = waits ? bought.nextResetTime : shown->endDate;
    ResetTimerActive.set(waits);
    // A bought offer that waits gets its countdown in place of the price below, unless an
    // advertisement is offered there, so the separate timer is off.
    IsTimerActivated.set(waits ? !isBought : _timeProvider && end > now);
    RefreshTimer(end, now);

    std::string inPlaceOfPrice;
    // A free offer says this even while no advertisement is available; one with a price says it
    // only when IsAdOffer holds.
    if (IsAdOffer.get() || (shown->isFree && isSoldOut && hasAds))
        inPlaceOfPrice = LocalizedThing("UI.watch_ad_to_unlock");
    else if (waits && isBought)
        inPlaceOfPrice = LocalizedThing("UI.next_in_timer").SetParam("timer", TimeLeftText(bought.nextResetTime - now));
    // The price must be bound again, since an earlier refresh may have put a custom text there.
    if (inPlaceOfPrice.empty())
        return ShowPrice(*shown);
    for (const Ref<ResourceView>& price : _resourceView)
        if (price)
            price->Custom(inPlaceOfPrice);
}

void ItemDisplayView::RefreshTimer(DateTime end, DateTime now)
{
    // For a time that is over, TimeLeftText would still return its sign, so the empty text is
    // chosen here.
    timer.set(end > now ? TimeLeftText(end - now) : "");
}

} // namespace nightlatch
