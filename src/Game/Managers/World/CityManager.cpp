/*
 * Exposes the city authored in the scene as its runtime model, and whether the scene is a pawn
 * shop.
 */
#include "Game/Managers/World/CityManager.h"

#include "Architecture/States/Binding.h"
#include "Data/World/City.h"
#include "Database/DB.h"

namespace nightlatch {

void CityManager::describe(Description& d)
{
    Component::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(city, isPawnShop));
    d.computed<&CityManager::CurrentCity>();
    d.computed<&CityManager::IsPawnShop>();
    d.operation<&ICityManager::GetCurrentCity>();
}

/// The player's own, which remembers him.
ModelPtr<City> CityManager::CurrentCity() const
{
    // Null when the scene names no city, so callers have to check.
    const ModelPtr<City> authored = city.Model();
    return authored ? ModelExtensions::Runtime(*authored) : nullptr;
}

} // namespace nightlatch
