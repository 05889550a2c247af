#pragma once

#include "Utils/Engine.h"
#include "engine/core/values.h"
#include "engine/scene/authored_event.h"

namespace nightlatch {

/// Finds its way through the scene, on foot or by car.
class INavigationController
{
public:
    virtual ~INavigationController() = default;

    virtual void MoveTo(Vec3 destination) = 0;
    virtual void Warp(Vec3 position) = 0;
    /// Takes the place where it is for the destination.
    virtual void ForceReachHere() = 0;

    AuthoredEvent DestinationReached;
};

/// The legs of somebody.
class INPCNavigationController : public INavigationController
{
public:
    virtual bool HasReachedDestination() const = 0; // true for somebody who stands around
    virtual Vec3 Destination() const = 0;

    // Disabled, the NPC stands still, and goes on afterwards.
    virtual void Enable() = 0;
    virtual void Disable() = 0;
};

} // namespace nightlatch
