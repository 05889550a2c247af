#pragma once

#include "Architecture/States/GameState.h"
#include "Game/UI/Base/XBaseViewBehaviour.h"
#include "engine/core/dates.h"

namespace engine {
class Text;
}

namespace nightlatch {

class IAdsService;
class IAnalytics;
class ICarManager;
class IConfigProvider;
class IDestroyedItemsManager;
class ILocationManager;
class ISavegameManager;
class IStolenItemsManager;
class IStolenMoneyManager;
class ITimeOnSceneManager;
class ITimeProvider;
class XButton;

/// Where the car drives next. From a city there is no way back: whoever is asked there has got away with what he took.
class ChooseDestinationHandler final : public XPopupBehaviour
{
public:
    void GoToPawnShop();
    void GoToHideout();
    void GoToCity(); // to the first nights' street while the player still learns

    // The tutorial points at a place.
    void EnableCityHighlight();
    void EnableHideoutHighlight();
    void EnablePawnShopHighlight();
    void EnableBackHighlight(); // he had better stay

    void describe(Description& d);

    std::function<void()> callback; // before the way there begins

protected:
    void onStarted() override;

private:
    void RefreshButtonsState();
    void ApplyLoot();
    bool Choose(GameState destination, const std::string& sceneName);
    void ReportProgression(const std::string& sceneName);
    void ShowInterstitial();

    Inject<ILocationManager> _sceneConfiguration;
    Inject<ISavegameManager> _savegameManager;
    Inject<ITimeProvider> _timeProvider;
    Inject<ICarManager> _carManager;
    Inject<IConfigProvider> _configProvider;
    Inject<IAnalytics> _analytics;
    Inject<IAdsService> _adsService;
    // Only where something can be stolen:
    InjectOptional<IStolenItemsManager> _stolenItemsManager;
    InjectOptional<IStolenMoneyManager> _stolenMoneyManager;
    InjectOptional<IDestroyedItemsManager> _destroyedItemsManager;
    InjectOptional<ITimeOnSceneManager> _timeOnSceneManager;

    Ref<Text> cityButtonLabel;
    Ref<XButton> backButton, cityButton, pawnShopButton, hideoutButton;
    Ref<Object> cityHighlight, pawnShopHighlight, hideoutHighlight, backHighlight;
    Ref<Object> cityIndicator, pawnShopIndicator, hideoutIndicator; // "you are here"

    GameState _currentState = GameState::None;
    TimeSpan _timeOnScene;
    bool destinationChoosen = false;
};

} // namespace nightlatch
