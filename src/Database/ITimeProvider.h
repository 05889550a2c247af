#pragma once

#include "Utils/Engine.h"
#include "engine/core/dates.h"
#include "engine/core/event.h"
#include "engine/core/property.h"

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

/// What was stored while the device's clock was ahead would hold for months: it is brought back to the latest that it
/// can be. For what has happened that is now, for what will end now and the whole of its time.
inline DateTime NoLaterThan(DateTime latest, const Property<DateTime>& stored)
{
    if (stored.get() > latest)
        stored.set(latest);
    return stored.get();
}

} // namespace nightlatch
