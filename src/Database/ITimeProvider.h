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

/// The same for what the player would miss: whether it is over, having `duration` from its beginning. The clock may be
/// behind for one start only, so `planned` keeps the end that was stored until it can be true again.
inline bool IsTimeUp(DateTime now, TimeSpan duration, const Property<DateTime>& end, const Property<DateTime>& planned)
{
    if (planned.get() != DateTime::min && planned.get() <= now + duration) {
        end.set(planned.get());
        planned.set(DateTime::min);
    } else if (planned.get() == DateTime::min && end.get() > now + duration)
        planned.set(end.get());
    return now >= NoLaterThan(now + duration, end);
}

} // namespace nightlatch
