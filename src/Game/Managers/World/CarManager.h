#pragma once

#include "Game/Interfaces/World/ICarManager.h"

namespace engine {
class Description;
}

namespace nightlatch {

struct InteractionSignal;

class CarManager final : public Owner, public ICarManager
{
public:
    const ReadOnlyProperty<Ref<ICarController>>& OccupiedCar() const override { return _occupiedCar; }
    const PropertyList<Ref<ICarController>>& Controllers() const override { return _controllers; }
    void RegisterController(ICarController& controller) override;
    void UnregisterController(ICarController& controller) override;
    ICarController* GetController(const Car& car) const override;

    void describe(Description& d);

private:
    void OnInteractionSignal(const InteractionSignal& signal);

    PropertyList<Ref<ICarController>> _controllers;
    Property<Ref<ICarController>> _occupiedCar;
};

} // namespace nightlatch
