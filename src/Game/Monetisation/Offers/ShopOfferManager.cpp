/*
 * Decides which shop offers are shown, whether the player may buy one, and how it is paid and
 * handed over. A buy signal goes through RequestOfferBuy to RefusalOf and, if nothing stands
 * against it, to Pay, which ends in ProcessOffer at once, after an advertisement, or leaves the
 * matter to the store purchase. ProcessOffer counts the purchase, gives the rewards and then asks
 * for a save. The count and state of an offer live in its ShopOffer record, and an offer without a
 * record counts as never bought.
 */
#include "Game/Monetisation/Offers/ShopOfferManager.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/Binding.h"
#include "Backend/Ads/AdSignals.h"
#include "Backend/Ads/IAdsService.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Data/Factories/RewardFactory.h"
#include "Data/Factories/ShopOfferFactory.h"
#include "Data/Items/Item.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Resource.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Signals/ShopSignals.h"
#include "Data/Skills/Skill.h"
#include "Data/Utility/ListExtensions.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Monetisation/IOfferPopups.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Player/IRewardsManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Monetisation/Offers/IAPManager.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/log.h"
#include "engine/core/runtime.h"
#include "engine/ui/pointers.h"

namespace nightlatch {

namespace {

// What analytics call the way to an offer.
std::string OriginOf(const ShopOfferTemplate& offer)
{
    return offer.IsIAP() ? AnalyticsEnums::ResourceOriginIAP : AnalyticsEnums::ResourceOriginShopTools;
}

// A maxBuyCount of -1 means no limit. With a limit of 3, a record of 2 still has a unit left and a
// record of 3 has none.
bool HasUnitsLeft(const ShopOfferTemplate& offer, const ShopOffer* record)
{
    return offer.maxBuyCount == -1 || !record || record->BoughtCount.get() < offer.maxBuyCount;
}

/// After the others, one for each advertisement.
bool HasAdsLeft(const ShopOfferTemplate& offer, const ShopOffer* record)
{
    return record && record->AdWatchedCount.get() < offer.adCount;
}

// Either the state closes the offer, whatever the counts say, or both the plain units and those
// for advertisements are used up.
bool IsSoldOut(const ShopOfferTemplate& offer, const ShopOffer* record)
{
    return record && (record->State.get() != ShopOfferState::None ||
                      (!HasUnitsLeft(offer, record) && !HasAdsLeft(offer, record)));
}

} // namespace

void ShopOfferManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.on<&ShopOfferManager::RequestOfferBuy>();
    d.on<&ShopOfferManager::OnAdFailed>();
    d.operation<&ShopOfferManager::PurchaseProduct>();
}

Task<> ShopOfferManager::Initialize()
{
    // Done for all records before offers are listed, because IsSoldOut goes by the stored state
    // and does not look at the clock.
    for (const ModelPtr<ShopOffer>& record : DB::Dynamic().GetModels<ShopOffer>())
        record->Reopen(_timeProvider->Now());
    return doneTask();
}

ModelPtr<ShopOffer> ShopOfferManager::RecordOf(const ShopOfferTemplate& offer) const
{
    for (const ModelPtr<ShopOffer>& record : DB::Dynamic().GetModels<ShopOffer>())
        if (record->Model::baseModel == offer)
            return record;
    return nullptr;
}

// ------------------------------------------------------------------------------------------------- what is on offer

ModelPtr<ShopOfferTemplate> ShopOfferManager::GetPersonalizedOffer() const
{
    ModelPtr<ShopOfferTemplate> best;
    for (const ModelPtr<ShopOfferTemplate>& offer : _factory->Templates()) {
        // The highest orderInCategory wins, and on a tie the earlier template stays. IsSoldOut is
        // asked last since RecordOf walks through all records. The result is null when no personal
        // offer can be bought.
        const ModelPtr<ShopOffer> base = offer->BaseOffer();
        if (base && base->Source.get() == ShopOfferSource::PersonalOffer &&
            (!best || offer->orderInCategory > best->orderInCategory) && !IsSoldOut(*offer, RecordOf(*offer).get()))
            best = offer;
    }
    return best;
}

