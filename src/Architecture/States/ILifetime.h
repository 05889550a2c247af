#pragma once

#include "Utils/Engine.h"
#include "engine/core/task.h"

namespace nightlatch {

/// A service, or a behaviour in a scene, with something to do when its state starts or ends. Those of the lowest Order
/// start first, all of one order together, and the next ones when these are done; they stop in the same order.
class ILifetime
{
public:
    virtual ~ILifetime() = default;
    /// An exception out of it ends the start of the state, and the player sees its code.
    virtual Task<> Initialize() = 0;
    /// Also called for those that were never started, because one before them failed.
    virtual void Dispose() = 0;
};

} // namespace nightlatch
