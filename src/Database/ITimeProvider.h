#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"
#include "engine/core/event.h"

namespace nightlatch {

/// The clock that timers follow.
class ITimeProvider
{
public:
    virtual ~ITimeProvider() = default;
    virtual DateTime Now() const = 0; // local
    /// Once a second, with the present time.
    virtual Event<DateTime>& onTick() = 0;
};

} // namespace nightlatch
