/*
 * Shows one city's fame and the timer that will reset it, and lets the player enter, watch an ad
 * or buy a new identity. Two paths feed the properties: the observer on the city's fame sets level
 * and rank, while UpdateCityView handles the timer, the ad offer and the texts. The latter runs on
 * binding, on each tick while enabled, and after an ad or a purchase. Entering is refused during a
 * scene change or a ban, and leads to the tutorial until that is finished.
 */
#include "Game/UI/Views/City/CityView.h"

#include "Architecture/States/GameStateManager.h"
#include "Backend/Ads/IAdsService.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Variables/Saved.h"
#include "Database/ITimeProvider.h"
#include "Database/Timer.h"
#include "Game/Interfaces/Player/IBanManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/UI/Utility/AdReward.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void CityView::describe(Description& d)
{
    View::describe(d);
    d.runtime(NAMED(FameLevel, FameRank, HasTimer, CanWatchAd, TimeLeft, TimeAd, NewIdCost));
    d.operation<&CityView::OnEnterCity>();
    d.operation<&CityView::OnWatchAd>();
    d.operation<&CityView::OnNewID>();
}

void CityView::onEnabled()
{
    timeProvider->onTick().connect(_viewUpdate, [this](DateTime) { UpdateCityView(); });
    UpdateCityView();
}

void CityView::ModelBound(const ModelPtr<City>& city)
{
    if (!city)
        return;
    city->fame.observe(Disposables, [this, &city = *city](int) {
        FameLevel.set(city.fameLevel().get());
        FameRank.set(city.fameRank().get());
    });
    NewIdCost.set(configProvider->Get<int>(ConfigKeys::FameResetPrice));
    UpdateCityView();
}

void CityView::UpdateCityView()
{
    const ModelPtr<City> city = Model();
    // A tick can come before a city is bound, since onEnabled connects it without looking at the
    // model.
    if (!city)
        return;
    const ModelPtr<Timer> timer = city->fameTimer.Model();
    HasTimer.set(timer != nullptr);
    // Without a timer there is nothing for an ad to shorten, so the offer goes away even if an ad
    // is ready.
    CanWatchAd.set(timer && adsService->IsRewardedAdAvailable().get());
    // Worked out from the fixed end at each update: an end at 15:30 seen at 14:00 leaves an hour
    // and a half.
    TimeLeft.set(timer ? LocalizedThing("UI.travel_reset_in")
                             .SetParam("time", HoursTextWithSeconds(timer->endTime.get() - timeProvider->Now()))
                             .GetLocalizedString()
                       : "");
    TimeAd.set(AdTime(configProvider->Get<int>(ConfigKeys::FameTimerAd)));
}

void CityView::OnWatchAd()
{
    const TimeSpan less = TimeSpan::minutes(configProvider->Get<int>(ConfigKeys::FameTimerAd));
    const ModelPtr<City> city = Model();
    trade->WatchAd(*city, [&city = *city, less, view = Ref(this)] { // he may have closed the window
        // Looked up again here and not captured, because the timer may have run out while the ad
        // played.
        if (const ModelPtr<Timer> timer = city.fameTimer.Model())
            timer->Advance(less);
        if (view)
            view->UpdateCityView();
        ShowAdReward(city, "UI.popup_ad_reward_fame_timer");
    });
}

void CityView::OnNewID()
{
    const ModelPtr<City> city = Model();
    // The lambda refers to the local city, so Pay has to run it before it returns.
    if (trade->Pay(ResourceType::HardCurrency, NewIdCost.get(), "", city->name.get(),
                   [&] { fameManager->NewID(*city); }))
        UpdateCityView();
}

void CityView::OnEnterCity()
{
    if (GameStateManager::Instance()->IsChangingScene())
        return;
    if (banManager->IsBan()) // only the pawn shop may be open to him
        return XPopup::Create(*this, XPopupNames::BannedPopup).AddToQueue();
    if (Saved().HasFinishedTutorial5Part.get())
        locationManager->GoToCity(*Model());
    else
        locationManager->GoToTutorial();
}

} // namespace nightlatch
