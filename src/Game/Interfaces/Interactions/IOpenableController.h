#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property.h"

namespace engine {
class Object;
}

namespace nightlatch {

class Openable;

/// A door, window, safe or gate in the scene. It is an IInteractable too.
class IOpenableController
{
public:
    virtual ~IOpenableController() = default;

    virtual Object& object() const = 0;
    virtual const ReadOnlyProperty<ModelPtr<Openable>>& PropertyModel() const = 0;
    /// Makes it another openable: that very one, or with `instantiate` one of that kind, which is new unless it was one
    /// before in this visit.
    virtual void Rebind(Openable& openable, bool instantiate) = 0;

    // They take a while. Without interaction nobody is told: that is how residents go through.
    virtual bool IsOpen() const = 0;
    virtual void OpenDoors(bool withInteraction) = 0;
    virtual void CloseDoors(bool withInteraction) = 0;
};

/// A way through, into a house or out of it. It is an IInteractable too.
class IEnterableController
{
public:
    virtual ~IEnterableController() = default;

    /// The door or window that must be open; none for a way that is always free.
    virtual IOpenableController* OpenableDependency() const = 0;
    virtual Object* InsideSpawnpoint() const = 0;
    virtual Object* OutsideSpawnpoint() const = 0;
};

/// A gate of the premium estate. It is an IInteractable too.
class IGateController
{
public:
    virtual ~IGateController() = default;
    virtual void OpenGate() = 0;
};

} // namespace nightlatch
