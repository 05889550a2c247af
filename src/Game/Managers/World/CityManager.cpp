#include "Game/Managers/World/CityManager.h"

#include "Architecture/States/Binding.h"
#include "Data/World/City.h"

namespace nightlatch {

void CityManager::describe(Description& d)
{
    Component::describe(d);
    d.mark(AutoSceneBind(this));
    d.authored(NAMED(city, isPawnShop));
}

} // namespace nightlatch
