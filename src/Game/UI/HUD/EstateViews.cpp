/*
 * Shows whether the player has the passes for an estate, opens its gates, and offers a reward for
 * watching an advertisement. At the gate, a tap arrives as a signal, shows the loading panel for a
 * moment and then ends in either Open() or Deny(). One panel of four is shown at a time, and the
 * delayed steps share one set of subscriptions, so that clearing it cancels whatever is still to
 * come. The window and the advertisement view only pass values and clicks between their managers
 * and the screen.
 */
#include "Game/UI/HUD/EstateViews.h"

#include "Architecture/States/IPrefabSpawner.h"
#include "Data/Shops/Reward.h"
#include "Data/Signals/InteractionSignal.h"
#include "Database/LocalizedThing.h"
#include "Game/Interfaces/Interactions/IOpenableManager.h"
#include "Game/Interfaces/Monetisation/IRewardAdManager.h"
#include "Game/Interfaces/Services/IToastsManager.h"
#include "Game/Interfaces/World/IGateManager.h"
#include "Game/UI/HUD/EnergyInfoHandler.h"
#include "Game/UI/Utility/TimeLeftText.h"
#include "Game/UI/Views/Cards/RewardView.h"
#include "engine/core/frame.h"
#include "engine/core/runtime.h"

namespace nightlatch {

// ------------------------------------------------------------------------------------------------------- at the gate

void PremiumEstateHUDView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.on<&PremiumEstateHUDView::OnInteractionSignal>();
    d.authored(NAMED(noAccesObject, loadingObject, accesDeniedObject, accesGrantedObject));
    d.authored(NAMED(damageNumberPrefab, damageSpawnPosition));
    d.runtime(NAMED(CardsAmount, RequiredCards, HasEnoughCards));
}

void PremiumEstateHUDView::onStarted()
{
    if (_openableManager)
        _openableManager->GetUsableCounter(ToolType::PremiumEstatePass).onChange(*this, [this](int count) {
            // A drop must not rebind here. If 3 passes became 1 inside OpenGates() and this called
            // Bind(), Open() would read 1 both before and after, and no "-2" would rise.
            if (count > CardsAmount.get()) // those that he spends are told by Open()
                Bind();
        });
}

void PremiumEstateHUDView::onEnabled()
{
    Bind();
    // Comes after Bind(), so that gates which are open already win over whatever panel was
    // showing.
    if (_gateManager && _gateManager->AreGatesOpened())
        ShowOnly(accesGrantedObject);
}

void PremiumEstateHUDView::onDisabled()
{
    // Cancels a pending answer or toast, which would otherwise still come while the view is
    // hidden. The next time it is enabled it starts from the first panel again.
    _animation.clear();
    ShowOnly(noAccesObject);
}

void PremiumEstateHUDView::Bind()
{
    if (!_premiumEstatePassManager)
        return;
    CardsAmount.set(_premiumEstatePassManager->GetPassCountForCurrentCity());
    RequiredCards.set(_premiumEstatePassManager->GetRequiredPassCountForCurrentCity());
    HasEnoughCards.set(CardsAmount.get() >= RequiredCards.get());
    // Only a denial is taken back; the loading and granted panels stay as they are when passes
    // arrive.
    if (HasEnoughCards.get() && accesDeniedObject->isActive())
        ShowOnly(noAccesObject); // he may ask again
}

void PremiumEstateHUDView::OnInteractionSignal(const InteractionSignal& signal)
{
    if (signal.Type == InteractionType::Gate && isActiveAndEnabled())
        Animate();
}

void PremiumEstateHUDView::Animate()
{
    // A second tap starts the wait afresh and drops the toasts of an earlier denial that have not
    // come yet.
    _animation.clear();
    ShowOnly(loadingObject);
    the<Frame>().after(0.3f, _animation, [this] {
        // The tap may have opened them already.
        const bool mayEnter = _gateManager && (_gateManager->AreGatesOpened() || HasEnoughCards.get());
        // Entry is decided when the wait is over, with the passes held by then. It can only be
        // granted with a gate manager, which is why Open() uses it without a check.
        mayEnter ? Open() : Deny();
    });
}

void PremiumEstateHUDView::Open()
{
    ShowOnly(accesGrantedObject);
    _gateManager->OpenGates();
    // This is still the count from before the gates opened, since CardsAmount changes only in
    // Bind(). Where nothing was spent, as with gates that were open already, the difference is 0
    // and no number appears.
    const int before = CardsAmount.get();
    Bind();
    if (const int spent = before - CardsAmount.get(); spent > 0)
        SpawnDamageNumber(spent);
}

void PremiumEstateHUDView::Deny()
{
    ShowOnly(accesDeniedObject);
    if (!_toastsManager)
        return;
    // Both delays run from the denial, so the hint where to get passes follows the error by 0.1
    // seconds.
    the<Frame>().after(0.2f, _animation,
                       [this] { _toastsManager->Error(LocalizedThing("Toasts.not_enough_access_cards")); });
    the<Frame>().after(0.3f, _animation, [this] {
        _toastsManager->Info(LocalizedThing("Toasts.get_access_card_from_event_or_special_shop"));
    });
}

void PremiumEstateHUDView::SpawnDamageNumber(int passes)
{
    Object& number = _prefabSpawner->SpawnInstant(damageNumberPrefab, damageSpawnPosition.get());
    // The prefab must have a FloatingNumber on it, as the result is used unchecked.
    number.find<FloatingNumber>()->Show("-" + std::to_string(passes));
}

void PremiumEstateHUDView::ShowOnly(const Ref<Object>& panel)
{
    // Exactly the given panel ends up active; all four must be assigned.
    for (const Ref<Object>& each : {noAccesObject, loadingObject, accesDeniedObject, accesGrantedObject})
        each->setActive(each == panel);
}

// ------------------------------------------------------------------------------------------------------- in a window

void EstateGatePopup::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.runtime("PassCount", {passCount});
    d.operation<&EstateGatePopup::OnUsePassButtonClicked>();
}

void EstateGatePopup::Bind()
{
    // The count is taken once for each call and is not followed afterwards, so a later change
    // shows only after another Bind().
    if (_premiumEstatePassManager)
        passCount.set(_premiumEstatePassManager->GetPassCountForCurrentCity());
}

void EstateGatePopup::OnUsePassButtonClicked()
{
    if (_gateManager && passCount.get() > 0)
        _gateManager->OpenGates();
}

// --------------------------------------------------------------------------------------------------- advertisements

void RewardAdView::describe(Description& d)
{
    ArchitectureBehaviour::describe(d);
    d.authored(NAMED(rewardView));
    d.runtime(NAMED(IsAdAvailable, TimeLeftString));
    d.operation<&RewardAdView::OnClickWatch>();
}

void RewardAdView::onStarted()
{
    // Without a manager the properties keep their defaults and a click does nothing.
    if (!rewardAdManager)
        return;
    rewardAdManager->IsAdAvailable().observe(*this, [this](bool isAvailable) { IsAdAvailable.set(isAvailable); });
    rewardAdManager->Reward().observe(*this, [this](const ModelPtr<RewardTemplate>& reward) {
        if (rewardView)
            rewardView->Bind(reward);
    });
    rewardAdManager->TimeLeft().observe(*this, [this](const TimeSpan& left) { TimeLeftString.set(HoursText(left)); });
}

void RewardAdView::OnClickWatch()
{
    if (rewardAdManager)
        rewardAdManager->Watch();
}

} // namespace nightlatch
