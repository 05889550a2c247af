#pragma once

#include "Game/Interfaces/Services/ILocationManager.h"
#include "Utils/Engine.h"
#include "engine/core/inject.h"
#include "engine/core/owner.h"

#include <string>

namespace engine {
class Description;
}

namespace nightlatch {

class AssetReference;
class IAnalytics;
class SceneConfiguration;

/// The ways from one scene to another. Only the pause window and the first nights go without it.
class LocationManager final : public Owner, public ILocationManager
{
public:
    void GoToHideout() override;
    /// To the hideout: the menu's scene is only for the start.
    void GoToMainMenu() { GoToHideout(); }
    void GoToPawnShop() override;
    void GoToTutorial() override;
    void GoToCity() override;
    void GoToCity(const City& city) override;

    void describe(Description& d);

private:
    void ChangeScene(const AssetReference& scene, const std::string& name);

    Inject<SceneConfiguration> _sceneConfiguration;
    InjectOptional<IAnalytics> _analytics;
};

} // namespace nightlatch
