/*
 * Offers the places the car can drive to and starts the drive to the one chosen. On start it
 * records the current state and the time on the scene, which the later signal carries, sets up the
 * buttons, and applies the loot if it opens in the city. The three Go methods pass through Choose,
 * which refuses a second choice, and only then ask the location manager to change the scene. If
 * the popup is hidden with no choice made, the player leaves the car instead.
 */
#include "Game/UI/Views/City/ChooseDestinationHandler.h"

#include "Architecture/Signal/SignalBus.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Ads/IAdsService.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Backend/Config/ConfigKeys.h"
#include "Backend/Config/IConfigProvider.h"
#include "Data/Player/Player.h"
#include "Data/Savegame/ISavegameManager.h"
#include "Data/Signals/GameSignals.h"
#include "Data/Variables/Global.h"
#include "Data/Variables/Saved.h"
#include "Database/ITimeProvider.h"
#include "Game/Interfaces/Heist/HeistLoot.h"
#include "Game/Interfaces/Services/ILocationManager.h"
#include "Game/Interfaces/World/SceneTime.h"
#include "Game/UI/Views/City/LeaveCar.h"
#include "XGUI/Windows/XPopup.h"
#include "XGUI/XButton.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"
#include "engine/ui/text.h"

namespace nightlatch {

void ChooseDestinationHandler::describe(Description& d)
{
    XPopupBehaviour::describe(d);
    d.authored(NAMED(cityButtonLabel, backButton, cityButton, pawnShopButton, hideoutButton));
    d.authored(NAMED(cityHighlight, pawnShopHighlight, hideoutHighlight, backHighlight));
    d.authored(NAMED(cityIndicator, pawnShopIndicator, hideoutIndicator));
    d.operation<&ChooseDestinationHandler::GoToPawnShop>();
    d.operation<&ChooseDestinationHandler::GoToHideout>();
    d.operation<&ChooseDestinationHandler::GoToCity>();
    d.operation<&ChooseDestinationHandler::EnableCityHighlight>();
    d.operation<&ChooseDestinationHandler::EnableHideoutHighlight>();
    d.operation<&ChooseDestinationHandler::EnablePawnShopHighlight>();
    d.operation<&ChooseDestinationHandler::EnableBackHighlight>();
}

void ChooseDestinationHandler::onStarted()
{
    XPopupBehaviour::onStarted();
    // Taken once, so that the buttons, the loot and the scene signal speak of the same place even
    // if the global state changes later.
    _currentState = Global().CurrentGameState.get();
    if (_timeOnSceneManager)
        _timeOnScene = _timeOnSceneManager->GetTimeOnScene();
    RefreshButtonsState();
    cityButtonLabel->text = Saved().HasFinishedTutorial5Part.get() ? "Zarovavod" : "101 Smith's";

    // Only in the pawn shop and the hideout can the popup be dismissed; anywhere else the player
    // has to pick a place.
    const bool canStay = _currentState == GameState::PawnShop || _currentState == GameState::Hideout;
    Popup()->hideOnOverlayClick = Popup()->hideOnBackButton = canStay;
    backButton->object().setActive(canStay);
    Popup()->onHide.engineEvent.connect(*this, [this] {
        if (!destinationChoosen)
            LeaveCar(*_carManager);
    });
    if (_currentState == GameState::City)
        ApplyLoot();
}

void ChooseDestinationHandler::RefreshButtonsState()
{
    // The button of the place he is in can't be pressed and its indicator is lit instead. The
    // others depend on isOpen: a jailed player can't pick the city, but the hideout stays open to
    // him, and so does the pawn shop once its tutorial is done.
    const auto show = [this](GameState place, XButton& button, Object& indicator, bool isOpen = true) {
        button.setInteractable(isOpen && _currentState != place);
        indicator.setActive(_currentState == place);
    };
    const bool isInJail = _savegameManager->Player()->BanTimeLeft(_timeProvider->Now()) > TimeSpan();
    show(GameState::City, *cityButton, *cityIndicator, !isInJail);
    show(GameState::Hideout, *hideoutButton, *hideoutIndicator);
    show(GameState::PawnShop, *pawnShopButton, *pawnShopIndicator, Saved().HasFinishedTutorialPawnShop.get());
}

// Each of these four methods switches one highlight on and leaves the others as they are, so
// several can be lit at once.
void ChooseDestinationHandler::EnableCityHighlight()
{
    cityHighlight->setActive(true);
}
void ChooseDestinationHandler::EnableHideoutHighlight()
{
    hideoutHighlight->setActive(true);
}
void ChooseDestinationHandler::EnablePawnShopHighlight()
{
    pawnShopHighlight->setActive(true);
}
void ChooseDestinationHandler::EnableBackHighlight()
{
    backHighlight->setActive(true);
}

void ChooseDestinationHandler::ApplyLoot()
{
    // These managers are optional injections, so each is checked by itself; a scene may have one
    // and lack another.
    if (_stolenItemsManager)
        _stolenItemsManager->ApplyStolen();
    if (_stolenMoneyManager)
        _stolenMoneyManager->ApplyStolen();
    if (_destroyedItemsManager)
        _destroyedItemsManager->ApplyDestroyed();
}

/// False when the player is on his way already.
bool ChooseDestinationHandler::Choose(GameState destination, const std::string& sceneName)
{
    // The flag stops a second click on this popup, the manager's answer a click while a scene
    // change begun elsewhere is under way.
    if (destinationChoosen || GameStateManager::Instance()->IsChangingScene())
        return false;
    // Set before the popup is hidden, because the onHide handler reads it; otherwise the player
    // would get out of the car he is about to drive.
    destinationChoosen = true;
    if (callback)
        callback();
    Popup()->HideInstant();
    signalBus->Fire(ChangeSceneSignal(_currentState, destination, _timeOnScene));
    ReportProgression(sceneName);
    return true;
}

void ChooseDestinationHandler::GoToPawnShop()
{
    if (!Choose(GameState::PawnShop, "PawnShop"))
        return;
    _sceneConfiguration->GoToPawnShop();
    ShowInterstitial();
}

void ChooseDestinationHandler::GoToHideout()
{
    if (!Choose(GameState::Hideout, "Hideout"))
        return;
    _sceneConfiguration->GoToHideout();
    ShowInterstitial();
}

void ChooseDestinationHandler::GoToCity()
{
    // Read once, so that the scene reported and the scene loaded agree.
    const bool hasLearned = Saved().HasFinishedTutorial5Part.get();
    if (!Choose(GameState::City, hasLearned ? "City" : "Tutorial"))
        return;
    if (hasLearned)
        _sceneConfiguration->GoToCity();
    else
        _sceneConfiguration->GoToTutorial();
}

void ChooseDestinationHandler::ReportProgression(const std::string& sceneName)
{
    const auto report = [this](AnalyticsProgressionStatus status, const std::string& scene) {
        _analytics->Report(EventTypes::Progress, {{"status", status}, {"type", "scene"}, {"sub_type", scene}});
    };
    // The scene being left is named by the engine's current scene, so this has to run before the
    // change. That is why Choose reports and its callers load the new scene afterwards.
    report(AnalyticsProgressionStatus::Complete, the<Scenes>().current().name);
    report(AnalyticsProgressionStatus::Start, sceneName);
}

/// Not for those who still learn, and not after each trip.
void ChooseDestinationHandler::ShowInterstitial()
{
    const ModelPtr<Player> player = _savegameManager->Player();
    const DateTime now = _timeProvider->Now();
    // Worked out before the ad runs, so the time spent watching counts towards the delay: with 300
    // seconds, an ad asked for at 12:00 sets nextInterstitial to 12:05 even if its callback comes
    // at 12:01.
    const DateTime next = now + TimeSpan::seconds(_configProvider->Get<int>(ConfigKeys::InterstitialDelay));
    if (!Saved().HasFinishedTutorial5Part.get() || now <= NoLaterThan(next, player->nextInterstitial))
        return;
    // The popup is gone when it has been seen.
    _adsService->ShowInterstitial(
        *player, [player = player.get(), next] { player->nextInterstitial.set(next); }, "");
}

} // namespace nightlatch