std::vector<ModelPtr<ShopOfferTemplate>>
ShopOfferManager::BuildOffersListFromCategory(const ShopOfferCategory& category) const
{
    const DateTime now = _timeProvider->Now();
    auto candidates = category.Offers();
    std::erase_if(candidates, [&](const ModelPtr<ShopOfferTemplate>& offer) {
        // The start itself is outside the window and the end is inside it.
        return offer->IsTimedOffer() && !(offer->startDate < now && now <= offer->endDate);
    });
    // Shuffled before the special offers are moved to the front, so that chance decides which of
    // them is kept. The partition is stable and leaves the shuffled order within both groups.
    ListExtensions::Shuffle(candidates);

    const auto isSpecial = [](const ModelPtr<ShopOfferTemplate>& offer) {
        const OfferCategory kind = offer->BaseOffer()->CategoryType.get();
        return kind == OfferCategory::SpecialForYou || kind == OfferCategory::SpecialOffer;
    };
    // One special offer at most, and before all others.
    const auto special = std::stable_partition(candidates.begin(), candidates.end(), isSpecial);
    // Drops all special offers but the first. From s1 s2 n1 n2, with the special ones in front, s1
    // n1 n2 remains.
    if (special != candidates.begin())
        candidates.erase(candidates.begin() + 1, special);
    candidates.resize(std::min(
        candidates.size(), std::size_t(std::max(category.MaxItemsInCategory, special != candidates.begin() ? 1 : 0))));
    return candidates;
}

bool ShopOfferManager::ShowOffers(const std::string& categoryName, bool regenerateBlur)
{
    return ShowOffers(
        categoryName, *this, [] {}, regenerateBlur);
}

bool ShopOfferManager::ShowOffers(const std::string& categoryName, const Owner& owner, std::function<void()> onClose,
                                  bool regenerateBlur)
{
    const ModelPtr<ShopOfferCategory> category = DB::Static().GetModelByName<ShopOfferCategory>(categoryName);
    // An unknown name is the one case in which no window is queued and the caller gets false.
    if (!category) {
        logError("[ShopOffer] Unable to find category: " + categoryName);
        return false;
    }
    return ShowOffers(*category, owner, std::move(onClose), regenerateBlur);
}

bool ShopOfferManager::ShowOffers(const ShopOfferCategory& category, const Owner& owner, std::function<void()> onClose,
                                  bool refreshBackground)
{
    // The offers are chosen now, not when the window opens, so a window that waits in the queue
    // shows the list of this moment. The owner may be gone by then; that is why its life is
    // captured instead of a reference, and onClose is connected only if it still lives.
    XPopup::Create(*this, XPopupNames::MultipleOfferPopup)
        .SetLabelsTexts({category.DisplayName})
        .OnCreated([offers = BuildOffersListFromCategory(category), life = owner.life(), onClose = std::move(onClose),
                    refreshBackground](XPopup& created) {
            auto* const view = created.object().find<IMultipleOfferPopup>();
            if (!view)
                return;
            if (refreshBackground)
                view->RefreshBackground();
            view->Fill(offers);
            if (life)
                view->OnClose().connect(*life.owner(), onClose);
        })
        .AddToQueue();
    return true;
}

// ----------------------------------------------------------------------------------------------------------- buying

LocalizedThing ShopOfferManager::RefusalOf(const ShopOfferTemplate& offer, const ShopOffer* record) const
{
    // The first reason that applies is the one the player hears. The price is checked before all
    // else because HasResource further down dereferences it; free offers and store purchases have
    // no price in resources and skip both tests.
    const ModelPtr<Resource> price = offer.Price();
    const Player& player = *_savegameManager->Player();
    if (!offer.isFree && !offer.IsIAP() && (!price || price->amount <= 0))
        return "Toasts.shop_unable_to_process_offer";
    if (record && record->State.get() == ShopOfferState::Locked)
        return "Toasts.shop_lock_state";
    if (record && record->State.get() == ShopOfferState::Bought)
        return "Toasts.shop_already_bought";
    if (const ModelPtr<Item> item = offer.RequiredItem(); item && !player.HasItem(*item))
        return LocalizedThing("Toasts.shop_required_item").SetParam("RequiredItemName", item->displayName);
    if (const ModelPtr<SkillTemplate> skill = offer.RequiredSkill(); skill && !player.HasSkill(*skill))
        return LocalizedThing("Toasts.shop_required_skill").SetParam("RequiredSkillName", skill->SkillName());
    if (!offer.isFree && !offer.IsIAP() && !_resourcesManager->HasResource(*price))
        return "Toasts.shop_not_enough_resources";
    // Pay builds on this test: a free offer that gets past it without units left has an
    // advertisement left.
    if (!HasUnitsLeft(offer, record) && !HasAdsLeft(offer, record))
        return "Toasts.shop_maximum_buy_count";
    return {};
}

