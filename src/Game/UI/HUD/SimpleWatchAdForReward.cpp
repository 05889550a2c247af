/*
 * Offers diamonds for watching a rewarded ad. From onStarted on, the label follows the texts and
 * IsAdAvailable follows the ads service. A click starts the ad through ITrade, and the callback
 * given to it adds the diamonds.
 */
#include "Game/UI/HUD/SimpleWatchAdForReward.h"

#include "Backend/Ads/IAdsService.h"
#include "Database/LocalizedThing.h"
#include "Game/Interfaces/Player/IPlayerResourcesManager.h"
#include "Game/Interfaces/Player/ITrade.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "engine/core/runtime.h"
#include "engine/text/texts.h"
#include "engine/ui/text.h"

namespace nightlatch {

void SimpleWatchAdForReward::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(rewardInDiamonds, rewardText));
    d.runtime(NAMED(IsAdAvailable));
    d.operation<&SimpleWatchAdForReward::OnClick>();
}

void SimpleWatchAdForReward::onStarted()
{
    const auto show = [this] {
        rewardText->text = LocalizedThing("UI.watch_ad_for_diamonds").SetParam("count", rewardInDiamonds);
    };
    show();
    the<Texts>().changed.connect(*this, show);
    // Without an ads service IsAdAvailable keeps its initial value.
    if (_adsService)
        _adsService->IsRewardedAdAvailable().observe(*this,
                                                     [this](bool isAvailable) { IsAdAvailable.set(isAvailable); });
}

void SimpleWatchAdForReward::OnClick()
{
    // Asks the service directly at the moment of the click. A missing service and an ad that isn't
    // ready end in the same toast, provided there is a toasts manager.
    if (_adsService && _adsService->IsRewardedAdAvailable().get())
        _trade->WatchAd(*this, [this] { _resourcesManager->AddPlayerDiamonds(rewardInDiamonds, "", ""); });
    else if (_toastsManager)
        _toastsManager->Info(LocalizedThing("Toasts.ad_not_ready"));
}

} // namespace nightlatch
