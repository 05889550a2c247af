/*
 * Adds the vehicle components to the type registry that the caller hands over. Only classes named
 * in the two calls are added here, so a further component needs both its include and its name in a
 * list.
 */
#include "Game/Controllers/Vehicles/RegisterTypes.h"

#include "Game/Controllers/Vehicles/CarController.h"
#include "Game/Controllers/Vehicles/CarInteractableController.h"
#include "Game/Controllers/Vehicles/CarNavigation.h"
#include "Game/Controllers/Vehicles/DrivingAudio.h"
#include "Game/Controllers/Vehicles/MappedCarInputProvider.h"
#include "Game/Controllers/Vehicles/PoliceCarController.h"
#include "Game/Controllers/Vehicles/RollingWheels.h"
#include "Game/Controllers/Vehicles/WheelController.h"
#include "engine/core/types.h"

namespace nightlatch {

void RegisterVehicleControllers(Types& types)
{
    types.add<WheelController, CarController, MappedCarInputProvider, CarInteractableController, CarNavigation>();
    types.add<PoliceCarController, RollingWheels, DrivingAudio>();
}

} // namespace nightlatch
