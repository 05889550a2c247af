#pragma once

#include "Database/ModelPtr.h"
#include "engine/core/property.h"
#include "engine/core/values.h"

namespace engine {
class Object;
}

namespace nightlatch {

class Trap;
class TrapSpawnInfo;

/// An alarm or a camera in the scene.
class ITrapController
{
public:
    virtual ~ITrapController() = default;

    virtual Object& object() const = 0;
    virtual const ReadOnlyProperty<ModelPtr<Trap>>& ModelProperty() const = 0;
    virtual void Bind(Trap& trap) = 0;
};

/// A place for one: as IItemSpawnpoint.
class ITrapSpawnpoint
{
public:
    virtual ~ITrapSpawnpoint() = default;

    virtual Object& object() const = 0;
    virtual Vec3i GetHash() const = 0;
    virtual ModelPtr<TrapSpawnInfo> GetSpawnInfo() const = 0; // or none
    virtual void BindController(ITrapController* controller) = 0;
    virtual void Rebind(TrapSpawnInfo& spawnInfo) = 0;
};

} // namespace nightlatch
