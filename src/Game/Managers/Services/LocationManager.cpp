/*
 * Changes scenes for the rest of the game. Each way picks a scene and a name for analytics, and
 * ChangeScene reports the move before handing the scene's guid to the state manager.
 */
#include "Game/Managers/Services/LocationManager.h"

#include "Architecture/States/Binding.h"
#include "Architecture/States/GameStateManager.h"
#include "Backend/Analytics/AnalyticsEnums.h"
#include "Backend/Analytics/IAnalytics.h"
#include "Configurations/SceneConfiguration.h"
#include "Data/World/City.h"
#include "engine/core/runtime.h"
#include "engine/scene/scenes.h"

namespace nightlatch {

void LocationManager::GoToHideout()
{
    ChangeScene(_sceneConfiguration->Hideout, AnalyticsEnums::HideoutScene);
}
void LocationManager::GoToPawnShop()
{
    ChangeScene(_sceneConfiguration->PawnShop, AnalyticsEnums::PawnShopScene);
}
void LocationManager::GoToTutorial()
{
    ChangeScene(_sceneConfiguration->Tutorial, AnalyticsEnums::FirstTutorialScene);
}
void LocationManager::GoToCity()
{
    ChangeScene(_sceneConfiguration->City, AnalyticsEnums::FirstCityScene);
}
void LocationManager::GoToCity(const City& city)
{
    // The city's name is added to the common one after a dash, so the report tells cities apart.
    ChangeScene(city.sceneAsset, AnalyticsEnums::FirstCityScene + (" - " + city.name.get()));
}

void LocationManager::ChangeScene(const AssetReference& scene, const std::string& name)
{
    // Reported before the change, while the current scene is still the one being left. Without
    // analytics the change goes ahead all the same.
    if (_analytics)
        _analytics->Custom(AnalyticsEnums::SceneChanged, {{ParametersName::StringValue1, the<Scenes>().current().name},
                                                          {ParametersName::StringValue2, name}});
    GameStateManager::Instance()->ChangeScene(scene.guid);
}

void LocationManager::describe(Description& d)
{
    d.mark(RegisterInState(this, GameState::Boot, AutoBindingMode::InterfacesAndSelf));
    d.operation<&LocationManager::GoToHideout>();
    d.operation<&LocationManager::GoToMainMenu>();
    d.operation<&LocationManager::GoToPawnShop>();
    d.operation<&LocationManager::GoToTutorial>();
    // GoToCity has two forms, so each must be picked by its signature.
    d.operation<method<void()>(&LocationManager::GoToCity), method<void(const City&)>(&LocationManager::GoToCity)>();
}

} // namespace nightlatch
