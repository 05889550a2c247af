#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class Car;

/// A car that the player can drive.
class ICarController
{
public:
    virtual ~ICarController() = default;

    virtual Object& object() const = 0;
    virtual ModelPtr<Car> Model() const = 0;
    virtual void Bind(Car& car) = 0;

    /// Throws std::logic_error when the player sits in a car already.
    virtual bool Enter() = 0;
    virtual bool Exit() = 0; // false when he does not sit in this one

    virtual float CurrentAcceleration() const = 0; // of the motor; 0 while it idles, below 0 backwards
    virtual Vec3 CurrentVelocity() const = 0;      // metres a second
    virtual bool LightsState() const = 0;
    /// They shine only while the player sits in it.
    virtual void SetLightsState(bool isOn) = 0;
};

/// The door of a car that the player can drive, somewhere below it. It is an IInteractable too.
class ICarInteractableController
{
public:
    virtual ~ICarInteractableController() = default;
    /// The player gets out, if he sits in this one.
    virtual void OnExitInput() = 0;
};

} // namespace nightlatch
