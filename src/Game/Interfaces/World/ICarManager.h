#pragma once

#include "Utils/Engine.h"
#include "engine/core/property.h"
#include "engine/core/property_list.h"

namespace nightlatch {

class Car;
class ICarController;

/// The cars that the player can drive, and the one that he sits in.
class ICarManager
{
public:
    virtual ~ICarManager() = default;

    /// None on foot. It follows the interaction signals.
    virtual const ReadOnlyProperty<Ref<ICarController>>& OccupiedCar() const = 0;

    virtual const PropertyList<Ref<ICarController>>& Controllers() const = 0;
    virtual void RegisterController(ICarController& controller) = 0;
    virtual void UnregisterController(ICarController& controller) = 0;
    virtual ICarController* GetController(const Car& car) const = 0; // or none
};

} // namespace nightlatch
