#pragma once

namespace nightlatch {

class City;

/// Takes the player to another place: each call begins a change of scene, and throws std::logic_error while one is
/// under way.
class ILocationManager
{
public:
    virtual ~ILocationManager() = default;

    virtual void GoToHideout() = 0;
    virtual void GoToPawnShop() = 0;
    virtual void GoToTutorial() = 0;
    /// The first city.
    virtual void GoToCity() = 0;
    virtual void GoToCity(const City& city) = 0;
};

} // namespace nightlatch
