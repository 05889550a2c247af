/*
 * Adds the car, city, gate and estate pass managers to the type registry in a single call.
 */
#include "Game/Managers/City/RegisterTypes.h"

#include "Game/Managers/City/CarManager.h"
#include "Game/Managers/City/CityManager.h"
#include "Game/Managers/City/GateManager.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterCityManagers(Types& types)
{
    types.add<CarManager, CityManager, GateManager, PremiumEstatePassManager>();
}

} // namespace nightlatch