void ShopOfferManager::RequestOfferBuy(const BuyShopOffer& signal)
{
    if (!signal.Offer)
        return;
    const ModelPtr<ShopOffer> record = RecordOf(*signal.Offer);
    if (record)
        record->Reopen(_timeProvider->Now()); // it may have come back while the player looked at it
    // Must follow Reopen, or a repeat offer whose time has just come would still be refused by its
    // old state.
    const LocalizedThing refusal = RefusalOf(*signal.Offer, record.get());
    if (refusal.IsEmpty())
        Pay(signal.Offer, record.get());
    else
        _toastsManager->Error(refusal);
}

void ShopOfferManager::Pay(const ModelPtr<ShopOfferTemplate>& offer, const ShopOffer* record)
{
    // Free units go first and need no advertisement. With maxBuyCount 1 and adCount 2, the first
    // is simply given and the next two cost one advertisement each.
    if (offer->isFree && HasUnitsLeft(*offer, record))
        return ProcessOffer(offer, ShopOfferProcessStatus::Ok);
    if (offer->isFree) {
        // The callback holds the offer but not the record, which is a plain pointer and may be
        // gone when the advertisement ends. ProcessOffer gets the record itself.
        if (_adsService->IsRewardedAdAvailable().get())
            _adsService->ShowRewardedAd(
                *this, [this, offer] { ProcessOffer(offer, ShopOfferProcessStatus::Ok); }, "SHOP_" + offer->name.get());
        else
            _toastsManager->Error(LocalizedThing("Toasts.ad_not_ready"));
        return;
    }
    if (offer->IsIAP())
        return _purchases->Purchase(offer->IAP.Id(), offer->Id());
    // RefusalOf has already turned away a missing price, one that is not positive and one the
    // player can't pay. The price is taken before ProcessOffer, so the save requested there
    // includes it: a price of 50 is a change of -50.
    const Resource& price = *offer->Price();
    _resourcesManager->ChangeResource(price.type, -price.amount, OriginOf(*offer), offer->name.get());
    ProcessOffer(offer, ShopOfferProcessStatus::Ok);
}

void ShopOfferManager::OnAdFailed(const AdFailed& signal)
{
    if (signal.Type == AdType::RewardedVideo)
        _toastsManager->Info(LocalizedThing("Toasts.ad_not_ready"));
}

void ShopOfferManager::PurchaseProduct(const std::string& productId)
{
    _purchases->Purchase(productId, "");
}

// Takes one unit, or one advertisement once the units are gone. With maxBuyCount 2 and adCount 1,
// the counts go to 1 and 0, then 2 and 0, then 2 and 1, and only the third purchase sets Bought.
void ShopOfferManager::Count(ShopOfferTemplate& offer, ShopOffer& record) const
{
    const int bought = record.BoughtCount.get();
    // BoughtCount is not raised yet, hence the + 1. Purchases by advertisement pass this test as
    // well, so the waiting time starts again with each of them and runs from the last one.
    if (offer.isRepeatOffer && bought + 1 >= offer.maxBuyCount)
        record.nextResetTime = _timeProvider->Now() + offer.resetTime; // before cards hear that it is sold out
    if (bought < offer.maxBuyCount)
        record.BoughtCount.set(bought + 1);
    else if (HasAdsLeft(offer, &record))
        record.AdWatchedCount.set(record.AdWatchedCount.get() + 1);
    // Only None becomes Bought, so a Locked record stays locked.
    if (record.BoughtCount.get() >= offer.maxBuyCount && !HasAdsLeft(offer, &record) &&
        record.State.get() == ShopOfferState::None)
        record.State.set(ShopOfferState::Bought);
}

// The save comes last: whatever it holds is the whole purchase.
void ShopOfferManager::ProcessOffer(const ModelPtr<ShopOfferTemplate>& offer, ShopOfferProcessStatus status)
{
    if (status != ShopOfferProcessStatus::Ok)
        return;
    ModelPtr<ShopOffer> record;
    // Offers that need no record are neither counted nor announced by the refresh signal below.
    if (offer->ShouldCheckDynamic()) {
        record = _factory->Unique(*offer);
        Count(*offer, *record);
    }
    std::vector<ModelPtr<Reward>> rewards;
    for (const ModelPtr<RewardTemplate>& each : offer->Rewards()) {
        const ModelPtr<Reward>& reward = rewards.emplace_back(_rewardFactory->Temporal(*each));
        reward->state.set(RewardState::Available);
    }
    _rewardsManager->GiveRewards(rewards, OriginOf(*offer), offer->name.get());
    // Sent after the counting and the rewards, so that whoever listens reads the final numbers.
    if (record)
        _signalBus->Fire(RefreshShopOfferSignal(offer, record));
    _signalBus->Fire(SaveGameSignal());
    _signalBus->Fire(ShopOfferBought(offer));
    the<Pointers>().finishTap(); // one tap, one purchase
}

} // namespace nightlatch
