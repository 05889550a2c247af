/*
 * Takes the player out of the occupied car by calling the exit input of the controller found below
 * it, and does nothing if either is missing.
 */
#include "Game/UI/Views/City/LeaveCar.h"

#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "engine/scene/object.h"

namespace nightlatch {

void LeaveCar(const ICarManager& cars)
{
    if (const Ref<ICarController> car = cars.OccupiedCar().get())
        if (auto* const door = car->object().findBelow<ICarInteractableController>())
            door->OnExitInput();
}

} // namespace nightlatch
