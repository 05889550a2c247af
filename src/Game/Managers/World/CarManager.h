/*
 * Joins the shared controller list with one observable property for the occupied car.
 * ControllerList supplies registration and search; the override of UnregisterController adds the
 * clearing of the occupied car.
 */
#pragma once

#include "Game/Interfaces/World/ICarController.h"
#include "Game/Interfaces/World/ICarManager.h"
#include "Game/Managers/World/ControllerList.h"

namespace engine {
class Description;
}

namespace nightlatch {

struct InteractionSignal;

class CarManager final : public Owner, public ControllerList<ICarManager, ICarController>
{
public:
    const ReadOnlyProperty<Ref<ICarController>>& OccupiedCar() const override { return _occupiedCar; }
    const PropertyList<Ref<ICarController>>& Controllers() const override { return _controllers; }
    void UnregisterController(ICarController& controller) override;
    ICarController* GetController(const Car& car) const override;

    void describe(Description& d);

private:
    void OnInteractionSignal(const InteractionSignal& signal);

    // Null while no car is occupied; otherwise set from the list of controllers.
    Property<Ref<ICarController>> _occupiedCar;
};

} // namespace nightlatch
