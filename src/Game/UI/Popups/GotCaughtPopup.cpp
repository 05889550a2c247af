#include "Game/UI/Popups/GotCaughtPopup.h"

#include "Backend/Ads/IAdsService.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/World/City.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/ICityManager.h"
#include "Game/Interfaces/World/IPoliceManager.h"
#include "Game/UI/Utility/AdReward.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "XGUI/Windows/XPopup.h"
#include "engine/core/runtime.h"
#include "engine/input/input.h"
#include "engine/scene/object.h"
#include "engine/ui/rect_transform.h"

namespace nightlatch {

namespace {

constexpr float PhoneWidth = 1280; // or more, in units of the canvas
constexpr float FromTop = 50;      // there is a sign on the window's upper edge

} // namespace

void GotCaughtPopup::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(window));
    d.runtime(NAMED(BanTime, BailPrice, CanBailAd, HasCard));
    d.operation<&GotCaughtPopup::GoToJail>();
    d.operation<&GotCaughtPopup::PayBill>();
    d.operation<&GotCaughtPopup::UseCard>();
    d.operation<&GotCaughtPopup::WatchAd>();
}

void GotCaughtPopup::onStarted()
{
    XPopupBehaviour::onStarted();
    LeaveRoomForThumbs();
    const TimeSpan time = TimeSpan::minutes(configProvider->Get<int>(ConfigKeys::BanTime));
    BanTime.set(savegameManager->Player()->IsLetGo()
                    ? LocalizedThing("UI.let_go")
                    : LocalizedThing("UI.ban_timer_for").SetParam("time", HoursText(time)));
    BailPrice.set(BillPrice());
    HasCard.set(resourcesManager->GetOutOfJailCards() > 0);
    BindProperty(adsService->IsRewardedAdAvailable(),
                 [this](bool isAvailable) { CanBailAd.set(isAvailable && !_adWatched); });
}

/// On a tablet, buttons in the middle of the screen are where the thumbs rest.
void GotCaughtPopup::LeaveRoomForThumbs()
{
    if (!the<Input>().isMobile || find<RectTransform>()->size().x >= PhoneWidth)
        return;
    window->setAnchors({0.5f, 1}, {0.5f, 1});
    window->setPivot({0.5f, 1});
    window->setAnchoredPosition({0, -FromTop});
}

int GotCaughtPopup::BillPrice() const
{
    const int fame = cityManager->CurrentCity()->fame.get();
    return configProvider->Get<int>("BanBillFame" + std::to_string(clamp(fame / 10, 0, 9) * 10));
}

void GotCaughtPopup::GoToJail()
{
    policeManager->PlayerGoToJail();
    Popup()->Hide();
}

void GotCaughtPopup::PayBill()
{
    if (resourcesManager->GetPlayerMoney() < BailPrice.get())
        return toastsManager->Error(LocalizedThing("Toasts.no_money"));
    resourcesManager->AddPlayerMoney(-BailPrice.get(), "GotCaught", "Bail");
    policeManager->PlayerPaidBail();
    Popup()->Hide();
}

void GotCaughtPopup::UseCard()
{
    if (!HasCard.get())
        return;
    resourcesManager->AddOutOfJailCards(-1, "GotCaught", "OOJ");
    policeManager->PlayerUsedOutOfJailCard();
    Popup()->Hide();
}

void GotCaughtPopup::WatchAd()
{
    if (CanBailAd.get())
        adsService->ShowRewardedAd(
            *this, [this] { HalveBail(); }, "");
}

void GotCaughtPopup::HalveBail()
{
    _adWatched = true;
    CanBailAd.set(false);
    BailPrice.set(BailPrice.get() / 2);
    ShowAdReward(*this, "UI.popup_ad_reward_bail_price");
}

} // namespace nightlatch
