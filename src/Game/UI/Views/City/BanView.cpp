/*
 * Shows the time left of a ban and lets the player shorten it with an ad or lift it for hard
 * currency. Ticks of the time provider and changes of the player's ban timer run UpdateBanView,
 * which reads the ban manager afresh and fills the properties. The ad and the purchase change the
 * ban through that manager and then run the same update, so the end of a ban is noticed in one
 * place. The tick is connected only while the view is enabled.
 */
#include "Game/UI/Views/City/BanView.h"

#include "Backend/Ads/IAdsService.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Binder/Binder.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Database/ITimeProvider.h"
#include "Database/LocalizedThing.h"
#include "Database/Timer.h"
#include "Game/Interfaces/Player/IBanManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/UI/Utility/AdReward.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "XGUI/Names/XPopupNames.h"
#include "XGUI/Windows/XPopup.h"

namespace nightlatch {

void BanView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(OnBanEnded));
    d.runtime(NAMED(IsBan, IsForcedUnban, CanWatchAd, BanTime, WatchAdTime, LiftPrice));
    d.operation<&BanView::OnWatchAd>();
    d.operation<&BanView::OnLiftBan>();
    d.operation<&BanView::OpenBannedPopup>();
    d.operation<&BanView::SetForcedUnban>();
}

void BanView::onCreated()
{
    BinderSourceContainer::Of(object());
}

void BanView::onStarted()
{
    savegameManager->Player()->banTimer.observe(*this, [this](const ModelPtr<Timer>&) { UpdateBanView(); });
}

void BanView::onEnabled()
{
    timeProvider->onTick().connect(_viewUpdate, [this](DateTime) { UpdateBanView(); });
    UpdateBanView();
}

void BanView::UpdateBanView()
{
    const bool isShown = banManager->IsBan() && !IsForcedUnban.get();
    if (isShown) {
        const TimeSpan left = banManager->GetTimeLeft();
        BanTime.set(LocalizedThing("UI.ban_timer_for").SetParam("time", HoursTextWithSeconds(left)));
        LiftPrice.set(GetLiftPrice(left, banManager->GetTimeLeftRatio()));
        WatchAdTime.set(AdTime(configProvider->Get<int>(ConfigKeys::BanTimeAd)));
    }
    CanWatchAd.set(isShown && adsService->IsRewardedAdAvailable().get());
    // Compared before IsBan is overwritten, so the event comes once for each fall from true to
    // false. A forced unban counts as an end here as well.
    const bool hasEnded = IsBan.get() && !isShown;
    IsBan.set(isShown);
    if (hasEnded)
        OnBanEnded.invoke();
}

int BanView::GetLiftPrice(TimeSpan timeLeft, float ratio) const
{
    if (timeLeft < TimeSpan::minutes(1))
        return configProvider->Get<int>(ConfigKeys::BanTimeCostMin);
    // With a maximum of 50, a ratio of 0.42 gives 4.2, which is rounded up to 5 tenths, so the
    // price is 25.
    const float started = std::ceil(ratio * 10) * 0.1f; // each tenth that has begun
    return int(roundHalfEven(started * float(configProvider->Get<int>(ConfigKeys::BanTimeCostMax))));
}

void BanView::SetForcedUnban(bool isForced)
{
    IsForcedUnban.set(isForced);
    UpdateBanView();
}

void BanView::OnWatchAd()
{
    if (!banManager->IsBan())
        return;
    const TimeSpan less = TimeSpan::minutes(configProvider->Get<int>(ConfigKeys::BanTimeAd));
    const ModelPtr<Player> player = savegameManager->Player();
    // The ban manager is captured by itself, so the ban gets shorter even when the view is gone by
    // then.
    trade->WatchAd(*player, [&player = *player, ban = banManager, less, view = Ref(this)] {
        ban->Advance(less);
        if (view) // he may have closed the window
            view->UpdateBanView();
        ShowAdReward(player, "UI.popup_ad_reward_ban_time");
    });
}

void BanView::OnLiftBan()
{
    // The price charged is the one last shown, not one worked out anew at the click.
    if (trade->Pay(ResourceType::HardCurrency, LiftPrice.get(), "Game", "BAN_LIFT", [this] { banManager->Lift(); }))
        UpdateBanView();
}

void BanView::OpenBannedPopup()
{
    XPopup::Create(*this, XPopupNames::BannedPopup).AddToQueue();
}

} // namespace nightlatch
