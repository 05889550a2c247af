/*
 * Keeps the market's requests in the dynamic database up to date and works out what the player can
 * sell there. RefreshOffers runs at Initialize and from the tick handler: it renews tutorial
 * requests, deletes those that are over, adds new ones from the templates and ends with
 * UpdateKnowledge. HasItemsForSell reads the status set there, so its answer about requests is as
 * fresh as the last UpdateKnowledge. Goods is built anew on each call from the shops, the saved
 * progress and the active mission.
 */
#include "Game/Monetisation/Offers/RuzuvOdaOffersManager.h"

#include "Architecture/States/Binding.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Factories/RuzuvOdaOfferFactory.h"
#include "Data/Items/Item.h"
#include "Data/Items/ItemSpawnInfo.h"
#include "Data/Missions/MissionNew.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Shops/Shop.h"
#include "Data/Utility/ListExtensions.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Database/Found.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Missions/IMissionNewManager.h"

namespace nightlatch {

namespace {

constexpr double RefreshPeriod = 60; // seconds

bool IsOfTutorial(const RuzuvOdaOfferTemplate& request)
{
    // Works on a copy, since the letters are changed in place. The letter is taken as unsigned
    // char because std::tolower is undefined for negative values.
    std::string name = request.name.get();
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return name.find("tutorial") != name.npos;
}

// A special offer is open for OfferDuration before FinishDate: with a finish on day 10 and a
// duration of 3 days it begins on day 7. A duration of zero means that it has no beginning to wait
// for.
bool HasBegun(const RuzuvOdaOfferTemplate& special, DateTime now)
{
    return special.OfferDuration == TimeSpan() || now >= special.FinishDate - special.OfferDuration;
}

bool IsOver(const RuzuvOdaOffer& request, DateTime now)
{
    const ModelPtr<RuzuvOdaOfferTemplate> source = request.Template();
    if (!source)
        return true;
    if (request.Type == RuzuvOdaOfferType::Normal)
        return IsTimeUp(now, source->OfferDuration, request.expireTime, request.plannedExpireTime);
    // Who has answered a special one has done so until it comes again, even if the clock was ahead for a while.
    const bool isAnswered = request.status.get() == OfferStatus::Sold && source->FinishDate <= request.expireTime.get();
    // A sold special request stays as the mark that it was answered. If it expires on day 10 and
    // the template finishes on day 10, it is kept even on day 12; once the template finishes on
    // day 20, the mark no longer holds and the request is over from day 10.
    return !isAnswered && (now >= request.expireTime.get() || !HasBegun(*source, now));
}

} // namespace

void RuzuvOdaOffersManager::describe(Description& d)
{
    d.mark(RegisterInState(this, walkingStates));
    d.mark(Order{1});
    d.computed<&RuzuvOdaOffersManager::HasItemsForSell>();
}

Task<> RuzuvOdaOffersManager::Initialize()
{
    RefreshOffers();
    // The closure keeps its own time of the last refresh and moves it only when it refreshes. A
    // clock set back by an hour gives 3600 seconds, so the next tick at home refreshes instead of
    // waiting for the old time to return.
    _timeProvider->onTick().connect(*this, [this, last = _timeProvider->Now()](DateTime now) mutable {
        const double passed = std::abs((now - last).totalSeconds()); // the clock may be turned back
        if (Global().CurrentGameState.get() != GameState::Hideout || passed < RefreshPeriod)
            return;
        last = now;
        RefreshOffers();
    });
    return doneTask();
}

void RuzuvOdaOffersManager::RefreshOffers()
{
    const auto templates = _factory->Templates();
    if (!Saved().HasFinishedTutorial5Part.get())
        for (const ModelPtr<RuzuvOdaOfferTemplate>& each : templates)
            if (IsOfTutorial(*each)) {
                const ModelPtr<RuzuvOdaOffer> request = _factory->Unique(*each);
                _factory->RefreshExpirationTime(*request);
                request->IsTutorialOffer = true;
            }

    const DateTime now = _timeProvider->Now(); // only here, or what was just renewed would seem to end too late
    // Each normal request that survives takes one place, a tutorial one too if it is of the normal
    // type. With 5 configured and 3 left, 2 are wanted.
    int wanted = _config->Get<int>(ConfigKeys::RuzuvOdaNormalCount);
    for (const ModelPtr<RuzuvOdaOffer>& request : DB::Dynamic().GetModels<RuzuvOdaOffer>())
        if (IsOver(*request, now))
            DB::Dynamic().Delete(*request);
        else if (request->Type == RuzuvOdaOfferType::Normal)
            --wanted;

    std::vector<ModelPtr<RuzuvOdaOfferTemplate>> normal;
    for (const ModelPtr<RuzuvOdaOfferTemplate>& each : templates)
        if (each->OfferType() == RuzuvOdaOfferType::Special) {
            if (each->FinishDate > now && HasBegun(*each, now))
                _factory->Unique(*each);
        } else if (!IsOfTutorial(*each))
            normal.push_back(each);
    ListExtensions::Shuffle(normal);
    // The count goes below zero when more requests survive than are configured. It is raised to 0
    // before the cast, as a negative number would become a huge size and let every template
    // through.
    normal.resize(std::min(normal.size(), std::size_t(std::max(wanted, 0))));
    for (const ModelPtr<RuzuvOdaOfferTemplate>& each : normal)
        _factory->Unique(*each);
    UpdateKnowledge();
}

void RuzuvOdaOffersManager::UpdateKnowledge()
{
    const ModelPtr<Player> player = _saveGame->Player();
    for (const ModelPtr<RuzuvOdaOffer>& request : DB::Dynamic().GetModels<RuzuvOdaOffer>()) {
        // Sold is final here; overwriting it would put an answered request back on the market and
        // undo the test in IsOver.
        if (request->status.get() == OfferStatus::Sold)
            continue;
        const auto source = request->Template();
        const ModelPtr<Item> item = source ? source->TargetItem() : nullptr;
        request->status.set(item && player->GetItemToSell(*item) ? OfferStatus::Known : OfferStatus::Unknown);
    }
}

std::vector<ModelPtr<ShopItemTemplate>> RuzuvOdaOffersManager::Goods() const
{
    auto goods = Shop::ItemsOf("RuzuvOda", "Unable to find RuzuvOda Shop Model when opening RuzuvOda.");
    if (!Saved().HasFinishedMission1.get())
        std::ranges::copy(
            Shop::ItemsOf("RuzuvOdaTutorial",
                          "Unable to find Tutorial RuzuvOda Shop Model when opening RuzuvOda during tutorial."),
            std::back_inserter(goods));
    std::vector<ModelPtr<Item>> forMission;
    if (const ModelPtr<MissionNew> mission = _missionManager ? _missionManager->ActiveMission() : nullptr)
        for (const ModelPtr<ItemSpawnInfo>& info : mission->SpawnPoints())
            for (const ModelPtr<ItemTemplate>& item : Found(info->GetPossibleItems()))
                forMission.push_back(item->baseModel.Model());
    // Goods tied to a mission stay only if their item can spawn in the active one. Without an
    // active mission the list is empty, so all of them go.
    std::erase_if(goods, [&forMission](const ModelPtr<ShopItemTemplate>& good) {
        return good->requiredMission.Model() && std::ranges::find(forMission, good->Item()) == forMission.end();
    });
    std::ranges::stable_sort(goods, {}, [](const auto& good) { return good->orderInShop.get(); });
    return goods;
}

bool RuzuvOdaOffersManager::HasItemsForSell() const
{
    const auto isRequested = [](const ModelPtr<RuzuvOdaOffer>& request) {
        return request->status.get() == OfferStatus::Known;
    };
    const auto isHeld = [player = _saveGame->Player()](const ModelPtr<ShopItemTemplate>& good) {
        const ModelPtr<Item> item = good->Item();
        return item && player->GetItemToSell(*item);
    };
    // Goods, the costly part, is built only when no request is Known.
    return std::ranges::any_of(DB::Dynamic().GetModels<RuzuvOdaOffer>(), isRequested) ||
           std::ranges::any_of(Goods(), isHeld);
}

} // namespace nightlatch
